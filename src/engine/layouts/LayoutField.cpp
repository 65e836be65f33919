/*
 * Helpers for reading layouts: one enters a key into a map, one tells whether a type holds Refs,
 * and one lists a tree's objects.
 */
#include "engine/layouts/LayoutField.h"

int InsertKey(const LayoutField& map, std::string_view key, pugi::xml_node node, const XmlFaults& faults) {
  const ValueType& type = map.Type();
  const NewValue made = type.key->makeNew();
  if (!FromText(key, *type.key, made.get())) {
    faults.Report(node, "\"" + std::string(key) + "\" is no key of " + map.Name());
    return -1;
  }
  // The entry's index isn't known after the insertion, so the loop compares addresses until it
  // meets the value that insert gave.
  const void* value = type.insert(map.Value(), made.get());
  int index = 0;
  while (type.at(map.Value(), size_t(index)) != value) index++;
  return index;
}

// Lists within lists are followed down to their innermost item.
bool HoldsLinks(const ValueType& type) {
  const bool isList = type.kind == eKind::List || type.kind == eKind::Array;
  return type.kind == eKind::Ref || (isList && HoldsLinks(*type.item));
}

static void AddTree(Object* top, std::vector<Object*>& all) {
  all.push_back(top);
  for (Object* child : top->Children()) AddTree(child, all);
}

std::vector<Object*> AllInTree(Object* top) {
  std::vector<Object*> all;
  AddTree(top, all);
  return all;
}
