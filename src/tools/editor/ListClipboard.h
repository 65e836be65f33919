// ListClipboard.h: lists of records on the system's clipboard, so that they can go from one level, or one editor, to another.
#pragma once
#include <optional>

#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"

namespace ListClipboard {
template <class T>
void Copy(const std::vector<T>& list) {
  DeviceInfo::SetClipboard(Json::WriteItems(list));
}

// Is this a list of such records, and of no others?
bool Holds(const std::string& text, const TypeInfo& type);

// None when the clipboard holds anything else.
template <class T>
std::optional<std::vector<T>> Read() {
  std::string text = DeviceInfo::Clipboard();
  if (!Holds(text, T::StaticType())) return std::nullopt;
  std::vector<T> list;
  Json::ReadItems(text, list);
  return list;
}
}  // namespace ListClipboard
