#include "engine/scene/FrameCalls.h"

#include "engine/scene/CallHandler.h"
#include "engine/scene/Scene.h"

// The running components that have an Update (or LateUpdate), in the order in which they were enabled. Each knows its place
// here, so that it can leave at once. It leaves a null behind, since the list may be in use; the gaps are closed before the
// next run.
class FrameCalls::RunList {
 public:
  // `place` is the field in which a component keeps its place, counted from 1.
  explicit RunList(uint32_t Component::* place) : place(place) {}

  void Enter(Component* component) {
    components.push_back(component);
    component->*place = uint32_t(components.size());
  }
  void Leave(Component* component) {
    if (component->*place == 0) return;
    components[component->*place - 1] = nullptr;
    component->*place = 0;
    hasGaps = true;
  }

  // Components that are enabled during the run wait for the next frame, since they have not had their Start yet.
  template <class F>
  void Run(F&& call) {
    CloseGaps();
    const size_t count = components.size();
    for (size_t i = 0; i < count; i++) {
      FetchAhead(i);
      if (Component* component = components[i]) call(component);
    }
  }

 private:
  void CloseGaps() {
    if (!hasGaps) return;
    hasGaps = false;
    std::erase(components, nullptr);
    for (size_t i = 0; i < components.size(); i++) components[i]->*place = uint32_t(i + 1);
  }

  // With thousands of components, each one must be fetched from slow memory. The processor is told in advance which ones
  // come next.
  void FetchAhead(size_t at) const {
    constexpr size_t COMPONENTS_AHEAD = 16, OBJECTS_AHEAD = 8;
    if (at + COMPONENTS_AHEAD < components.size()) __builtin_prefetch(components[at + COMPONENTS_AHEAD]);
    if (at + OBJECTS_AHEAD >= components.size()) return;
    if (const Component* next = components[at + OBJECTS_AHEAD]) __builtin_prefetch(&next->object->localPosition, 1);
  }

  uint32_t Component::* const place;
  std::vector<Component*> components;
  bool hasGaps = false;
};
FrameCalls::RunList FrameCalls::updates(&Component::updatePlace);
FrameCalls::RunList FrameCalls::lateUpdates(&Component::lateUpdatePlace);

namespace {
// Components that have been enabled, and get their Start before the next Update.
std::vector<Ref<Component>> starting;
std::vector<Ref<Component>> triggerHandlers;

// Components that hear of changes of their object's size, and the last size that they know.
struct WatchedRect {
  Ref<Component> component;
  Vec2 size;
};
std::vector<WatchedRect> watchedRects;

// Calls something for each component on an active object. Handlers may destroy any of them meanwhile.
template <class F>
void ForEachActive(F&& call) {
  std::vector<Ref<Component>> all;
  for (Component* component : FindAll<Component>(true)) all.push_back(component);
  for (const Ref<Component>& component : all)
    if (component && component->ActiveInTree()) call(component.Get());
}
}  // namespace

void FrameCalls::Enter(Component* component) {
  const uint32_t handlers = component->type->handlers;
  if (handlers & HANDLES_UPDATE) updates.Enter(component);
  if (handlers & HANDLES_LATE_UPDATE) lateUpdates.Enter(component);
  if (!component->started && (handlers & HANDLES_START)) starting.push_back(component);
  if (handlers & HANDLES_TRIGGER) triggerHandlers.push_back(component);
}

void FrameCalls::Leave(Component* component) {
  updates.Leave(component);
  lateUpdates.Leave(component);
  if (component->type->handlers & HANDLES_TRIGGER)
    std::erase_if(triggerHandlers, [&](const Ref<Component>& each) { return each.GetHandle() == component->GetHandle(); });
}

void FrameCalls::WatchRect(Component* component) {
  if (!(component->type->handlers & HANDLES_RECT_CHANGE)) return;
  watchedRects.push_back({component, component->object->HasRect() ? component->object->Size() : Vec2()});
}

void FrameCalls::RunStarts() {
  // A Start may enable other components. They are added to the list, and start in this run, too.
  for (size_t i = 0; i < starting.size(); i++) {
    const Ref<Component> component = starting[i];
    if (!component || component->started || !component->running) continue;
    component->started = true;
    CallHandler(component, "Start", [&] { component->Start(); });
  }
  starting.clear();
}

void FrameCalls::RunUpdates() {
  updates.Run([](Component* component) { CallHandler(component, "Update", [&] { component->Update(); }); });
}

void FrameCalls::RunLateUpdates() {
  lateUpdates.Run([](Component* component) { CallHandler(component, "LateUpdate", [&] { component->LateUpdate(); }); });
}

void FrameCalls::RunRectChanges() {
  std::erase_if(watchedRects, [](const WatchedRect& watched) { return !watched.component; });
  for (size_t i = 0; i < watchedRects.size(); i++) {
    const Ref<Component> component = watchedRects[i].component;
    if (!component || !component->running) continue;  // a disabled one hears of the change once it runs again
    if (!component->object->HasRect()) continue;
    const Vec2 size = component->object->Size();
    if (size == watchedRects[i].size) continue;
    watchedRects[i].size = size;
    CallHandler(component, "OnRectChange", [&] { component->OnRectChange(); });
  }
}

void FrameCalls::Pause(bool paused) {
  ForEachActive([&](Component* c) { CallHandler(c, "OnApplicationPause", [&] { c->OnApplicationPause(paused); }); });
}
void FrameCalls::Focus(bool focused) {
  ForEachActive([&](Component* c) { CallHandler(c, "OnApplicationFocus", [&] { c->OnApplicationFocus(focused); }); });
}
void FrameCalls::Quit() {
  ForEachActive([&](Component* c) { CallHandler(c, "OnApplicationQuit", [&] { c->OnApplicationQuit(); }); });
}

const std::vector<Ref<Component>>& FrameCalls::TriggerHandlers() { return triggerHandlers; }
