/*
 * Searches the scenes depth first for a component of a type, and otherwise lets the caller's
 * function add one to a new object, unless the engine is quitting.
 */
#include "framework/core/Singleton.h"

#include "engine/core/Engine.h"
#include "engine/scene/Scene.h"

static Component* FindBelow(const Object* object, const TypeInfo& type) {
  // An inactive object hides everything below it, so FindOrAdd creates another component although
  // one exists there.
  if (!object->ActiveSelf()) return nullptr;
  for (Component* component : object->Components())
    if (component->Type().Is(type)) return component;
  for (const Object* child : object->Children())
    if (Component* found = FindBelow(child, type)) return found;
  return nullptr;
}

Component* FindOrAdd(const TypeInfo& type, Component* (*add)(Object* object)) {
  for (const auto& scene : Scene::All())
    for (const Object* root : scene->Roots())
      if (Component* found = FindBelow(root, type)) return found;
  return Engine::Quitting() ? nullptr : add(Object::Create("[@" + type.name + "]"));
}
