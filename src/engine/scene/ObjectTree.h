// ObjectTree.h: puts objects into trees and takes them out. Each change of a tree goes through here. LifeCycle::Refresh must
// follow, which wakes, enables and disables what the change affects.
#pragma once
#include "engine/scene/Component.h"

struct ObjectTree {
  // An object that isn't part of a tree yet gets its place: below the parent, or at the top of the current scene (none).
  static void Join(Object* object, Object* parent);
  static void JoinScene(Object* object, Scene* scene);
  // The same at the top of a template.
  static void BecomeTemplate(Object* object);
  // Takes an object out of its parent's or scene's list, before it joins another one or ends.
  static void Leave(Object* object);

  // Works out Object::Ending anew for an object and all below it.
  static void MarkEnding(Object* object);
  static void Attach(Component* component, Object* object, const TypeInfo& type);

 private:
  static void SetScene(Object* object, Scene* scene, bool isTemplate);
};
