#include "framework/ui/SelfFade.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(SelfFade)

static constexpr float SECONDS = 0.25f;

static void FadeTo(Object* popup, float alpha) {
  auto* group = popup->GetOrAdd<CanvasGroup>();
  Tweens::Kill(group);
  Tweens::Fade(group, alpha, SECONDS).SetEase(eEase::OutSine).SetRealTime();
}

void SelfFade::OnEnable() {
  object->GetOrAdd<CanvasGroup>()->alpha = 0;
  FadeTo(object, 1);
}

void SelfFade::Leave(Action<> onGone) {
  FadeTo(object, 0);
  Tweens::DelayedCall(SECONDS, onGone);
}
