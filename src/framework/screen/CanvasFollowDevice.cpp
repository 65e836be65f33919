/*
 * Sets the scaler's `match` from a table of screen shapes, when the object wakes and whenever its
 * rectangle changes. It looks for the two neighbours around the camera's aspect and blends their
 * values, so the table must be in ascending order.
 */
#include "framework/screen/CanvasFollowDevice.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(ResolutionInfor, Aspect, Scaler)
FIELDS_OF(CanvasFollowDevice, IsInvert, Resolutions, Optional(canvasScaler))

void CanvasFollowDevice::Awake() {
  if (!canvasScaler) canvasScaler = Get<CanvasScaler>();
  FixCamSizeFollowScreen();
}

void CanvasFollowDevice::OrderResolutions() {
  std::stable_sort(Resolutions.begin(), Resolutions.end(), [](const auto& a, const auto& b) { return a.Aspect < b.Aspect; });
}

void CanvasFollowDevice::FixCamSizeFollowScreen() {
  if (!Enabled()) return;
  const float aspect = IsInvert ? 1 / Camera::Main()->Aspect() : Camera::Main()->Aspect();
  for (size_t i = 0; i + 1 < Resolutions.size(); i++) {
    const ResolutionInfor &from = Resolutions[i], &to = Resolutions[i + 1];
    // Outside the table no pair fits, and `match` keeps its value. Two equal aspects never fit
    // either, so the division below can't be by zero.
    const bool isBetween = aspect >= from.Aspect && aspect < to.Aspect;
    if (!isBetween) continue;
    canvasScaler->match = Lerp(from.Scaler, to.Scaler, (aspect - from.Aspect) / (to.Aspect - from.Aspect));
    return;
  }
}
