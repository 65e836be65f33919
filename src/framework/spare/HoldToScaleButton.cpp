/*
 * Enlarges the object during a press that began while its button was interactable.
 */
#include "framework/spare/HoldToScaleButton.h"

#include "engine/ui/Button.h"

FIELDS_OF(HoldToScaleButton, ScaleValue)

void HoldToScaleButton::OnPointerDown(PointerEvent&) {
  onHold = Get<Button>()->IsInteractable();
  if (onHold) object->SetLocalScale(ScaleValue);
}

void HoldToScaleButton::OnPointerEnter(PointerEvent&) {
  if (onHold) object->SetLocalScale(ScaleValue);
}

void HoldToScaleButton::OnPointerExit(PointerEvent&) {
  // onHold stays true, so a finger that comes back enlarges the button again.
  if (onHold) object->SetLocalScale(baseScale);
}

void HoldToScaleButton::Release() {
  onHold = false;
  object->SetLocalScale(baseScale);
}
