// HoldToScaleButton.h: makes a button larger while the player holds it.
#pragma once
#include "engine/input/Pointer.h"

// Sets the scale from pointer events; a press ends in Release, whether the pointer goes up or the
// component is disabled.
class HoldToScaleButton : public Component, public IPointerDown, public IPointerUp, public IPointerEnter, public IPointerExit {
  FIELDS(HoldToScaleButton)
  Vec3 ScaleValue = {1.2f, 1.2f, 1.2f};

  // Release returns to this scale, so later changes by other code are overwritten.
  void Awake() override { baseScale = object->LocalScale(); }
  void OnDisable() override { Release(); }
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { Release(); }
  void OnPointerEnter(PointerEvent&) override;
  void OnPointerExit(PointerEvent&) override;

 private:
  void Release();
  Vec3 baseScale;
  bool onHold = false;
};
