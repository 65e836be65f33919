// HUDFPS.h: shows how many frames a second the game draws. The text is green while the game runs smoothly, and can be
// dragged out of the way.
#pragma once
#include "engine/input/Pointer.h"

class Label;

class HUDFPS : public Component, public IDrag {
  FIELDS(HUDFPS)
  bool updateColor = true;
  bool allowDrag = true;
  float frequency = 0.5f;  // seconds between two readings
  int nbDecimal = 1;

  void Start() override;
  void Update() override;
  void OnDrag(PointerEvent& event) override;

 private:
  Routine FPS();
  Ref<Label> label;
  float accum = 0;  // the sum of the frames' own rates since the last reading
  int frames = 0;   // their number
};
