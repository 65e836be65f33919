// ListClipboard.h: copies lists, such as the balls of a chain, to the system's clipboard. The designer can paste them into
// another level, or into another editor.
#pragma once
#include <optional>

#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"

namespace ListClipboard {
template <class T>
void Copy(const std::vector<T>& list) {
  DeviceInfo::SetClipboard(Json::WriteItems(list));
}

// Does the text hold a list whose entries are all records of this type?
bool Holds(const std::string& text, const TypeInfo& type);

// Nothing if the clipboard holds anything else than a list of Ts.
template <class T>
std::optional<std::vector<T>> Read() {
  std::string text = DeviceInfo::Clipboard();
  if (!Holds(text, T::StaticType())) return std::nullopt;
  std::vector<T> list;
  Json::ReadItems(text, list);
  return list;
}
}  // namespace ListClipboard
