// Layouts.OpenLinks.cpp: finds what is missing in a layout, for the program that checks all of them.
#include "engine/layouts/Layouts.h"

#include "engine/layouts/LayoutField.h"
#include "engine/scene/MethodCall.h"

namespace {
// Looks through the fields of one component. `place` says where the present field is, as in "Menu/Window Popup.title".
struct OpenLinkSearch {
  const Object* object;
  std::vector<std::string>& open;

  void LookInRecord(const TypeInfo& type, void* record, const std::string& place) {
    for (uint32_t index : type.refFields) {
      const FieldInfo& field = type.fields[index];
      if (!field.optional) LookAt(*field.type, field.In(record), place + "." + field.name);
    }
  }

 private:
  void LookAt(const ValueType& type, void* value, const std::string& place) {
    switch (type.kind) {
      case eKind::Ref:
        if (!RefTable::Find(*static_cast<Handle*>(value))) open.push_back(place);
        break;
      case eKind::Record:
        if (&type.record() == &MethodCall::StaticType()) LookAtCall(*static_cast<MethodCall*>(value), place);
        LookInRecord(type.record(), value, place);
        break;
      case eKind::List:
      case eKind::Array:
      case eKind::Map:
        for (size_t i = 0; i < type.count(value); i++) LookAt(*type.item, type.at(value, i), place + "." + std::to_string(i));
        break;
      default: break;
    }
  }

  void LookAtCall(const MethodCall& call, const std::string& place) {
    if (call && !call.Target(object)) open.push_back(place + " calls " + call.method + ", which nobody has");
  }
};
}  // namespace

std::vector<std::string> Layouts::OpenLinks(Object* layout) {
  std::vector<std::string> open;
  for (const Object* object : AllInTree(layout))
    for (Component* component : object->Components())
      OpenLinkSearch{object, open}.LookInRecord(component->Type(), component, object->Path() + " " + component->Type().name);
  return open;
}
