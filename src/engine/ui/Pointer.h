// Pointer.h: how widgets learn of touches. A component takes part by deriving from the handlers it needs:
//
//   class Knob : public Component, public IPointerDown, public IDrag { … };
//
// A touch goes to the topmost widget under it that catches touches. The event is then given to all components with the
// handler on that object, or else on the nearest parent that has one. Drags belong to the object that takes them for as
// long as the finger is down; once it drags something else, the pressed widget is let go without a click.
#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Camera;

struct PointerEvent {
  int id = 0;                // 0 is the first finger or the mouse; see Input.h
  Vec2 position;             // pixels of the frame
  Vec2 delta;                // since the last frame
  Vec2 pressPosition;
  Vec2 wheel;
  Ref<Object> pressed;       // what took the press
  Ref<Object> over;          // the widget that is under the finger
  Ref<Object> pressedOver;   // the widget that was under it at the press
  Ref<Object> dragged;       // what takes the drag
  Ref<Camera> camera;        // of the canvas that was pressed
  bool dragging = false;
  bool canClick = false;     // until it drags something else; a handler of IPotentialDrag may switch it off
  bool useThreshold = true;  // a handler of IPotentialDrag may switch it off

  bool Primary() const { return id >= 0; }  // a finger or the left button
  // In the space of an object.
  Vec2 In(const Object* object, Vec2 pixel) const;
  Vec2 In(const Object* object) const { return In(object, position); }
};

struct IPointerDown {
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUp {
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerClick {
  virtual void OnPointerClick(PointerEvent& event) = 0;
};
// These two only while the finger is down.
struct IPointerEnter {
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit {
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct IPotentialDrag {
  virtual void OnPotentialDrag(PointerEvent& event) = 0;
};  // at the press, first of all
struct IBeginDrag {
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IDrag {
  virtual void OnDrag(PointerEvent& event) = 0;
};
struct IEndDrag {
  virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct IScroll {
  virtual void OnScroll(PointerEvent& event) = 0;
};

namespace Pointer {
// Gives an event to all components of an object that have this handler; false when there are none.
template <class I>
bool Send(Object* object, void (I::*handler)(PointerEvent&), PointerEvent& event) {
  bool any = false;
  Ref<Object> living = object;
  for (size_t i = 0; living && !living->Ending() && i < living->Components().size(); i++) {
    Component* component = living->Components()[i];
    I* taker = component->Running() ? ComponentAs<I>(component) : nullptr;
    if (!taker) continue;
    any = true;
    Guarded("a touch", [&] { (taker->*handler)(event); });
  }
  return any;
}
// The nearest object from here up that has the handler.
template <class I>
Object* FindTaker(Object* object) {
  for (; object; object = object->Parent())
    for (Component* component : object->Components())
      if (component->Running() && !object->Ending() && ComponentAs<I>(component)) return object;
  return nullptr;
}

// The topmost widget at a pixel that catches touches; none when there is none.
Object* Hit(Vec2 pixel, Ref<Camera>* camera = nullptr);
// A slow hand touches twice, and would hit what the first touch has opened or uncovered. So for half a second after a click, touches
// close to it count only for the widget that was clicked, and for a switch none does (`isSwitch` in Button.h). Nobody hears of others.
bool Counts(Vec2 pixel);
// While this component runs, all of them count: designers click fast, and on small things.
void CountAll(const Component* tool);
// Lets go of everything, as if all fingers had left without a click.
void Cancel();
// The same for what is pressed on an object or below it: it stands for something else now. What is switched off lets go by itself.
void LetGo(const Object* object);
// A muted object and all below it react to nothing new, and still cover what lies behind them. What is pressed already
// is let go without a click.
void Mute(const Object* object, bool mute);
}  // namespace Pointer
