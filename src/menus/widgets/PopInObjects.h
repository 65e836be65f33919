// PopInObjects.h: small panels with an explanation, which pop in and go again at the next touch.
#pragma once
#include "engine/animation/Ease.h"
#include "engine/scene/Component.h"

class Button;

class EffectScaleObj : public Component {
  FIELDS(EffectScaleObj)
  Ref<Object> effectObj;
  float animDuration = 0.25f;
  float cooldown = 0.5f;       // real seconds after a show, before the next one and before a touch hides it
  float delayAutoHide = 3;
  eEase inEase = eEase::InBack, outEase = eEase::OutBack;
  double timeBeginShow = 0;

  void ShowEffect();
  void ShowAtOnce();  // it explains something else than before
  void Hide();
  bool IsContentShowing() const { return effectObj && effectObj->ActiveInTree(); }

  void OnEnable() override;
  void Update() override { Hide(); }

 private:
  void Shrink(float delay);
};

// EffectScaleObjButton: the same on a button of its own, which can open it upward or downward.
class EffectScaleObjButton : public Component {
  FIELDS(EffectScaleObjButton)
  static inline Ref<Object> parent;  // buttons below it open upward
  Ref<Button> button;
  Ref<Object> effectObj;
  Ref<Object> posObjFlip;            // where it stands when it opens the other way
  bool hasFlipObject = false;        // its picture is mirrored then, but not what is written on it
  float targetScale = 1;
  float durationShow = 0.4f, durationHide = 0.4f, delayHide = 0.4f;
  eEase inEase = eEase::InBack, outEase = eEase::OutBack;
  bool canClickButton = true;

  void SetCanClickButton(bool canClick) { canClickButton = canClick; }
  void RemoveClickEvent();

  void Awake() override;
  void Update() override;

 private:
  void OnClick();
  float Unfold();  // gives the vertical scale
  void Shrink(float delay);
  Vec2 backupEffectObj;
  bool isDiable = false;            // until it is closed again
  bool isMouseDown = false;         // it is closing
};
