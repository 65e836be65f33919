#include "engine/scene/LifeCycle.h"

#include "engine/scene/CallHandler.h"
#include "engine/scene/FrameCalls.h"
#include "engine/scene/ObjectTree.h"

// ---- Activity

bool LifeCycle::ShouldBeActive(const Object* object) {
  if (!object->activeSelf || object->closed || object->isTemplate) return false;
  return object->parent ? object->parent->activeInTree : object->scene != nullptr;
}

void LifeCycle::Refresh(Object* object) {
  if (!ShouldBeActive(object)) {
    if (object->activeInTree) Deactivate(object);
    return;
  }
  // Handlers may switch parts of the tree off and on again while others are still to come. So the list is made first, and
  // each component is looked at again when its turn comes.
  std::vector<Ref<Component>> coming;
  Activate(object, coming);
  Wake(coming);
}

// Adds all components that are to run from now on.
void LifeCycle::Activate(Object* object, std::vector<Ref<Component>>& coming) {
  object->activeInTree = ShouldBeActive(object);
  if (!object->activeInTree) return;
  for (Component* component : object->components)
    if (!component->running) coming.push_back(component);
  for (Object* child : object->children) Activate(child, coming);
}

// Disables all components in the tree, then stops their routines.
void LifeCycle::Deactivate(Object* object) {
  // A handler may move an object out of the tree, as to its pool. So those with routines are listed first.
  std::vector<Ref<Object>> withRoutines;
  std::vector<Ref<Component>> leaving;
  ForEachInTree(object, [&](Object* at) {
    at->activeInTree = false;
    if (!at->routines.empty()) withRoutines.push_back(at);
    for (Component* component : at->components)
      if (component->running) leaving.push_back(component);
  });
  // A handler may have made some of the objects active again meanwhile.
  for (const Ref<Component>& component : leaving)
    if (component && component->running && !component->object->activeInTree) DisableOne(component);
  for (const Ref<Object>& at : withRoutines) {
    if (!at || at->activeInTree) continue;
    const std::vector<Handle> routines = at->routines;  // a copy, since each one takes itself off the list
    for (Handle routine : routines) RoutineHandle(Ref<RoutineRun>::FromHandle(routine)).Stop();
  }
}

void LifeCycle::Wake(const std::vector<Ref<Component>>& coming) {
  for (const Ref<Component>& component : coming) {
    if (!component || component->awoken || component->ending || !component->object->activeInTree) continue;
    component->awoken = true;
    CallHandler(component, "Awake", [&] { component->Awake(); });
    if (component) FrameCalls::WatchRect(component);
  }
  for (const Ref<Component>& component : coming)
    if (component && component->awoken && component->enabled && component->object->activeInTree) EnableOne(component);
}

void LifeCycle::EnableOne(Component* component) {
  if (component->running || component->ending) return;
  component->running = true;
  FrameCalls::Enter(component);
  CallHandler(component, "OnEnable", [&] { component->OnEnable(); });
}

void LifeCycle::DisableOne(Component* component) {
  if (!component->running) return;
  component->running = false;
  component->listening.reset();
  FrameCalls::Leave(component);
  CallHandler(component, "OnDisable", [&] { component->OnDisable(); });
}

void LifeCycle::TellLoaded(Object* top) {
  ForEachInTree(top, [](Object* at) {
    // OnLoaded may add components. No file has set their fields, so they aren't told.
    const size_t count = at->components.size();
    for (size_t i = 0; i < std::min(count, at->components.size()); i++) {
      Component* component = at->components[i];
      CallHandler(component, "OnLoaded", [&] { component->OnLoaded(); });
    }
  });
}

// ---- Ends
//
// Handlers that run here may destroy, switch or move anything, even the very object that is ending. So each end is marked
// before the first handler runs, and happens only once.

namespace {
// What Destroy was called for in this frame.
std::vector<Ref<Object>> endingObjects;
std::vector<Ref<Component>> endingComponents;
// What has come to its end. One of its methods may still be running, so the memory is freed only after the frame.
std::vector<Tracked*> ended;
}  // namespace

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
  ObjectTree::MarkEnding(object);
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

// The components that have not heard of their end yet.
std::vector<Ref<Component>> LifeCycle::LivingIn(Object* object) {
  std::vector<Ref<Component>> living;
  ForEachInTree(object, [&](Object* at) {
    for (Component* component : at->components)
      if (component->running || component->awoken) living.push_back(component);
  });
  return living;
}

void LifeCycle::EndObject(Object* object) {
  if (object->closed) return;
  object->closed = true;
  const Ref<Object> self = object;
  Refresh(object);
  // A handler may move parts out of this object, which live on, or others into it, which end with it. So this goes on until
  // all that is in it has been told.
  while (self) {
    const std::vector<Ref<Component>> living = LivingIn(object);
    if (living.empty()) break;
    auto isStillHere = [&](const Ref<Component>& component) { return component && component->object->IsChildOf(object); };
    for (const Ref<Component>& component : living)
      if (isStillHere(component)) DisableOne(component);
    for (const Ref<Component>& component : living)
      if (isStillHere(component)) CallDestroyed(component);
  }
  if (!self) return;
  ObjectTree::Leave(object);
  ForEachInTree(object, [](Object* at) {
    for (Component* component : at->components) {
      component->Forget();
      ended.push_back(component);
    }
    at->Forget();
    ended.push_back(at);
  });
}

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
