// UpdateCanvasSafeSize.h: keeps a panel out of the way of camera holes and round corners, by 60 % of what they take: full
// distance looks too wide.
#pragma once
#include "engine/scene/Component.h"

class UpdateCanvasSafeSize : public Component {
  FIELDS(UpdateCanvasSafeSize)
  static constexpr float ConformPercentage = 0.6f;
  // Applies the safe area of the screen, if it has changed.
  void Refresh();
  void Awake() override { Refresh(); }

 protected:
  // In pixels.
  static Rect GetSafeArea();
  virtual void ApplySafeArea(const Rect& safe);
  static void AnchorsOf(const Rect& safe, Vec2& min, Vec2& max);
  Rect LastSafeArea;
};

// UpdateCustomCanvasSafeSize: the same for chosen sides.
class UpdateCustomCanvasSafeSize : public UpdateCanvasSafeSize {
  FIELDS(UpdateCustomCanvasSafeSize)
  bool ConformXMin = true, ConformXMax = true, ConformYMin = true, ConformYMax = true;
  void Awake() override;

 protected:
  void ApplySafeArea(const Rect& safe) override;
  Vec2 originAnchorMin, originAnchorMax;
};
