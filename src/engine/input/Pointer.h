// Pointer.h: how widgets learn of touches. A component takes part by deriving from the handlers that it needs:
//
//   class Knob : public Component, public IPointerDown, public IDrag { … };
//
// A touch goes to the topmost widget under it that catches touches. On that object, or else on the nearest parent, all
// components that have the handler get the event. A drag belongs to the object that takes it for as long as the finger is
// down. As soon as that is not the pressed widget, the pressed one is let go without a click.
#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Camera;

// What one finger does. Places are pixels of the frame.
class PointerEvent {
 public:
  int id = 0;  // 0 is the first finger or the mouse: see Input.h
  Vec2 position;
  Vec2 delta;  // since the last frame
  Vec2 pressPosition;
  Vec2 wheel;        // in steps
  Ref<Camera> camera;  // of the canvas that was touched

  bool Primary() const { return id >= 0; }  // a finger or the left button
  // A place in the space of an object.
  Vec2 In(const Object* object, Vec2 pixel) const;
  Vec2 In(const Object* object) const { return In(object, position); }

  // ---- What OnPotentialDrag may answer

  // The finger presses only what it drags, and clicks nothing.
  void PreventClick() { canClick = false; }
  bool CanClick() const { return canClick; }
  // The drag begins with the slightest move. Otherwise the finger must move far enough to be no tap.
  void DragAtOnce() { dragsAtOnce = true; }
  bool DragsAtOnce() const { return dragsAtOnce; }

 private:
  bool canClick = true;
  bool dragsAtOnce = false;
};

// ---- Handlers

struct IPointerDown {
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUp {
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerClick {
  virtual void OnPointerClick(PointerEvent& event) = 0;
  // True if the next click takes back what this one does: see Pointer::Counts.
  virtual bool IsSwitch() const { return false; }
  // False while clicks do nothing.
  virtual bool ReactsToClicks() const { return true; }
};
// A finger moves onto the widget or off it. Nobody hears of a mouse without a pressed button.
struct IPointerEnter {
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit {
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
// A finger has come down on what could be dragged. This comes before OnPointerDown.
struct IPotentialDrag {
  virtual void OnPotentialDrag(PointerEvent& event) = 0;
};
struct IBeginDrag {
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IDrag {
  virtual void OnDrag(PointerEvent& event) = 0;
};
struct IEndDrag {
  virtual void OnEndDrag(PointerEvent& event) = 0;
};
// The mouse wheel was turned.
struct IScroll {
  virtual void OnScroll(PointerEvent& event) = 0;
};

namespace Pointer {
// Gives an event to all components of an object that have this handler. False if there are none.
template <class I>
bool Send(Object* object, void (I::*handler)(PointerEvent&), PointerEvent& event) {
  bool isTaken = false;
  Ref<Object> living = object;  // A handler may destroy it.
  for (size_t i = 0; living && !living->Ending() && i < living->Components().size(); i++) {
    Component* component = living->Components()[i];
    I* taker = component->Running() ? ComponentAs<I>(component) : nullptr;
    if (!taker) continue;
    isTaken = true;
    Guarded("a touch", [&] { (taker->*handler)(event); });
  }
  return isTaken;
}

// The nearest object with this handler: the given one, or one above it. None if there is none.
template <class I>
Object* FindTaker(Object* object) {
  for (; object; object = object->Parent())
    for (Component* component : object->Components())
      if (component->Running() && !object->Ending() && ComponentAs<I>(component)) return object;
  return nullptr;
}

// The topmost widget at a pixel that catches touches, or none. `camera` gets the camera of its canvas.
Object* Hit(Vec2 pixel, Ref<Camera>* camera = nullptr);

// A slow hand touches twice, and would hit what the first touch has opened or uncovered. So for half a second after a click,
// a touch near it counts only for the widget that was clicked, and not even for that if it is a switch.
// Input asks this for each touch, and drops those that don't count.
bool Counts(Vec2 pixel);
// As long as this component runs, all touches count: designers click fast, and on small things.
void CountAll(const Component* tool);

// Lets go of everything, as if all fingers had left without a click.
void Cancel();
// The same for what is pressed on an object or below it, when it stands for something else from now on. A component that is
// switched off needn't call it.
void LetGo(const Object* object);
// A muted object and all below it react to nothing new, but still cover what lies behind them. What is pressed there already
// is let go without a click.
void Mute(const Object* object, bool mute);
bool IsMuted(const Object* object);
}  // namespace Pointer
