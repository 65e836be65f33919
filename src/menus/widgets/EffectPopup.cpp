/*
 * The base class sets the order: start value in Awake, Play when switched on, start value again
 * when switched off. Derived classes say which object is moved and by which tween.
 */
#include "menus/widgets/EffectPopup.h"

#include "engine/ui/Canvas.h"

FIELDS_OF(EffectPopup, value)
FIELDS_OF(EffectFadePopup, Optional(target), startValue, end)
FIELDS_OF(EffectScalePopup, Optional(target), startValue, end)
FIELDS_OF(EffectMoveScreen, Optional(target), startValueMin, startValueMax, endMin, endMax)

void EffectPopup::OnEnable() {
  if (Target()) Play();
}
void EffectPopup::OnDisable() {
  if (!Target()) return;
  // Ended first, or the running tween would overwrite the start value.
  Tweens::Kill(Target());
  SetStart();
}

const Tracked* EffectFadePopup::Target() {
  // Looked up at the first call and kept. Play uses `target` directly, and relies on OnEnable
  // having called this before.
  if (!target) target = Get<CanvasGroup>();
  return target;
}
void EffectFadePopup::SetStart() {
  if (Target()) target->alpha = startValue;
}
void EffectFadePopup::Play() { Tweens::Fade(target, end, value.duration).SetSettings(value); }

void EffectScalePopup::SetStart() {
  if (target) target->SetLocalScale(startValue);
}
void EffectScalePopup::Play() { Tweens::Scale(target, end, value.duration).SetSettings(value); }

const Tracked* EffectMoveScreen::Target() {
  if (!target) target = object;
  return target;
}
void EffectMoveScreen::SetStart() {
  if (Target()) target->SetAnchors(startValueMin, startValueMax);
}
void EffectMoveScreen::Play() { Tweens::Anchors(target, endMin, endMax, value.duration).SetSettings(value); }
