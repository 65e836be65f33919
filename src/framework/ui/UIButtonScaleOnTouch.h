// UIButtonScaleOnTouch.h: grows smoothly while its button is held.
#pragma once
#include "engine/ui/Pointer.h"

class UIButtonScaleOnTouch : public Component, public IPointerDown, public IPointerUp, public IPointerEnter, public IPointerExit {
  FIELDS(UIButtonScaleOnTouch)
  Ref<Object> target;  // what grows; this object when none
  Vec3 scaleValue = {1.1f, 1.1f, 1.1f};  // of its own scale
  float scaleDuration = 0.125f;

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
