/*
 * Turns a finger's place along a bar into a value between two limits and shows it. Pressing and
 * dragging take the same path through FollowFinger to SetValue, which redraws and tells listeners
 * only if the value really changes.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(Slider, value, min, max, wholeNumbers, interactable, Optional(fill), Optional(handle))

void Slider::SetValue(float to) {
  if (wholeNumbers) to = std::round(to);
  // Clamped after rounding, so the limits win: with a maximum of 2.5, 2.6 rounds to 3 and ends at
  // 2.5.
  to = Clamp(to, min, max);
  if (to == value) return;
  value = to;
  Show();
  onChanged(value);
}

void Slider::FollowFinger(PointerEvent& event) {
  if (!interactable || !event.Primary() || !CanvasGroup::EffectOn(object).interactable) return;
  const Rect rect = object->LocalRect();
  const float part = (event.In(object).x - rect.x) / rect.width;
  SetValue(Lerp(min, max, Clamp01(part)));
}

void Slider::Show() {
  const float part = Part();
  if (fill) {
    auto* image = fill->Get<Image>();
    const bool isFilledImage = image && image->type == eImageType::Filled;
    if (isFilledImage) image->fillAmount = part;
    else fill->SetAnchors(fill->Layout().anchorMin, {part, fill->Layout().anchorMax.y});
  }
  if (handle) handle->SetAnchors({part, handle->Layout().anchorMin.y}, {part, handle->Layout().anchorMax.y});
}
