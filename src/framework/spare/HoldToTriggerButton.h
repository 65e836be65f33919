// HoldToTriggerButton.h: clicks its button again and again while the player holds it.
#pragma once
#include "engine/input/Pointer.h"

class HoldToTriggerButton : public Component, public IPointerDown, public IPointerUp {
  FIELDS(HoldToTriggerButton)
  float RateTime = 0.15f;  // seconds between two clicks

  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override { onHold = false; }
  // Otherwise a popup that closes under the finger would go on clicking when it opens again.
  void OnDisable() override { onHold = false; }
  void Update() override;

 private:
  bool onHold = false;
  float holdingTime = 0;
};
