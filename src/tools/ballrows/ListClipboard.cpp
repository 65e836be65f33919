// ListClipboard.cpp: checks whether the clipboard holds a list of a given kind.
#include "tools/ballrows/ListClipboard.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"

bool ListClipboard::Holds(const std::string& text, const TypeInfo& type) {
  auto read = nlohmann::ordered_json::parse(text, nullptr, false);
  // Lists are written as {"Items": […]}, but a bare list will do.
  const nlohmann::ordered_json* items = nullptr;
  if (read.is_array()) items = &read;
  else if (read.is_object() && read.contains("Items")) items = &read["Items"];
  bool isList = items && items->is_array();
  for (size_t i = 0; isList && i < items->size(); i++)
    isList = (*items)[i].is_object() && !(*items)[i].empty() && Json::Check((*items)[i].dump(), type).empty();
  if (!isList) Log::Warning("the clipboard holds no list of " + type.name);
  return isList;
}
