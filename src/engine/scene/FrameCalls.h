// FrameCalls.h: calls the handlers that components have for each frame, in the order in which the components were enabled.
// It also tells them what happens to the whole game.
#pragma once
#include "engine/scene/Component.h"

struct FrameCalls {
  // From Enter to Leave, a component gets the calls for which it has a handler. LifeCycle calls these when it enables and
  // disables it.
  static void Enter(Component* component);
  static void Leave(Component* component);
  // From now on the component hears when the size of its object changes.
  static void WatchRect(Component* component);

  // ---- Called by Engine.cpp in each frame

  static void RunStarts();
  static void RunUpdates();
  static void RunLateUpdates();
  static void RunRectChanges();

  // ---- Of all components on active objects

  static void Pause(bool paused);
  static void Focus(bool focused);
  static void Quit();

  // The running components that have a handler for contacts. Physics calls them.
  static const std::vector<Ref<Component>>& TriggerHandlers();

 private:
  class RunList;
  static RunList updates, lateUpdates;
};
