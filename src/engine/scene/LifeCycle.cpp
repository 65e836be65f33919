#include "engine/scene/LifeCycle.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

FIELDS_OF(Component)

namespace {
// Running components that have a handler, in order of activation. Those that leave make holes, closed before the next run.
struct RunList {
  std::vector<Component*> components;
  size_t holes = 0;
};
RunList updates, lateUpdates;
std::vector<Ref<Component>> starting;
struct Watched {
  Ref<Component> component;
  Vec2 size;
};
std::vector<Watched> watchedRects;
std::vector<Ref<Component>> triggerHandlers;
std::vector<Ref<Object>> endingObjects;
std::vector<Ref<Component>> endingComponents;
// Destroyed, but perhaps still on the stack: freed after the frame.
std::vector<Tracked*> buried;

template <class F>
void Call(Component* component, const char* handler, F&& call) noexcept {
  try {
    call();
  } catch (...) {
    std::string where = component->Type().name + "." + handler + " of \"" + component->object->Path() + "\"";
    ReportError(where.c_str());
  }
}

void Close(RunList& list, uint32_t Component::* place) {
  if (list.holes == 0) return;
  size_t to = 0;
  for (Component* component : list.components) {
    if (!component) continue;
    list.components[to++] = component;
    component->*place = uint32_t(to);
  }
  list.components.resize(to);
  list.holes = 0;
}

void Enter(RunList& list, Component* component, uint32_t& place) {
  list.components.push_back(component);
  place = uint32_t(list.components.size());
}

void Leave(RunList& list, uint32_t& place) {
  if (place == 0) return;
  list.components[place - 1] = nullptr;
  list.holes++;
  place = 0;
}

template <class F>
void ForEachBelow(Object* object, F&& visit) {
  visit(object);
  for (size_t i = 0; i < object->Children().size(); i++) ForEachBelow(object->Children()[i], visit);
}
}  // namespace

void ReportError(const char* where) noexcept {
  std::string text = std::string("error in ") + where + ": ";
  try {
    throw;
  } catch (const std::exception& error) {
    Log::Error(text + error.what());
  } catch (...) {
    Log::Error(text + "unknown");
  }
}

// ---- Activity

void LifeCycle::Refresh(Object* object) {
  auto shouldBeActive = [](const Object* at) {
    return at->activeSelf && !at->closed && !at->isTemplate && (at->parent ? at->parent->activeInTree : at->scene != nullptr);
  };
  bool wasActive = object->activeInTree;
  bool active = shouldBeActive(object);
  if (!wasActive && !active) return;

  if (!active) {
    std::vector<Ref<Component>> leaving;
    ForEachBelow(object, [&](Object* at) {
      at->activeInTree = false;
      for (Component* component : at->components)
        if (component->running) leaving.push_back(component);
    });
    for (const Ref<Component>& component : leaving)
      if (component && component->running && !component->object->activeInTree) DisableOne(component);
    ForEachBelow(object, [](Object* at) {
      if (at->activeInTree) return;
      for (Handle routine : std::vector<Handle>(at->routines)) RoutineHandle(Ref<RoutineRun>::FromHandle(routine)).Stop();
    });
    return;
  }

  // A whole instance wakes before its first part is enabled. Handlers may switch parts off and on again meanwhile.
  std::vector<Ref<Component>> coming;
  auto visit = [&](auto& self, Object* at) -> void {
    at->activeInTree = shouldBeActive(at);
    if (!at->activeInTree) return;
    for (Component* component : at->components)
      if (!component->running) coming.push_back(component);
    for (Object* child : at->children) self(self, child);
  };
  visit(visit, object);
  Wake(coming);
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
  uint32_t handlers = component->type->handlers;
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

// ---- Frame

void LifeCycle::RunStarts() {
  // Starting may bring newcomers, which start in the same run.
  for (size_t i = 0; i < starting.size(); i++) {
    Ref<Component> component = starting[i];
    if (!component || component->started || !component->running) continue;
    component->started = true;
    Call(component, "Start", [&] { component->Start(); });
  }
  starting.clear();
}

void LifeCycle::RunUpdates() {
  Close(updates, &Component::updatePlace);
  // Those that come during the run wait for the next frame: they have not started yet.
  for (size_t i = 0, count = updates.components.size(); i < count; i++) {
    // Thousands of components don't fit into the cache: the next ones are fetched while this one runs.
    if (i + 16 < count) __builtin_prefetch(updates.components[i + 16]);
    if (i + 8 < count)
      if (Component* next = updates.components[i + 8]) __builtin_prefetch(&next->object->localPosition, 1);
    if (Component* component = updates.components[i]) Call(component, "Update", [&] { component->Update(); });
  }
}

void LifeCycle::RunLateUpdates() {
  Close(lateUpdates, &Component::lateUpdatePlace);
  for (size_t i = 0, count = lateUpdates.components.size(); i < count; i++)
    if (Component* component = lateUpdates.components[i]) Call(component, "LateUpdate", [&] { component->LateUpdate(); });
}

void LifeCycle::RunRectChanges() {
  std::erase_if(watchedRects, [](const Watched& watched) { return !watched.component; });
  for (size_t i = 0; i < watchedRects.size(); i++) {
    Ref<Component> component = watchedRects[i].component;
    if (!component || !component->running) continue;  // hears of it when it is switched on again
    Vec2 size = component->object->Size();
    if (size == watchedRects[i].size) continue;
    watchedRects[i].size = size;
    Call(component, "OnRectChange", [&] { component->OnRectChange(); });
  }
}

const std::vector<Ref<Component>>& LifeCycle::TriggerHandlers() { return triggerHandlers; }

void LifeCycle::RunDestructions() {
  // What ends here may end more.
  while (!endingObjects.empty() || !endingComponents.empty()) {
    for (const Ref<Component>& component : std::exchange(endingComponents, {}))
      if (component) EndComponent(component);
    for (const Ref<Object>& object : std::exchange(endingObjects, {}))
      if (object) EndObject(object);
  }
  for (Tracked* thing : std::exchange(buried, {})) delete thing;
}

template <class F>
static void ForAllComponents(F&& call) {
  std::vector<Ref<Component>> all;
  for (Component* component : FindAll<Component>(true)) all.push_back(component);
  for (const Ref<Component>& component : all)
    if (component && component->ActiveInTree()) call(component.Get());
}

void LifeCycle::Pause(bool paused) {
  ForAllComponents([&](Component* c) { Call(c, "OnApplicationPause", [&] { c->OnApplicationPause(paused); }); });
}
void LifeCycle::Focus(bool focused) {
  ForAllComponents([&](Component* c) { Call(c, "OnApplicationFocus", [&] { c->OnApplicationFocus(focused); }); });
}
void LifeCycle::Quit() {
  ForAllComponents([&](Component* c) { Call(c, "OnApplicationQuit", [&] { c->OnApplicationQuit(); }); });
}

// ---- Building and ending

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
  if (!object->parent && !object->scene) return;
  auto& siblings = object->parent ? object->parent->children : object->scene->roots;
  // Most that go have come late.
  auto found = std::find(siblings.rbegin(), siblings.rend(), object);
  if (found != siblings.rend()) siblings.erase(std::next(found).base());
}

namespace {
// While a tree is copied: what each part of the original has become, by slot.
std::vector<Handle> copies;
void Remember(const Tracked* original, const Tracked* copy) {
  uint32_t slot = original->GetHandle().slot;
  if (copies.size() <= slot) copies.resize(RefTable::Slots().size() + slot);
  copies[slot] = copy->GetHandle();
}
void Redirect(Handle& ref) {
  // An outdated reference must not find the copy of the slot's new owner.
  if (!RefTable::Find(ref) || ref.slot >= copies.size() || copies[ref.slot] == Handle()) return;
  ref = copies[ref.slot];
}
void Forget(const Tracked* original) { copies[original->GetHandle().slot] = {}; }
}  // namespace

Object* LifeCycle::Copy(const Object* original, Object* parent) {
  auto* copy = new Object();
  Remember(original, copy);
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
    Remember(from, to);
    Attach(to, copy, *from->type);
    to->enabled = from->enabled;
    CopyFields(*from->type, to, from);
  }
  copy->children.reserve(original->children.size());
  for (const Object* child : original->children)
    if (!child->ending) copy->children.push_back(Copy(child, copy));
  return copy;
}

Object* Instantiate(const Object* original, Object* parent) {
  if (!original) throw MissingReference("T = Object]");
  Object* copy = LifeCycle::CopyWhole(original);
  copy->name += "(Clone)";
  LifeCycle::Place(copy, parent);
  return copy;
}

void LifeCycle::PlaceLike(Object* object, const Object* original) {
  object->localPosition = original->localPosition;
  object->localAngles = original->localAngles;
  object->localScale = original->localScale;
  if (original->layout) {
    object->layout = std::make_unique<LayoutRect>(*original->layout);
    object->layout->root = nullptr;  // canvases set it anew
  }
  object->MarkMoved();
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
  auto redirect = [](auto& self, Object* at) -> void {
    for (Component* component : at->Components()) {
      const TypeInfo& type = component->Type();
      for (uint32_t index : type.refFields) {
        const FieldInfo& field = type.fields[index];
        VisitRefs(*field.type, field.In(component), &Redirect);
      }
    }
    for (Object* child : at->Children()) self(self, child);
  };
  redirect(redirect, copy);
  auto forget = [](auto& self, const Object* at) -> void {
    Forget(at);
    for (Component* component : at->Components()) Forget(component);
    for (Object* child : at->Children())
      if (!child->Ending()) self(self, child);
  };
  forget(forget, original);
  return copy;
}

void LifeCycle::Place(Object* copy, Object* parent) {
  copy->parent = parent;
  Scene* scene = parent ? parent->scene : Scene::Current();
  (parent ? parent->children : scene->roots).push_back(copy);
  SetTree(copy, scene, parent && parent->isTemplate);
  TellLoaded(copy);
  Refresh(copy);
}

void LifeCycle::TellLoaded(Object* object) {
  ForEachBelow(object, [](Object* at) {
    // It may add components, which no file has set.
    for (size_t i = 0, count = at->components.size(); i < std::min(count, at->components.size()); i++) {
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
  std::vector<Ref<Object>> tops;
  for (Object* top : std::exchange(holder->children, {})) {
    bool lasts = std::find(lasting.begin(), lasting.end(), top) != lasting.end();
    Scene* home = lasts ? Scene::All().front().get() : scene;
    top->parent = nullptr;
    SetTree(top, home, false);
    home->roots.push_back(top);
    tops.push_back(top);
  }
  for (const Ref<Object>& top : tops)
    if (top) Refresh(top);
}

// Handlers may destroy, switch or move anything, this one too: each end happens once.
void LifeCycle::EndComponent(Component* component) {
  if (component->ending) return;
  component->ending = true;
  Ref<Component> self = component;
  DisableOne(component);
  if (self) StopRoutinesOf(component);
  if (self) CallDestroyed(component);
  if (!self) return;
  std::erase(component->object->components, component);
  component->Forget();
  buried.push_back(component);
}

void LifeCycle::CallDestroyed(Component* component) {
  if (std::exchange(component->awoken, false)) Call(component, "OnDestroy", [&] { component->OnDestroy(); });
}

void LifeCycle::EndObject(Object* object) {
  if (object->closed) return;
  object->closed = true;
  Ref<Object> self = object;
  Refresh(object);
  // Again until nothing is left to tell: handlers may move other objects in here, even half switched off ones.
  for (bool told = true; told && self;) {
    told = false;
    ForEachBelow(object, [&](Object* at) {
      for (size_t i = 0; i < at->components.size(); i++) {
        told = told || at->components[i]->running || at->components[i]->awoken;
        DisableOne(at->components[i]);
      }
    });
    ForEachBelow(object, [](Object* at) {
      for (size_t i = 0; i < at->components.size(); i++) CallDestroyed(at->components[i]);
    });
  }
  if (!self) return;
  Detach(object);
  ForEachBelow(object, [](Object* at) {
    for (Component* component : at->components) {
      component->Forget();
      buried.push_back(component);
    }
    at->Forget();
    buried.push_back(at);
  });
}

void Destroy(Object* object) {
  if (object) LifeCycle::EndLater(object);
}

void LifeCycle::EndLater(Object* object) {
  if (std::exchange(object->destroyed, true)) return;
  MarkEnding(object);
  endingObjects.push_back(object);
}

void LifeCycle::MarkEnding(Object* object) {
  ForEachBelow(object, [](Object* at) { at->ending = at->destroyed || (at->parent && at->parent->ending); });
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

// ---- Scenes

namespace {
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
}  // namespace

Scene* Scene::Current() { return Scenes().back().get(); }
const std::vector<std::unique_ptr<Scene>>& Scene::All() { return Scenes(); }

Scene* Scene::Open(std::string name) {
  Scenes().push_back(std::make_unique<Scene>());
  Current()->name = std::move(name);
  return Current();
}

void Scene::Close(Scene* scene) {
  auto isOpen = [&] { return std::ranges::any_of(Scenes(), [&](const auto& each) { return each.get() == scene; }); };
  // What ends here may close this scene or open others.
  while (isOpen() && !scene->roots.empty()) {
    Object* last = scene->roots.back();
    if (last->closed) LifeCycle::MoveToLasting(last);  // in the middle of its end, which called this: leaves by itself
    else DestroyNow(last);
  }
  if (isOpen() && Scenes().size() > 2) std::erase_if(Scenes(), [&](const auto& each) { return each.get() == scene; });
}

void Scene::CloseAll() {
  std::vector<Scene*> open;
  for (size_t i = Scenes().size(); i-- > 1;) open.push_back(Scenes()[i].get());
  for (Scene* scene : open) Close(scene);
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
