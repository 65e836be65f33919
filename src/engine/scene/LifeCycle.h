// LifeCycle.h: decides when components wake, run and end. Only the engine uses it; the game calls Object, Component and
// Destroy.
//
// An object is active when its own switch and those of all its parents are on. A component wakes when its object is active
// for the first time, and it runs while its object is active and its own switch is on.
#pragma once
#include "engine/scene/Component.h"

struct LifeCycle {
  // ---- Activity

  // To be called after a change of an object's switch, parent or scene. Wakes, enables and disables what the change affects,
  // in the object and all below it.
  static void Refresh(Object* object);
  // Wakes all of these first, and then enables those whose switch is on. So in OnEnable each one can rely on all others.
  static void Wake(const std::vector<Ref<Component>>& coming);
  static void EnableOne(Component* component);
  static void DisableOne(Component* component);
  // Calls OnLoaded of all components in the tree.
  static void TellLoaded(Object* top);

  // ---- Ends

  // At the end of the frame.
  static void EndLater(Object* object);
  // At once. The memory is freed after the frame, since code of the object may be running.
  static void EndObject(Object* object);
  static void EndComponent(Component* component);
  // The last step of a frame: ends what Destroy was called for, and frees the memory.
  static void RunDestructions();

 private:
  static bool ShouldBeActive(const Object* object);
  static void Activate(Object* object, std::vector<Ref<Component>>& coming);
  static void Deactivate(Object* object);
  static std::vector<Ref<Component>> LivingIn(Object* object);
  static void CallDestroyed(Component* component);
};
