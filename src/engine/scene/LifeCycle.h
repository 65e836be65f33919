// LifeCycle.h: decides when the handlers of components run (Awake, OnEnable, Update, …), and builds, copies and ends trees of
// objects. Only the engine uses it; the game calls Object, Scene and Instantiate.
//
// An object is active when its own switch and those of all its parents are on. A component wakes when its object is active for
// the first time, and it runs while its object is active and its own switch is on.
#pragma once
#include "engine/scene/Component.h"

struct LifeCycle {
  // ---- Activity

  // To be called after a change of an object's switch, parent or scene. Wakes, enables and disables what the change affects, in
  // the object and all below it.
  static void Refresh(Object* object);
  // Wakes all of these first, and then enables those whose switch is on. So in OnEnable each one can rely on all others.
  static void Wake(const std::vector<Ref<Component>>& coming);
  static void EnableOne(Component* component);
  static void DisableOne(Component* component);

  // ---- Parts of the frame, called by Engine.cpp

  static void RunStarts();
  static void RunUpdates();
  static void RunLateUpdates();
  static void RunRectChanges();
  static void RunDestructions();
  // The running components that have a handler for contacts. Physics calls them.
  static const std::vector<Ref<Component>>& TriggerHandlers();
  // Calls OnApplicationPause, OnApplicationFocus or OnApplicationQuit of all components on active objects.
  static void Pause(bool paused);
  static void Focus(bool focused);
  static void Quit();

  // ---- Copies

  // A copy with all below it, whose inner references point to its own parts. It isn't part of any tree yet: Place puts it
  // there.
  static Object* CopyWhole(const Object* original);
  // Puts a loose copy below the parent, or at the top of the current scene, and wakes it.
  static void Place(Object* copy, Object* parent);
  // A copy that is switched off and so doesn't wake yet.
  static Object* CloneAsleep(const Object* original, Object* parent);
  // Gives an object the placement and rectangle that another one has relative to its parent.
  static void PlaceLike(Object* object, const Object* original);

  // ---- Trees from files

  static void Attach(Component* component, Object* object, const TypeInfo& type);
  // Puts a loose copy below a part of a template, or makes it the top of a new one.
  static void JoinTemplate(Object* copy, Object* parent);
  // Calls OnLoaded of all components in the tree.
  static void TellLoaded(Object* top);
  // Moves the children of a template to the top of a scene, but those in `lasting` to the scene that is never closed. All of
  // them are in place before the first one wakes.
  static void FillScene(Scene* scene, Object* holder, const std::vector<Object*>& lasting);

  // ---- Changes of the tree. Callers of the first three call Refresh afterwards.

  static void SetTree(Object* object, Scene* scene, bool isTemplate);
  // Takes an object out of its parent's or scene's list.
  static void Detach(Object* object);
  // Works out Object::Ending anew for an object and all below it.
  static void MarkEnding(Object* object);
  static void MoveToLasting(Object* top);

  // ---- Ends

  // At the end of the frame.
  static void EndLater(Object* object);
  // At once. The memory is freed after the frame, since code of the object may be running.
  static void EndObject(Object* object);
  static void EndComponent(Component* component);

 private:
  static void Deactivate(Object* object);
  static void PrefetchBehind(const std::vector<Component*>& components, size_t place);
  static Object* Copy(const Object* original, Object* parent);
  static void CallDestroyed(Component* component);
};
