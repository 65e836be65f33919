// Component.h: what gives an object behaviour. Override only the handlers you need; only those are called.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "engine/scene/Object.h"

class Collider;

class Component : public Tracked {
  FIELDS(Component)
  Object* object = nullptr;  // set before anything else runs, and until the component's end

  // In this order: Awake once (at creation, or when the object is first active; parents first), OnEnable and OnDisable
  // with the object's activity and the component's own switch, Start once before the first Update.
  virtual void Awake() {}
  virtual void OnEnable() {}
  virtual void Start() {}
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  virtual void OnApplicationPause(bool paused) {}
  virtual void OnApplicationFocus(bool focused) {}
  virtual void OnApplicationQuit() {}
  virtual void OnTriggerEnter(Collider* other) {}
  virtual void OnTriggerExit(Collider* other) {}
  // The size of this interface object has changed.
  virtual void OnRectChange() {}
  // A layout, a template or a clone has set the fields; also called on parts of templates, which never wake.
  virtual void OnLoaded() {}

  const TypeInfo& Type() const { return *type; }
  // The component's own switch. Routines go on when only this is off.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  // Switched on, on an active object.
  bool Running() const { return running; }

  // Calls a method of this component whenever the event is raised, until the component is disabled: said in OnEnable,
  // it needs no end. Nothing happens while it is disabled; who must hear then, too, says `event.Add(this, …)` in Awake.
  template <class... Args, class C, class R, class... P>
  void Listen(Event<Args...>& event, R (C::*method)(P...)) {
    if (!running) return;
    if (!listening) listening = std::make_unique<Tracked>();
    event.Add(static_cast<C*>(this), method, listening.get());
  }

  RoutineHandle StartRoutine(Routine routine) { return StartRoutineOn(this, std::move(routine)); }
  void StopAllRoutines() { StopRoutinesOf(this); }

  template <class T>
  T* Get() const {
    return object->Get<T>();
  }
  template <class T>
  T* GetInParents() const {
    return object->GetInParents<T>();
  }
  template <class T>
  T* GetInChildren(bool inactive = false) const {
    return object->GetInChildren<T>(inactive);
  }
  void SetActive(bool active) { object->SetActive(active); }
  bool ActiveInTree() const { return object->ActiveInTree(); }

  // Calls a method of METHODS_OF by name; false when there is none.
  bool CallNamed(std::string_view method, std::string_view argument = {});

 private:
  friend struct LifeCycle;
  const TypeInfo* type = nullptr;
  bool enabled = true;
  bool awoken = false;
  bool running = false;
  bool started = false;
  bool ending = false;
  uint32_t updatePlace = 0;      // places in the lists of running components, from 1
  uint32_t lateUpdatePlace = 0;
  std::unique_ptr<Tracked> listening;  // what it listens to ends with this
};

// Which handlers a class overrides, itself or through its bases.
template <class T>
uint32_t HandlersOf() {
  auto overridden = [](auto method, auto inherited) { return !std::is_same_v<decltype(method), decltype(inherited)>; };
  uint32_t handlers = 0;
  if (overridden(&T::Update, &Component::Update)) handlers |= HANDLES_UPDATE;
  if (overridden(&T::LateUpdate, &Component::LateUpdate)) handlers |= HANDLES_LATE_UPDATE;
  if (overridden(&T::Start, &Component::Start)) handlers |= HANDLES_START;
  if (overridden(&T::OnTriggerEnter, &Component::OnTriggerEnter)) handlers |= HANDLES_TRIGGER;
  if (overridden(&T::OnTriggerExit, &Component::OnTriggerExit)) handlers |= HANDLES_TRIGGER;
  if (overridden(&T::OnRectChange, &Component::OnRectChange)) handlers |= HANDLES_RECT_CHANGE;
  return handlers;
}

// ---- Searches by type

// A dynamic_cast that remembers: where a class or interface lies in a component is the same for all of one type.
template <class T>
T* ComponentAs(Component* component) {
  if constexpr (std::is_same_v<T, Component>) {
    return component;
  } else {
    constexpr ptrdiff_t NONE = PTRDIFF_MIN;
    struct Known {
      const TypeInfo* type = nullptr;
      ptrdiff_t offset = NONE;
    };
    static Known table[64];
    const TypeInfo* type = &component->Type();
    Known& known = table[uintptr_t(type) * 0x9e3779b97f4a7c15u >> 58];
    if (known.type != type) {
      T* found = dynamic_cast<T*>(component);
      known = {type, found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component) : NONE};
    }
    if (known.offset == NONE) return nullptr;
    return reinterpret_cast<T*>(reinterpret_cast<char*>(component) + known.offset);
  }
}

template <class T>
T* Object::Get() const {
  for (Component* component : components)
    if (T* found = ComponentAs<T>(component)) return found;
  return nullptr;
}

template <class T>
T* Object::GetOrAdd() {
  T* found = Get<T>();
  return found ? found : Add<T>();
}

template <class T>
std::vector<T*> Object::GetAll() const {
  std::vector<T*> all;
  for (Component* component : components)
    if (T* found = ComponentAs<T>(component)) all.push_back(found);
  return all;
}

template <class T>
T* Object::GetInParents() const {
  for (const Object* at = this; at; at = at->parent)
    if (T* found = at->Get<T>()) return found;
  return nullptr;
}

template <class T>
T* Object::GetInChildren(bool inactive) const {
  if (!inactive && !activeSelf) return nullptr;
  if (T* found = Get<T>()) return found;
  for (Object* child : children)
    if (T* found = child->GetInChildren<T>(inactive)) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Object::GetAllInChildren(bool inactive) const {
  std::vector<T*> all;
  auto visit = [&](auto& self, const Object* at) -> void {
    if (!inactive && !at->activeSelf) return;
    for (Component* component : at->components)
      if (T* found = ComponentAs<T>(component)) all.push_back(found);
    for (Object* child : at->children) self(self, child);
  };
  visit(visit, this);
  return all;
}

// Clones the object that a component stands on, and gives the clone's component.
template <class T>
  requires std::derived_from<T, Component>
T* Instantiate(const T* original, Object* parent = nullptr) {
  return Instantiate(original->object, parent)->template Get<T>();
}
template <class T>
auto Instantiate(const Ref<T>& original, Object* parent = nullptr) {
  return Instantiate(&*original, parent);
}
