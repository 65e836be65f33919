#include "engine/scene/LifeCycle.h"

#include "engine/core/Log.h"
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

// ---- Calls of handlers

// Runs a handler. If it throws, the log names component, handler and object, and the game goes on.
template <class F>
void Call(Component* component, const char* handler, F&& call) noexcept {
  try {
    call();
  } catch (...) {
    const std::string where = component->Type().name + "." + handler + " of \"" + component->object->Path() + "\"";
    ReportError(where.c_str());
  }
}

// Visits the object, then all below it. `visit` may add children.
template <class F>
void ForEachInTree(Object* object, F&& visit) {
  visit(object);
  for (size_t i = 0; i < object->Children().size(); i++) ForEachInTree(object->Children()[i], visit);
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
    Call(component, "Awake", [&] { component->Awake(); });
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
  Call(component, "OnEnable", [&] { component->OnEnable(); });
}

void LifeCycle::DisableOne(Component* component) {
  if (!component->running) return;
  component->running = false;
  component->listening.reset();
  if (component->type->handlers & HANDLES_TRIGGER)
    std::erase_if(triggerHandlers, [&](const Ref<Component>& each) { return each.GetHandle() == component->GetHandle(); });
  Leave(updates, component->updatePlace);
  Leave(lateUpdates, component->lateUpdatePlace);
  Call(component, "OnDisable", [&] { component->OnDisable(); });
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
  Call(this, info->name.c_str(), [&] { info->call(this, argument); });
  return true;
}

// ---- Parts of the frame

void LifeCycle::RunStarts() {
  // A Start may enable other components. They are added to the list, and start in this run, too.
  for (size_t i = 0; i < starting.size(); i++) {
    const Ref<Component> component = starting[i];
    if (!component || component->started || !component->running) continue;
    component->started = true;
    Call(component, "Start", [&] { component->Start(); });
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
    if (Component* component = updates.components[i]) Call(component, "Update", [&] { component->Update(); });
  }
}

void LifeCycle::RunLateUpdates() {
  CloseGaps(lateUpdates, &Component::lateUpdatePlace);
  const size_t count = lateUpdates.components.size();
  for (size_t i = 0; i < count; i++)
    if (Component* component = lateUpdates.components[i]) Call(component, "LateUpdate", [&] { component->LateUpdate(); });
}

void LifeCycle::RunRectChanges() {
  std::erase_if(watchedRects, [](const WatchedRect& watched) { return !watched.component; });
  for (size_t i = 0; i < watchedRects.size(); i++) {
    const Ref<Component> component = watchedRects[i].component;
    if (!component || !component->running) continue;  // a disabled one hears of the change once it runs again
    const Vec2 size = component->object->Size();
    if (size == watchedRects[i].size) continue;
    watchedRects[i].size = size;
    Call(component, "OnRectChange", [&] { component->OnRectChange(); });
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
  ForEachActive([&](Component* c) { Call(c, "OnApplicationPause", [&] { c->OnApplicationPause(paused); }); });
}
void LifeCycle::Focus(bool focused) {
  ForEachActive([&](Component* c) { Call(c, "OnApplicationFocus", [&] { c->OnApplicationFocus(focused); }); });
}
void LifeCycle::Quit() {
  ForEachActive([&](Component* c) { Call(c, "OnApplicationQuit", [&] { c->OnApplicationQuit(); }); });
}

// ---- Changes of the tree

void LifeCycle::Attach(Component* component, Object* object, const TypeInfo& type) {
  component->object = object;
  component->type = &type;
  object->components.push_back(component);
}

void LifeCycle::SetTree(Object* object, Scene* scene, bool isTemplate) {
  object->scene = scene;
  object->isTemplate = isTemplate;
  for (Object* child : object->children) SetTree(child, scene, isTemplate);
}

void LifeCycle::Detach(Object* object) {
  if (!object->parent && !object->scene) return;  // the top of a template
  std::vector<Object*>& siblings = object->parent ? object->parent->children : object->scene->roots;
  // The search begins at the end, since most objects that leave have come late.
  const auto found = std::find(siblings.rbegin(), siblings.rend(), object);
  if (found != siblings.rend()) siblings.erase(std::next(found).base());
}

void LifeCycle::MarkEnding(Object* object) {
  ForEachInTree(object, [](Object* at) { at->ending = at->destroyed || (at->parent && at->parent->ending); });
}

// ---- Copies

namespace {
// While a tree is copied: the copy of each part, by the slot of the original part. Other slots are empty.
std::vector<Handle> copies;

void NoteCopy(const Tracked* original, const Tracked* copy) {
  const uint32_t slot = original->GetHandle().slot;
  if (copies.size() <= slot) copies.resize(RefTable::Slots().size() + slot);
  copies[slot] = copy->GetHandle();
}
void ForgetCopy(const Tracked* original) {
  const uint32_t slot = original->GetHandle().slot;
  if (slot < copies.size()) copies[slot] = {};
}

// A reference to a part of the original becomes one to the same part of the copy.
void PointToCopy(Handle& ref) {
  // The target may be gone, and its slot may belong to something else that has been copied. Such a reference stays as it is.
  if (!RefTable::Find(ref)) return;
  const bool isInside = ref.slot < copies.size() && copies[ref.slot] != Handle();
  if (isInside) ref = copies[ref.slot];
}
}  // namespace

Object* Instantiate(const Object* original, Object* parent) {
  if (!original) throw MissingReference("Object");
  Object* copy = LifeCycle::CopyWhole(original);
  copy->name += "(Clone)";
  LifeCycle::Place(copy, parent);
  return copy;
}

Object* LifeCycle::CloneAsleep(const Object* original, Object* parent) {
  Object* copy = CopyWhole(original);
  copy->name += "(Clone)";
  copy->activeSelf = false;
  Place(copy, parent);
  return copy;
}

Object* LifeCycle::CopyWhole(const Object* original) {
  Object* copy = Copy(original, nullptr);
  ForEachInTree(copy, [](Object* at) {
    for (Component* component : at->components) {
      const TypeInfo& type = component->Type();
      for (uint32_t index : type.refFields) {
        const FieldInfo& field = type.fields[index];
        VisitRefs(*field.type, field.In(component), &PointToCopy);
      }
    }
  });
  const auto forget = [](const auto& self, const Object* at) -> void {
    ForgetCopy(at);
    for (Component* component : at->components) ForgetCopy(component);
    for (Object* child : at->children)
      if (!child->ending) self(self, child);
  };
  forget(forget, original);
  return copy;
}

// Copies all but what is about to be destroyed. References still point to the original's parts.
Object* LifeCycle::Copy(const Object* original, Object* parent) {
  auto* copy = new Object();
  NoteCopy(original, copy);
  copy->name = original->name;
  copy->tag = original->tag;
  copy->physicsLayer = original->physicsLayer;
  copy->activeSelf = original->activeSelf;
  PlaceLike(copy, original);
  copy->parent = parent;
  copy->components.reserve(original->components.size());
  for (Component* from : original->components) {
    if (from->ending) continue;
    Component* to = from->type->createComponent();
    NoteCopy(from, to);
    Attach(to, copy, *from->type);
    to->enabled = from->enabled;
    CopyFields(*from->type, to, from);
  }
  copy->children.reserve(original->children.size());
  for (const Object* child : original->children)
    if (!child->ending) copy->children.push_back(Copy(child, copy));
  return copy;
}

void LifeCycle::PlaceLike(Object* object, const Object* original) {
  object->localPosition = original->localPosition;
  object->localAngles = original->localAngles;
  object->localScale = original->localScale;
  if (original->layout) {
    object->layout = std::make_unique<LayoutRect>(*original->layout);
    object->layout->root = nullptr;  // a canvas sets its own when it is enabled
  }
  object->MarkMoved();
}

void LifeCycle::Place(Object* copy, Object* parent) {
  copy->parent = parent;
  Scene* scene = parent ? parent->scene : Scene::Current();
  std::vector<Object*>& siblings = parent ? parent->children : scene->roots;
  siblings.push_back(copy);
  SetTree(copy, scene, parent && parent->isTemplate);
  TellLoaded(copy);
  Refresh(copy);
}

// ---- Trees from files

void LifeCycle::TellLoaded(Object* top) {
  ForEachInTree(top, [](Object* at) {
    // OnLoaded may add components. No file has set their fields, so they aren't told.
    const size_t count = at->components.size();
    for (size_t i = 0; i < std::min(count, at->components.size()); i++) {
      Component* component = at->components[i];
      Call(component, "OnLoaded", [&] { component->OnLoaded(); });
    }
  });
}

void LifeCycle::JoinTemplate(Object* copy, Object* parent) {
  copy->parent = parent;
  if (parent) parent->children.push_back(copy);
  SetTree(copy, nullptr, true);
}

void LifeCycle::FillScene(Scene* scene, Object* holder, const std::vector<Object*>& lasting) {
  Scene* lastingScene = Scene::All().front().get();
  const std::vector<Object*> tops = std::move(holder->children);
  holder->children.clear();
  std::vector<Ref<Object>> placed;
  for (Object* top : tops) {
    const bool isLasting = std::find(lasting.begin(), lasting.end(), top) != lasting.end();
    Scene* home = isLasting ? lastingScene : scene;
    top->parent = nullptr;
    SetTree(top, home, false);
    home->roots.push_back(top);
    placed.push_back(top);
  }
  for (const Ref<Object>& top : placed)
    if (top) Refresh(top);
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
  Call(component, "OnDestroy", [&] { component->OnDestroy(); });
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

// ---- Scenes

namespace {
// The first scene is the one that is never closed: it holds what survives every change of scene. The last one is the current one.
std::vector<std::unique_ptr<Scene>>& Scenes() {
  static std::vector<std::unique_ptr<Scene>> scenes = [] {
    std::vector<std::unique_ptr<Scene>> made;
    made.push_back(std::make_unique<Scene>());
    made.back()->name = "Lasting";
    made.push_back(std::make_unique<Scene>());
    made.back()->name = "Empty";
    return made;
  }();
  return scenes;
}

bool IsOpen(const Scene* scene) {
  return std::ranges::any_of(Scenes(), [&](const auto& each) { return each.get() == scene; });
}
}  // namespace

Scene* Scene::Current() { return Scenes().back().get(); }
const std::vector<std::unique_ptr<Scene>>& Scene::All() { return Scenes(); }

Scene* Scene::Open(std::string name) {
  Scenes().push_back(std::make_unique<Scene>());
  Current()->name = std::move(name);
  return Current();
}

void Scene::Close(Scene* scene) {
  // Handlers that run here may close this scene, too, or open others.
  while (IsOpen(scene) && !scene->roots.empty()) {
    Object* last = scene->roots.back();
    // If the scene is closed by a handler of an object that is just ending, that object goes on to its end elsewhere.
    if (last->closed) LifeCycle::MoveToLasting(last);
    else DestroyNow(last);
  }
  constexpr size_t LEAST_SCENES = 2;  // the lasting one, and a current one
  if (IsOpen(scene) && Scenes().size() > LEAST_SCENES)
    std::erase_if(Scenes(), [&](const auto& each) { return each.get() == scene; });
}

void Scene::CloseAll() {
  std::vector<Scene*> closing;
  for (const auto& scene : Scenes())
    if (scene != Scenes().front()) closing.insert(closing.begin(), scene.get());  // the newest one first
  for (Scene* scene : closing) Close(scene);
}

void Scene::Keep(Object* object) {
  object->SetParent(nullptr);
  LifeCycle::MoveToLasting(object);
}

void LifeCycle::MoveToLasting(Object* top) {
  Detach(top);
  Scene* lasting = Scenes().front().get();
  SetTree(top, lasting, false);
  lasting->roots.push_back(top);
}
