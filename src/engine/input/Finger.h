// Finger.h: one finger from the moment when it comes down until it leaves. It tells widgets what it does: see Pointer.h. The
// mouse is a finger while a button is pressed.
#pragma once
#include "engine/input/Pointer.h"
#include "engine/input/SecondTap.h"

struct Touch;

class Finger {
 public:
  Finger(const Touch& touch, SecondTap& secondTap);
  int Id() const { return event.id; }

  // What it has done in this frame. Widgets may cancel it meanwhile, or end the object that it presses.
  void Follow(const Touch& touch);
  // Lets go of everything, without a click. From then on it does nothing.
  void Cancel();
  // Lets go of what it presses if that is on the object or below, without a click.
  void LetGoOf(const Object* object);

 private:
  void Press();
  void Move(Vec2 position);
  bool BeginDrag();
  void Release();
  void LetGoOfPressed();
  bool Clicks(const Object* widget) const;
  void SetOver(Object* widget);
  Object* WidgetUnder() const;
  float PixelsOutside(const Object* widget) const;
  float PixelsFor(float units) const;

  PointerEvent event;
  SecondTap& secondTap;
  Ref<Object> over;  // the widget that is under it
  Ref<Object> pressedOver;  // the widget that was under it when it came down
  Ref<Object> pressed;  // the object that took the press: this widget, or one above it in the tree
  Ref<Object> dragged;  // the object that takes drags, likewise
  bool isDragging = false;  // It has moved far enough to be no tap.
  bool isCancelled = false;
};
