/*
 * Keeps both sides of a tree in step: an object's parent and scene pointers, and the list that
 * holds it. Joining hands scene and template flag down to all below. It removes no old list entry,
 * so an object that has a place must Leave first.
 */
#include "engine/scene/ObjectTree.h"

#include "engine/scene/CallHandler.h"
#include "engine/scene/Scene.h"

void ObjectTree::Join(Object* object, Object* parent) {
  if (!parent) return JoinScene(object, Scene::Current());
  object->parent = parent;
  parent->children.push_back(object);
  SetScene(object, parent->scene, parent->isTemplate);
  // An object that is marked itself is worked out anew too, since its mark may stem from its old
  // parent.
  if (object->ending || parent->ending) MarkEnding(object);
}

void ObjectTree::JoinScene(Object* object, Scene* scene) {
  object->parent = nullptr;
  scene->roots.push_back(object);
  SetScene(object, scene, false);
  if (object->ending) MarkEnding(object);
}

void ObjectTree::BecomeTemplate(Object* object) {
  object->parent = nullptr;
  SetScene(object, nullptr, true);
}

void ObjectTree::Leave(Object* object) {
  if (!object->parent && !object->scene) return;  // the top of a template
  std::vector<Object*>& siblings = object->parent ? object->parent->children : object->scene->roots;
  // The search begins at the end, since most objects that leave have come late.
  const auto found = std::find(siblings.rbegin(), siblings.rend(), object);
  // base() lies one element further on, which the step makes up for: a match on the last of three
  // erases index 2.
  if (found != siblings.rend()) siblings.erase(std::next(found).base());
}

void ObjectTree::SetScene(Object* object, Scene* scene, bool isTemplate) {
  object->scene = scene;
  object->isTemplate = isTemplate;
  for (Object* child : object->children) SetScene(child, scene, isTemplate);
}

void ObjectTree::MarkEnding(Object* object) {
  // Reads the parent's flag, so parents must come before their children.
  ForEachInTree(object, [](Object* at) { at->ending = at->destroyed || (at->parent && at->parent->ending); });
}

void ObjectTree::Attach(Component* component, Object* object, const TypeInfo& type) {
  component->object = object;
  component->type = &type;
  object->components.push_back(component);
}
