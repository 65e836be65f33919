/*
 * Turns the insets of the screen into anchors, so that an object keeps to the safe part of its
 * parent. Refresh applies the area only when it differs from the last one, so each ApplySafeArea
 * has to store it. The custom variant moves just the chosen edges and leaves the others where the
 * layout put them.
 */
#include "framework/screen/UpdateCanvasSafeSize.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/SafeArea.h"
#include "framework/screen/ScreenShape.h"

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

UpdateCanvasSafeSize::Anchors UpdateCanvasSafeSize::AnchorsOf(const Rect& safe) {
  constexpr Vec2 UPPER_RIGHT_CORNER = {1, 1};
  const Vec2 screen = SharedHelper::GetGameResolution();
  const Vec2 fromLowerLeft = safe.Min() / screen, fromUpperRight = UPPER_RIGHT_CORNER - safe.Max() / screen;
  // With 96 of 1920 pixels covered below, the lower anchor is 0.05. A ConformPercentage of 0.5
  // would move it only to 0.025, and 0 would leave it at the screen's edge.
  return {.min = fromLowerLeft * ConformPercentage, .max = UPPER_RIGHT_CORNER - fromUpperRight * ConformPercentage};
}

void UpdateCanvasSafeSize::ApplySafeArea(const Rect& safe) {
  LastSafeArea = safe;
  const auto [min, max] = AnchorsOf(safe);
  object->SetAnchors(min, max);
}

void UpdateCustomCanvasSafeSize::Awake() {
  // Read before the base class wakes, since applying the safe area overwrites the anchors.
  originAnchorMin = object->Layout().anchorMin;
  originAnchorMax = object->Layout().anchorMax;
  UpdateCanvasSafeSize::Awake();
}

void UpdateCustomCanvasSafeSize::ApplySafeArea(const Rect& safe) {
  LastSafeArea = safe;
  const auto [min, max] = AnchorsOf(safe);
  object->SetAnchors({ConformXMin ? min.x : originAnchorMin.x, ConformYMin ? min.y : originAnchorMin.y},
                     {ConformXMax ? max.x : originAnchorMax.x, ConformYMax ? max.y : originAnchorMax.y});
}
