// UIButtonScaleOnTouch.h: lets a button grow smoothly while the player holds it.
#pragma once
#include "engine/input/Pointer.h"

class UIButtonScaleOnTouch : public Component, public IPointerDown, public IPointerUp, public IPointerEnter, public IPointerExit {
  FIELDS(UIButtonScaleOnTouch)
  Ref<Object> target;                    // the object that grows; if the layout names none, this one
  Vec3 scaleValue = {1.1f, 1.1f, 1.1f};  // how many times larger than usual
  float scaleDuration = 0.125f;          // seconds

  void SetTarget(Object* to);

  void Awake() override;
  void OnDisable() override;
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override;
  void OnPointerEnter(PointerEvent&) override;
  void OnPointerExit(PointerEvent&) override;

 private:
  void ScaleTo(Vec3 scale);
  Vec3 HeldScale() const;
  Vec3 baseScale;
  bool onHold = false;
};
