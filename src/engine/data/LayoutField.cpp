/*
 * Helpers for reading layouts: they find the line of a fault, add keys to map fields, and look
 * through types and object trees.
 */
#include "engine/data/LayoutField.h"

#include "engine/core/Log.h"

void LayoutFaults::ReportAt(ptrdiff_t offset, const std::string& what) const {
  const auto end = xml.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(xml.size()));
  const auto line = 1 + std::count(xml.begin(), end, '\n');
  Log::Error(name + ".xml:" + std::to_string(line) + ": " + what);
}

int InsertKey(const LayoutField& map, std::string_view key, pugi::xml_node node, const LayoutFaults& faults) {
  const ValueType& type = map.Type();
  const NewValue made = type.key->makeNew();
  if (!FromText(key, *type.key, made.get())) {
    faults.Report(node, "\"" + std::string(key) + "\" is no key of " + map.Name());
    return -1;
  }
  const void* value = type.insert(map.Value(), made.get());
  // insert gives an address, but paths of a LayoutField need an index.
  int index = 0;
  while (type.at(map.Value(), size_t(index)) != value) index++;
  return index;
}

bool HoldsLinks(const ValueType& type) {
  const bool isList = type.kind == eKind::List || type.kind == eKind::Array;
  return type.kind == eKind::Ref || (isList && HoldsLinks(*type.item));
}

std::vector<Object*> AllInTree(Object* top) {
  std::vector<Object*> all;
  const auto add = [&](const auto& self, Object* at) -> void {
    all.push_back(at);
    for (Object* child : at->Children()) self(self, child);
  };
  add(add, top);
  return all;
}
