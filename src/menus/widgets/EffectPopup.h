// EffectPopup.h: how parts of a popup come in: from a start value, by a tween that the layout describes. Switched off, they
// are back at the start.
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIComp.h"

class CanvasGroup;

class EffectPopup : public BaseUIComp {
  FIELDS(EffectPopup)
  TweenSettings value;

  void Awake() override { SetStart(); }
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual const Tracked* Target() = 0;
  virtual void SetStart() = 0;
  virtual void Play() = 0;
};

class EffectFadePopup : public EffectPopup {
  FIELDS(EffectFadePopup)
  Ref<CanvasGroup> target;  // its own when none
  float startValue = 0, end = 1;

 protected:
  const Tracked* Target() override;
  void SetStart() override;
  void Play() override;
};

class EffectScalePopup : public EffectPopup {
  FIELDS(EffectScalePopup)
  Ref<Object> target;
  Vec3 startValue, end = {1, 1, 1};

 protected:
  const Tracked* Target() override { return target; }
  void SetStart() override;
  void Play() override;
};

// Moves anchors: from outside of the screen, for example.
class EffectMoveScreen : public EffectPopup {
  FIELDS(EffectMoveScreen)
  Ref<Object> target;  // its own when none
  Vec2 startValueMin, startValueMax, endMin, endMax;

 protected:
  const Tracked* Target() override;
  void SetStart() override;
  void Play() override;
};
