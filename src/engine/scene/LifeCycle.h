// LifeCycle.h: when handlers run. Used by objects, scenes and the frame, not by the game.
#pragma once
#include "engine/scene/Component.h"

struct LifeCycle {
  // Brings an object and all below it into line with its own and its parents' switches.
  static void Refresh(Object* object);
  static void EnableOne(Component* component);
  static void DisableOne(Component* component);

  // Parts of the frame.
  static void RunStarts();
  static void RunUpdates();
  static void RunLateUpdates();
  static void RunRectChanges();
  static void RunDestructions();
  static void Pause(bool paused);
  static void Focus(bool focused);
  static void Quit();

  static void Attach(Component* component, Object* object, const TypeInfo& type);
  static Object* Copy(const Object* original, Object* parent);
  static void Place(Object* copy, Object* parent);
  static void EndObject(Object* object);
  static void EndComponent(Component* component);
  static void SetTree(Object* object, Scene* scene, bool isTemplate);
  static void Detach(Object* object);
  static void MarkEnding(Object* object);
};
