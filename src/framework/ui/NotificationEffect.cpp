/*
 * Starts an endless tween of the scale whenever the badge is enabled; OnDisable kills it.
 */
#include "framework/ui/NotificationEffect.h"

FIELDS_OF(NotificationEffect, ScaleFrom, ScaleTo, ScaleTime)

void NotificationEffect::OnEnable() {
  // The killed tween may have stopped halfway, so the scale is set back first.
  object->SetLocalScale(ScaleFrom);
  effect = Tweens::Scale(object, ScaleTo, ScaleTime).SetLoops(-1, eLoopType::Yoyo);
}
