// LifeCycle.h: when handlers run. Used by objects, scenes and the frame, not by the game.
#pragma once
#include "engine/scene/Component.h"

struct LifeCycle {
  // Brings an object and all below it into line with its own and its parents' switches.
  static void Refresh(Object* object);
  // First all awake, then those that are switched on are enabled.
  static void Wake(const std::vector<Ref<Component>>& coming);
  static void EnableOne(Component* component);
  static void DisableOne(Component* component);

  // Parts of the frame.
  static void RunStarts();
  static void RunUpdates();
  static void RunLateUpdates();
  static void RunRectChanges();
  static void RunDestructions();
  // Running components that want to hear of contacts.
  static const std::vector<Ref<Component>>& TriggerHandlers();
  static void Pause(bool paused);
  static void Focus(bool focused);
  static void Quit();

  static void Attach(Component* component, Object* object, const TypeInfo& type);
  static Object* Copy(const Object* original, Object* parent);
  // A copy whose inner references point to itself; not yet part of any tree.
  static Object* CopyWhole(const Object* original);
  static void Place(Object* copy, Object* parent);
  // Back to the local placement and rectangle of another.
  static void PlaceLike(Object* object, const Object* original);
  // A clone that is switched off and has not woken yet, whatever the original is.
  static Object* CloneAsleep(const Object* original, Object* parent);
  static void TellLoaded(Object* object);

  // For files: puts a loose copy below a part of a template, or makes it the top of one.
  static void JoinTemplate(Object* copy, Object* parent);
  // Moves the children of a template to the top of a scene. All are there before the first one wakes.
  static void FillScene(Scene* scene, Object* holder, const std::vector<Object*>& lasting);
  static void EndLater(Object* object);
  static void EndObject(Object* object);
  static void EndComponent(Component* component);
  static void CallDestroyed(Component* component);
  static void SetTree(Object* object, Scene* scene, bool isTemplate);
  static void Detach(Object* object);
  static void MoveToLasting(Object* top);
  // Marks an object and all below it as ending, or takes the mark off what has left an ending parent.
  static void MarkEnding(Object* object);
};
