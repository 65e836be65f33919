/*
 * Scales the target up while the button is held and back afterwards. A press on an interactable
 * button sets onHold, which lets leaving and entering shrink and grow the target until the
 * release. All scales derive from baseScale, which SetTarget records.
 */
#include "framework/spare/UIButtonScaleOnTouch.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"

FIELDS_OF(UIButtonScaleOnTouch, Optional(target), scaleValue, scaleDuration)

void UIButtonScaleOnTouch::Awake() { SetTarget(target ? target.Get() : object); }

void UIButtonScaleOnTouch::SetTarget(Object* to) {
  target = to;
  // This becomes the scale of rest, so the target must not be in the middle of growing here.
  baseScale = to->LocalScale();
}

Vec3 UIButtonScaleOnTouch::HeldScale() const {
  return {baseScale.x * scaleValue.x, baseScale.y * scaleValue.y, baseScale.z * scaleValue.z};
}

void UIButtonScaleOnTouch::ScaleTo(Vec3 scale) {
  // Otherwise the previous tween would go on setting the scale as well.
  Tweens::Kill(target.Get());
  Tweens::Scale(target, scale, scaleDuration).SetEase(eEase::Linear).SetRealTime();
}

void UIButtonScaleOnTouch::OnPointerDown(PointerEvent&) {
  auto* button = Get<Button>();
  onHold = button && button->IsInteractable();
  if (onHold) ScaleTo(HeldScale());
}

void UIButtonScaleOnTouch::OnPointerUp(PointerEvent&) {
  onHold = false;
  ScaleTo(baseScale);
}

void UIButtonScaleOnTouch::OnPointerEnter(PointerEvent&) {
  if (onHold) ScaleTo(HeldScale());
}

void UIButtonScaleOnTouch::OnPointerExit(PointerEvent&) {
  if (onHold) ScaleTo(baseScale);
}

void UIButtonScaleOnTouch::OnDisable() {
  onHold = false;
  if (!target) return;
  Tweens::Kill(target.Get());
  // Set at once, since the killed tween may have left the target half grown.
  target->SetLocalScale(baseScale);
}
