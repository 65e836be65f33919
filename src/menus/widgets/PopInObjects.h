// PopInObjects.h: small panels with an explanation. They grow out of a point when they are asked for, and shrink again at
// the next touch.
#pragma once
#include "engine/scene/Component.h"
#include "engine/tweens/Ease.h"

class Button;

// EffectScaleObj: a panel that others show.
class EffectScaleObj : public Component {
  FIELDS(EffectScaleObj)
  Ref<Object> effectObj;
  float animDuration = 0.25f;  // seconds
  float cooldown = 0.5f;       // For so many seconds after a show it neither shows again nor hides.
  float delayAutoHide = 3;     // After so many seconds it hides without a touch.
  eEase inEase = eEase::InBack, outEase = eEase::OutBack;
  double timeBeginShow = 0;  // when it was last shown or hidden, by Clock::RealTime

  void ShowEffect();
  // Without the cooldown, for a panel that now explains something else than before.
  void ShowAtOnce();
  // Hides the panel if the player touches the screen in this frame.
  void Hide();
  bool IsContentShowing() const { return effectObj && effectObj->ActiveInTree(); }

  void OnEnable() override;
  void Update() override { Hide(); }

 private:
  void Shrink(float delay);
};

// EffectScaleObjButton: a panel with a button of its own, which opens it. It can open upward or downward.
class EffectScaleObjButton : public Component {
  FIELDS(EffectScaleObjButton)
  static inline Ref<Object> parent;  // The panels of buttons that stand below this object open upward.
  Ref<Button> button;
  Ref<Object> effectObj;
  Ref<Object> posObjFlip;      // where the panel stands when it opens upward
  bool hasFlipObject = false;  // The panel's picture is mirrored then, but not what is written on it.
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
  // Puts the panel in its place, and returns its vertical scale: below 0 if it opens upward.
  float Unfold();
  void Shrink(float delay);
  Vec2 restPlace;            // where the panel stands in the layout
  enum class eState { Closed, Open, Closing };
  eState state = eState::Closed;  // The button only reacts while the panel is closed.
};
