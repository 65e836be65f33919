// EffectPopup.h: how parts of a popup come in. Each time such a part is switched on, it moves from a start value to an end
// value by the tween `value`, which the layout describes. Switched off, it is back at the start.
#pragma once
#include "engine/tweens/Tween.h"
#include "framework/ui/BaseUIComp.h"

class CanvasGroup;

// EffectPopup: base of the others.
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

// EffectFadePopup: fades.
class EffectFadePopup : public EffectPopup {
  FIELDS(EffectFadePopup)
  Ref<CanvasGroup> target;  // If the layout names none, this object's own group is taken.
  float startValue = 0, end = 1;

 protected:
  const Tracked* Target() override;
  void SetStart() override;
  void Play() override;
};

// EffectScalePopup: grows or shrinks.
class EffectScalePopup : public EffectPopup {
  FIELDS(EffectScalePopup)
  Ref<Object> target;
  Vec3 startValue, end = {1, 1, 1};

 protected:
  const Tracked* Target() override { return target; }
  void SetStart() override;
  void Play() override;
};

// EffectMoveScreen: moves the anchors, for example to let the object come in from outside the screen.
class EffectMoveScreen : public EffectPopup {
  FIELDS(EffectMoveScreen)
  Ref<Object> target;  // If the layout names none, this object itself is taken.
  Vec2 startValueMin, startValueMax, endMin, endMax;

 protected:
  const Tracked* Target() override;
  void SetStart() override;
  void Play() override;
};
