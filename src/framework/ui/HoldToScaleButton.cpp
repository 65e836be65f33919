/*
 * Scales a button while it is held. Only a press on an interactable button sets mOnHold; until
 * Release clears it, sliding off restores mBaseScale and sliding back on applies ScaleValue again.
 */
#include "framework/ui/HoldToScaleButton.h"

#include "engine/ui/Button.h"

FIELDS_OF(HoldToScaleButton, ScaleValue)

void HoldToScaleButton::OnPointerDown(PointerEvent&) {
  mOnHold = Get<Button>()->IsInteractable();
  if (mOnHold) object->SetLocalScale(ScaleValue);
}

void HoldToScaleButton::OnPointerEnter(PointerEvent&) {
  if (mOnHold) object->SetLocalScale(ScaleValue);
}

void HoldToScaleButton::OnPointerExit(PointerEvent&) {
  if (mOnHold) object->SetLocalScale(mBaseScale);
}

void HoldToScaleButton::Release() {
  mOnHold = false;
  object->SetLocalScale(mBaseScale);
}
