/*
 * Turns the screen's insets into anchors, as shares of the screen's size. Refresh compares the
 * safe area with the last one and calls the virtual ApplySafeArea only on a change, so each
 * override has to store LastSafeArea itself.
 */
#include "framework/ui/UpdateCanvasSafeSize.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/SafeArea.h"
#include "framework/util/ScreenShape.h"

FIELDS_OF(UpdateCanvasSafeSize)
FIELDS_OF(UpdateCustomCanvasSafeSize, ConformXMin, ConformXMax, ConformYMin, ConformYMax)

Rect UpdateCanvasSafeSize::GetSafeArea() {
  Vec2 screen = SharedHelper::GetGameResolution();
  Vec4 insets = SafeArea::insets;
  return {insets.x, insets.y, screen.x - insets.x - insets.z, screen.y - insets.y - insets.w};
}

void UpdateCanvasSafeSize::Refresh() {
  Rect safe = GetSafeArea();
  if (safe != LastSafeArea) ApplySafeArea(safe);
}

void UpdateCanvasSafeSize::AnchorsOf(const Rect& safe, Vec2& min, Vec2& max) {
  Vec2 screen = SharedHelper::GetGameResolution();
  // On a side of 1000 pixels, an inset of 100 at the lower end gives 0.1 * 0.6 = 0.06, and one of
  // 50 at the upper end gives 1 - 0.05 * 0.6 = 0.97.
  min = safe.Min() / screen * ConformPercentage;
  max = Vec2(1, 1) - (Vec2(1, 1) - safe.Max() / screen) * ConformPercentage;
}

void UpdateCanvasSafeSize::ApplySafeArea(const Rect& safe) {
  LastSafeArea = safe;
  Vec2 min, max;
  AnchorsOf(safe, min, max);
  object->SetAnchors(min, max);
}

void UpdateCustomCanvasSafeSize::Awake() {
  // Read before the base's Awake, whose Refresh may already replace the anchors.
  originAnchorMin = object->Layout().anchorMin;
  originAnchorMax = object->Layout().anchorMax;
  UpdateCanvasSafeSize::Awake();
}

void UpdateCustomCanvasSafeSize::ApplySafeArea(const Rect& safe) {
  LastSafeArea = safe;
  Vec2 min, max;
  AnchorsOf(safe, min, max);
  object->SetAnchors({ConformXMin ? min.x : originAnchorMin.x, ConformYMin ? min.y : originAnchorMin.y},
                     {ConformXMax ? max.x : originAnchorMax.x, ConformYMax ? max.y : originAnchorMax.y});
}
