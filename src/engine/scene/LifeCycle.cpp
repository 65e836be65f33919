// Which components run, and when: their activity, the parts of a frame, and the end of objects.
#include "engine/scene/LifeCycle.h"

#include "engine/core/Log.h"
#include "engine/scene/CallHandler.h"
#include "engine/scene/Scene.h"

FIELDS_OF(Component)

namespace {
// ---- What the frame works off

// The running components that have an Update (or LateUpdate), in the order in which they were enabled. A component that is
// disabled leaves a null behind, since the list may be in use. The gaps are closed before the next run.
struct RunList {
  std::vector<Component*> components;
  size_t gaps = 0;
};
RunList updates, lateUpdates;

// Components that have been enabled, and get their Start before the next Update.
std::vector<Ref<Component>> starting;
std::vector<Ref<Component>> triggerHandlers;

// Components that hear of changes of their object's size, and the last size that they know.
struct WatchedRect {
  Ref<Component> component;
  Vec2 size;
};
std::vector<WatchedRect> watchedRects;

// What Destroy was called for in this frame.
std::vector<Ref<Object>> endingObjects;
std::vector<Ref<Component>> endingComponents;
// What has come to its end. One of its methods may still be running, so the memory is freed only after the frame.
std::vector<Tracked*> ended;

void CloseGaps(RunList& list, uint32_t Component::* place) {
  if (list.gaps == 0) return;
  size_t count = 0;
  for (Component* component : list.components) {
    if (!component) continue;
    list.components[count] = component;
    count++;
    component->*place = uint32_t(count);  // places are counted from 1
  }
  list.components.resize(count);
  list.gaps = 0;
}

void Enter(RunList& list, Component* component, uint32_t& place) {
  list.components.push_back(component);
  place = uint32_t(list.components.size());
}

void Leave(RunList& list, uint32_t& place) {
  if (place == 0) return;
  list.components[place - 1] = nullptr;
  list.gaps++;
  place = 0;
}

// Calls something for each component on an active object. Handlers may destroy any of them meanwhile.
template <class F>
void ForEachActive(F&& call) {
  std::vector<Ref<Component>> all;
  for (Component* component : FindAll<Component>(true)) all.push_back(component);
  for (const Ref<Component>& component : all)
    if (component && component->ActiveInTree()) call(component.Get());
}
}  // namespace

void ReportError(const char* where) noexcept {
  const std::string text = std::string("error in ") + where + ": ";
  try {
    throw;
  } catch (const std::exception& error) {
    Log::Error(text + error.what());
  } catch (...) {
    Log::Error(text + "unknown");
  }
}

// ---- Activity

static bool IsParentActive(const Object* object) {
  if (object->Parent()) return object->Parent()->ActiveInTree();
  return object->GetScene() != nullptr;
}

void LifeCycle::Refresh(Object* object) {
  const auto shouldBeActive = [](const Object* at) {
    return at->activeSelf && !at->closed && !at->isTemplate && IsParentActive(at);
  };
  const bool isActive = shouldBeActive(object);
  if (!isActive) {
    if (object->activeInTree) Deactivate(object);
    return;
  }
  // Handlers may switch parts of the tree off and on again while others are still to come. So the list is made first, and each
  // component is looked at again when its turn comes.
  std::vector<Ref<Component>> coming;
  const auto activate = [&](const auto& self, Object* at) -> void {
    at->activeInTree = shouldBeActive(at);
    if (!at->activeInTree) return;
    for (Component* component : at->components)
      if (!component->running) coming.push_back(component);
    for (Object* child : at->children) self(self, child);
  };
  activate(activate, object);
  Wake(coming);
}

// Disables all components in the tree, then stops their routines.
void LifeCycle::Deactivate(Object* object) {
  std::vector<Ref<Component>> leaving;
  ForEachInTree(object, [&](Object* at) {
    at->activeInTree = false;
    for (Component* component : at->components)
      if (component->running) leaving.push_back(component);
  });
  // A handler may have made some of the objects active again meanwhile.
  for (const Ref<Component>& component : leaving)
    if (component && component->running && !component->object->activeInTree) DisableOne(component);
  ForEachInTree(object, [](Object* at) {
    if (at->activeInTree) return;
    const std::vector<Handle> routines = at->routines;  // a copy, since each one takes itself off the list
    for (Handle routine : routines) RoutineHandle(Ref<RoutineRun>::FromHandle(routine)).Stop();
  });
}

void LifeCycle::Wake(const std::vector<Ref<Component>>& coming) {
  for (const Ref<Component>& component : coming) {
    if (!component || component->awoken || component->ending || !component->object->activeInTree) continue;
    component->awoken = true;
    CallHandler(component, "Awake", [&] { component->Awake(); });
    if (component && (component->type->handlers & HANDLES_RECT_CHANGE) && component->object->HasRect())
      watchedRects.push_back({component, component->object->Size()});
  }
  for (const Ref<Component>& component : coming)
    if (component && component->awoken && component->enabled && component->object->activeInTree) EnableOne(component);
}

void LifeCycle::EnableOne(Component* component) {
  if (component->running || component->ending) return;
  component->running = true;
  const uint32_t handlers = component->type->handlers;
  if (handlers & HANDLES_UPDATE) Enter(updates, component, component->updatePlace);
  if (handlers & HANDLES_LATE_UPDATE) Enter(lateUpdates, component, component->lateUpdatePlace);
  if (!component->started && (handlers & HANDLES_START)) starting.push_back(component);
  if (handlers & HANDLES_TRIGGER) triggerHandlers.push_back(component);
  CallHandler(component, "OnEnable", [&] { component->OnEnable(); });
}

void LifeCycle::DisableOne(Component* component) {
  if (!component->running) return;
  component->running = false;
  component->listening.reset();
  if (component->type->handlers & HANDLES_TRIGGER)
    std::erase_if(triggerHandlers, [&](const Ref<Component>& each) { return each.GetHandle() == component->GetHandle(); });
  Leave(updates, component->updatePlace);
  Leave(lateUpdates, component->lateUpdatePlace);
  CallHandler(component, "OnDisable", [&] { component->OnDisable(); });
}

void Component::SetEnabled(bool on) {
  if (enabled == on) return;
  enabled = on;
  if (!on) LifeCycle::DisableOne(this);
  else if (awoken && object->ActiveInTree()) LifeCycle::EnableOne(this);
}

bool Component::CallNamed(std::string_view method, std::string_view argument) {
  const MethodInfo* info = type->FindMethod(method);
  if (!info) return false;
  CallHandler(this, info->name.c_str(), [&] { info->call(this, argument); });
  return true;
}

// ---- Parts of the frame

void LifeCycle::RunStarts() {
  // A Start may enable other components. They are added to the list, and start in this run, too.
  for (size_t i = 0; i < starting.size(); i++) {
    const Ref<Component> component = starting[i];
    if (!component || component->started || !component->running) continue;
    component->started = true;
    CallHandler(component, "Start", [&] { component->Start(); });
  }
  starting.clear();
}

// With thousands of components, each one must be fetched from slow memory. The processor is told in advance which ones come next.
void LifeCycle::PrefetchBehind(const std::vector<Component*>& components, size_t place) {
  constexpr size_t COMPONENTS_AHEAD = 16, OBJECTS_AHEAD = 8;
  if (place + COMPONENTS_AHEAD < components.size()) __builtin_prefetch(components[place + COMPONENTS_AHEAD]);
  if (place + OBJECTS_AHEAD >= components.size()) return;
  if (const Component* next = components[place + OBJECTS_AHEAD]) __builtin_prefetch(&next->object->localPosition, 1);
}

void LifeCycle::RunUpdates() {
  CloseGaps(updates, &Component::updatePlace);
  // Components that are enabled during the run wait for the next frame, since they have not had their Start yet.
  const size_t count = updates.components.size();
  for (size_t i = 0; i < count; i++) {
    PrefetchBehind(updates.components, i);
    if (Component* component = updates.components[i]) CallHandler(component, "Update", [&] { component->Update(); });
  }
}

void LifeCycle::RunLateUpdates() {
  CloseGaps(lateUpdates, &Component::lateUpdatePlace);
  const size_t count = lateUpdates.components.size();
  for (size_t i = 0; i < count; i++)
    if (Component* component = lateUpdates.components[i]) CallHandler(component, "LateUpdate", [&] { component->LateUpdate(); });
}

void LifeCycle::RunRectChanges() {
  std::erase_if(watchedRects, [](const WatchedRect& watched) { return !watched.component; });
  for (size_t i = 0; i < watchedRects.size(); i++) {
    const Ref<Component> component = watchedRects[i].component;
    if (!component || !component->running) continue;  // a disabled one hears of the change once it runs again
    const Vec2 size = component->object->Size();
    if (size == watchedRects[i].size) continue;
    watchedRects[i].size = size;
    CallHandler(component, "OnRectChange", [&] { component->OnRectChange(); });
  }
}

const std::vector<Ref<Component>>& LifeCycle::TriggerHandlers() { return triggerHandlers; }

void LifeCycle::RunDestructions() {
  // Handlers that run here may destroy more.
  while (!endingObjects.empty() || !endingComponents.empty()) {
    const std::vector<Ref<Component>> components = std::move(endingComponents);
    endingComponents.clear();
    for (const Ref<Component>& component : components)
      if (component) EndComponent(component);
    const std::vector<Ref<Object>> objects = std::move(endingObjects);
    endingObjects.clear();
    for (const Ref<Object>& object : objects)
      if (object) EndObject(object);
  }
  const std::vector<Tracked*> unused = std::move(ended);
  ended.clear();
  for (Tracked* thing : unused) delete thing;
}

void LifeCycle::Pause(bool paused) {
  ForEachActive([&](Component* c) { CallHandler(c, "OnApplicationPause", [&] { c->OnApplicationPause(paused); }); });
}
void LifeCycle::Focus(bool focused) {
  ForEachActive([&](Component* c) { CallHandler(c, "OnApplicationFocus", [&] { c->OnApplicationFocus(focused); }); });
}
void LifeCycle::Quit() {
  ForEachActive([&](Component* c) { CallHandler(c, "OnApplicationQuit", [&] { c->OnApplicationQuit(); }); });
}

// ---- Ends
//
// Handlers that run here may destroy, switch or move anything, even the very object that is ending. So each end is marked before
// the first handler runs, and happens only once.

void Destroy(Object* object) {
  if (object) LifeCycle::EndLater(object);
}
void DestroyNow(Object* object) {
  if (object) LifeCycle::EndObject(object);
}
void Destroy(Component* component) {
  if (component) endingComponents.push_back(component);
}
void DestroyNow(Component* component) {
  if (component) LifeCycle::EndComponent(component);
}

void LifeCycle::EndLater(Object* object) {
  if (object->destroyed) return;
  object->destroyed = true;
  MarkEnding(object);
  endingObjects.push_back(object);
}

void LifeCycle::EndComponent(Component* component) {
  if (component->ending) return;
  component->ending = true;
  const Ref<Component> self = component;
  DisableOne(component);
  if (self) StopRoutinesOf(component);
  if (self) CallDestroyed(component);
  if (!self) return;  // a handler has ended the whole object
  std::erase(component->object->components, component);
  component->Forget();
  ended.push_back(component);
}

void LifeCycle::CallDestroyed(Component* component) {
  if (!component->awoken) return;
  component->awoken = false;
  CallHandler(component, "OnDestroy", [&] { component->OnDestroy(); });
}

void LifeCycle::EndObject(Object* object) {
  if (object->closed) return;
  object->closed = true;
  const Ref<Object> self = object;
  Refresh(object);
  // A handler may move other objects into this one. They end with it, so this goes on until all components have been told.
  bool isAnyLeft = true;
  while (isAnyLeft && self) {
    isAnyLeft = false;
    ForEachInTree(object, [&](Object* at) {
      for (size_t i = 0; i < at->components.size(); i++) {
        if (at->components[i]->running || at->components[i]->awoken) isAnyLeft = true;
        DisableOne(at->components[i]);
      }
    });
    ForEachInTree(object, [](Object* at) {
      for (size_t i = 0; i < at->components.size(); i++) CallDestroyed(at->components[i]);
    });
  }
  if (!self) return;
  Detach(object);
  ForEachInTree(object, [](Object* at) {
    for (Component* component : at->components) {
      component->Forget();
      ended.push_back(component);
    }
    at->Forget();
    ended.push_back(at);
  });
}
