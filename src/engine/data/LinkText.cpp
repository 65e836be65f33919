/*
 * Looks names up, through Resources::Load for a resource and Layouts::Load for a template, and
 * stores the result behind an untyped pointer, with the ValueType telling what is wanted. The two
 * text functions only read.
 */
#include "engine/data/LinkText.h"

#include "engine/data/Resources.h"
#include "engine/layouts/Layouts.h"
#include "engine/scene/Component.h"

bool ReadResource(std::string_view name, const ValueType& type, void* value) {
  if (name.empty()) {
    type.setResource(value, nullptr);
    return true;
  }
  // The lookup comes before the value is touched, so a failure keeps the old resource.
  const std::shared_ptr<Resource> resource = Resources::Load(type.target, name);
  if (!resource) return false;
  type.setResource(value, resource);
  return true;
}

// The part of the template to which a Ref of this type can point; null if there is none.
static Tracked* FindTarget(Object* original, std::string_view typeName) {
  if (typeName == "Object") return original;
  const TypeInfo* wanted = TypeInfo::Find(typeName);
  if (!wanted) return nullptr;
  const std::vector<Component*>& components = original->Components();
  // Only the top object's own components count, and the first that fits is taken; LayoutLinks, in
  // contrast, also searches the children.
  const auto found = std::ranges::find_if(components, [&](const Component* each) { return each->Type().Is(*wanted); });
  return found == components.end() ? nullptr : *found;
}

bool ReadTemplate(std::string_view name, const ValueType& type, void* value) {
  Handle& ref = *static_cast<Handle*>(value);
  if (name.empty()) {
    ref = {};
    return true;
  }
  Object* original = Layouts::Load(name);
  Tracked* target = original ? FindTarget(original, type.target) : nullptr;
  if (!target) return false;
  ref = target->GetHandle();
  return true;
}

std::string ResourceText(const ValueType& type, const void* value) {
  const Resource* resource = type.getResource(value);
  return resource ? resource->name : "";
}

std::string TargetText(Handle handle) {
  Tracked* target = RefTable::Find(handle);
  // A dynamic_cast of null gives null, so a handle without a target passes both tests and ends at
  // "none".
  if (auto* object = dynamic_cast<Object*>(target)) return object->Path();
  if (auto* component = dynamic_cast<Component*>(target)) return component->object->Path();
  return "none";
}
