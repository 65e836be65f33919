// HoldToTriggerButton.h: clicks its button again and again while it is held.
#pragma once
#include "engine/ui/Pointer.h"

class HoldToTriggerButton : public Component, public IPointerDown, public IPointerUp {
  FIELDS(HoldToTriggerButton)
  float RateTime = 0.15f;  // seconds between two clicks

  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override { onHold = false; }
  // A popup that closes under the finger must not go on buying when it opens again.
  void OnDisable() override { onHold = false; }
  void Update() override;

 private:
  bool onHold = false;
  float holdingTime = 0;
};
