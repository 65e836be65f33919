// UpdateCanvasSafeSize.h: keeps a panel away from camera holes and round corners of the screen. It leaves only 60 % of the
// distance that the device asks for, since the whole distance looks too wide.
#pragma once
#include "engine/scene/Component.h"

class UpdateCanvasSafeSize : public Component {
  FIELDS(UpdateCanvasSafeSize)
  static constexpr float ConformPercentage = 0.6f;
  // Fits the panel if the safe area has changed since the last call.
  void Refresh();
  void Awake() override { Refresh(); }

 protected:
  static Rect GetSafeArea();  // in pixels
  virtual void ApplySafeArea(const Rect& safe);
  struct Anchors {
    Vec2 min, max;
  };
  static Anchors AnchorsOf(const Rect& safe);
  Rect LastSafeArea;
};

// UpdateCustomCanvasSafeSize: does the same, but only at the sides that are switched on.
class UpdateCustomCanvasSafeSize : public UpdateCanvasSafeSize {
  FIELDS(UpdateCustomCanvasSafeSize)
  bool ConformXMin = true, ConformXMax = true, ConformYMin = true, ConformYMax = true;
  void Awake() override;

 protected:
  void ApplySafeArea(const Rect& safe) override;
  Vec2 originAnchorMin, originAnchorMax;
};
