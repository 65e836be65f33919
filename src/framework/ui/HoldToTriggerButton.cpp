/*
 * Counts game time while the button is held and clicks it each time RateTime is full, at most once
 * a frame. The first click comes after one RateTime, not at the press.
 */
#include "framework/ui/HoldToTriggerButton.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"

FIELDS_OF(HoldToTriggerButton, RateTime)

void HoldToTriggerButton::OnPointerDown(PointerEvent&) {
  mHoldingTime = 0;
  mOnHold = Get<Button>()->IsInteractable();
}

void HoldToTriggerButton::Update() {
  if (!mOnHold || !Get<Button>()->IsInteractable()) return;
  mHoldingTime += Clock::DeltaTime();
  if (mHoldingTime < RateTime) return;
  // Keeps the remainder so that the rate doesn't drift: 0.16 - 0.15 leaves 0.01 for the next
  // click.
  mHoldingTime -= RateTime;
  Get<Button>()->Click();
}
