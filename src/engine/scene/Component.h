// Component.h: what gives an object behaviour. Buttons, balls, menus and managers are components.
//
//   class Door : public Component {
//     FIELDS(Door)                       // public fields follow, which layouts can set; see engine/types/Fields.h
//     float openDelay = 0.5f;            // seconds
//
//     void OnEnable() override { Listen(GameData::OnCoinChanged, &Door::Refresh); }
//     void Update() override;            // once a frame
//   };
//
//   Door* door = Object::Create("Door")->Add<Door>();
//
// Override only the handlers that you need: the engine finds out which ones a class has, and calls no others.
#pragma once
#include <cassert>

#include "engine/core/Event.h"
#include "engine/routines/Routine.h"
#include "engine/scene/Object.h"
#include "engine/types/Fields.h"
#include "engine/types/Methods.h"

class Collider;

class Component : public Tracked {
  FIELDS(Component)          // everything below it is public
  Object* object = nullptr;  // where this component sits; set before Awake, and until the component's end

  // ---- Handlers, in the order of a component's life

  // Once, when the component is made. On an object that isn't active yet it waits until that is. Parents wake first.
  virtual void Awake() {}
  // Each time when the component begins to run: its object and all parents are active, and its own switch is on.
  virtual void OnEnable() {}
  // Once, before the first Update. All that was made together with this component has woken by then.
  virtual void Start() {}
  virtual void Update() {}
  // After all updates, tweens, clips and routines of this frame.
  virtual void LateUpdate() {}
  // Each time when the component stops running, also before its end.
  virtual void OnDisable() {}
  // At the end of a component that has woken.
  virtual void OnDestroy() {}

  // ---- Handlers for what happens around the component

  // The player has left the game (true) or has come back.
  virtual void OnApplicationPause(bool paused) {}
  virtual void OnApplicationFocus(bool focused) {}
  virtual void OnApplicationQuit() {}
  // A collider of this object and `other` have begun or ceased to touch.
  virtual void OnTriggerEnter(Collider* other) {}
  virtual void OnTriggerExit(Collider* other) {}
  // The size of this interface object has changed.
  virtual void OnRectChange() {}
  // A layout, a template or a clone has set the fields. This is also called in templates, whose components never wake.
  virtual void OnLoaded() {}

  // ---- State

  const TypeInfo& Type() const { return *type; }
  // The component's own switch. If only this is off, and the object is active, its routines go on.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool on);
  // True between OnEnable and OnDisable.
  bool Running() const { return running; }

  // ---- Events and routines

  // Calls a method of this component whenever the event is raised, until the component is disabled. So it belongs into
  // OnEnable, and needs no counterpart. A component that must hear an event while it is disabled, too, calls
  // `event.Add(this, …)` in Awake instead.
  template <class... Args, class C, class R, class... P>
  void Listen(Event<Args...>& event, R (C::*method)(P...)) {
    // In Awake this would be forgotten. Only an OnEnable that has just switched the component off may still come here.
    assert(running || ending || !enabled || !object->ActiveInTree());
    if (!running) return;
    if (!listening) listening = std::make_unique<Tracked>();
    event.Add(static_cast<C*>(this), method, listening.get());
  }

  RoutineHandle StartRoutine(Routine routine) { return StartRoutineOn(this, std::move(routine)); }
  void StopAllRoutines() { StopRoutinesOf(this); }

  // Calls a method by its name, as clips and layouts do. Gives false if the class has no such method in its METHODS_OF.
  bool CallNamed(std::string_view method, std::string_view argument = {});

  // ---- Short ways to the object, which explains them

  template <class T>
  T* Get() const {
    return object->Get<T>();
  }
  template <class T>
  T* GetInParents() const {
    return object->GetInParents<T>();
  }
  template <class T>
  T* GetInChildren(bool includeInactive = false) const {
    return object->GetInChildren<T>(includeInactive);
  }
  void SetActive(bool active) { object->SetActive(active); }
  bool ActiveInTree() const { return object->ActiveInTree(); }

 private:
  friend struct LifeCycle;
  friend struct FrameCalls;
  friend struct ObjectTree;
  friend class TreeCopier;
  const TypeInfo* type = nullptr;
  bool enabled = true;   // its own switch
  bool awoken = false;   // Awake was called, and OnDestroy not yet
  bool running = false;  // OnEnable was called, and OnDisable not yet
  bool started = false;  // Start was called
  bool ending = false;   // its end has begun: nothing enables it any more
  // Places in the lists of FrameCalls: of the components with an Update, and of those with a LateUpdate. Counted from 1; 0 if it
  // isn't there.
  uint32_t updatePlace = 0;
  uint32_t lateUpdatePlace = 0;
  std::unique_ptr<Tracked> listening;  // LifeCycle destroys it when the component is disabled, and so ends all Listen
};

// ---- Searches by type

// The component as a T, which may be its class, a base or an interface; null if it is none. Does what dynamic_cast does, but
// remembers the answer: where a T lies in a component is the same for all components of one class.
template <class T>
T* ComponentAs(Component* component) {
  assert(component);
  if constexpr (std::is_same_v<T, Component>) {
    return component;
  } else {
    constexpr ptrdiff_t IS_NONE = PTRDIFF_MIN;
    constexpr int PLACE_BITS = 8;
    constexpr uint64_t SPREAD = 0x9e3779b97f4a7c15u;  // spreads the addresses of types over all places
    struct Answer {
      const TypeInfo* type = nullptr;
      ptrdiff_t offset = IS_NONE;
    };
    static Answer answers[1 << PLACE_BITS];

    const TypeInfo* type = &component->Type();
    Answer& answer = answers[uintptr_t(type) * SPREAD >> (64 - PLACE_BITS)];
    if (answer.type != type) {
      T* found = dynamic_cast<T*>(component);
      answer = {type, found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component) : IS_NONE};
    }
    if (answer.offset == IS_NONE) return nullptr;
    return reinterpret_cast<T*>(reinterpret_cast<char*>(component) + answer.offset);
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
T* Object::GetInChildren(bool includeInactive) const {
  if (!includeInactive && !activeSelf) return nullptr;
  if (T* found = Get<T>()) return found;
  for (Object* child : children)
    if (T* found = child->GetInChildren<T>(includeInactive)) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Object::GetAllInChildren(bool includeInactive) const {
  std::vector<T*> all;
  AddAllInChildren(includeInactive, all);
  return all;
}

template <class T>
void Object::AddAllInChildren(bool includeInactive, std::vector<T*>& all) const {
  if (!includeInactive && !activeSelf) return;
  for (Component* component : components)
    if (T* found = ComponentAs<T>(component)) all.push_back(found);
  for (Object* child : children) child->AddAllInChildren(includeInactive, all);
}

// Clones the whole object on which a component sits, and gives the clone's component.
template <class T>
  requires std::derived_from<T, Component>
T* Instantiate(const T* original, Object* parent = nullptr) {
  return Instantiate(original->object, parent)->template Get<T>();
}
template <class T>
auto Instantiate(const Ref<T>& original, Object* parent = nullptr) {
  return Instantiate(&*original, parent);
}

// ---- Which handlers a class has

// The eHandler flags of all handlers that a class overrides, itself or through its bases.
template <class T>
uint32_t HandlersOf() {
  // An overridden method belongs to another class, so the pointer to it has another type.
  auto isOverridden = [](auto method, auto inherited) { return !std::is_same_v<decltype(method), decltype(inherited)>; };
  uint32_t handlers = 0;
  if (isOverridden(&T::Update, &Component::Update)) handlers |= HANDLES_UPDATE;
  if (isOverridden(&T::LateUpdate, &Component::LateUpdate)) handlers |= HANDLES_LATE_UPDATE;
  if (isOverridden(&T::Start, &Component::Start)) handlers |= HANDLES_START;
  if (isOverridden(&T::OnTriggerEnter, &Component::OnTriggerEnter)) handlers |= HANDLES_TRIGGER;
  if (isOverridden(&T::OnTriggerExit, &Component::OnTriggerExit)) handlers |= HANDLES_TRIGGER;
  if (isOverridden(&T::OnRectChange, &Component::OnRectChange)) handlers |= HANDLES_RECT_CHANGE;
  return handlers;
}
