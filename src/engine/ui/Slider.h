// Slider.h: a value that a finger moves along a bar.
#pragma once
#include "engine/input/Pointer.h"

class Slider : public Component, public IPointerDown, public IPotentialDrag, public IDrag {
  FIELDS(Slider)
  float value = 0;
  float min = 0, max = 1;
  bool wholeNumbers = false;
  bool interactable = true;
  Ref<Object> fill;    // grows with the value: by its fill amount if it is a filled Image, else by its right anchor
  Ref<Object> handle;  // moves with the value
  Event<float> onChanged;

  float Value() const { return value; }
  // Keeps the value between `min` and `max`.
  void SetValue(float to);
  // Where the value lies, from 0 at `min` to 1 at `max`.
  float Part() const { return max > min ? (value - min) / (max - min) : 0; }

  void OnPointerDown(PointerEvent& event) override { FollowFinger(event); }
  void OnPotentialDrag(PointerEvent& event) override { event.DragAtOnce(); }
  void OnDrag(PointerEvent& event) override { FollowFinger(event); }
  void OnEnable() override { Show(); }

 private:
  void FollowFinger(PointerEvent& event);
  void Show();
};
