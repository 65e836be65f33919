/*
 * Clicks the button at most once a frame while it is held; the first click comes after RateTime.
 */
#include "framework/spare/HoldToTriggerButton.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"

FIELDS_OF(HoldToTriggerButton, RateTime)

void HoldToTriggerButton::OnPointerDown(PointerEvent&) {
  holdingTime = 0;
  onHold = Get<Button>()->IsInteractable();
}

void HoldToTriggerButton::Update() {
  if (!onHold || !Get<Button>()->IsInteractable()) return;
  holdingTime += Clock::DeltaTime();
  if (holdingTime < RateTime) return;
  // Keeps the rest: 0.16 seconds leave 0.01 for the next click.
  holdingTime -= RateTime;
  Get<Button>()->Click();
}
