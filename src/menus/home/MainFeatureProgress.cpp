/*
 * Maps progress onto the range from fillMinValue to fillMaxValue and fills the ring with it, at
 * once or by a tween. The tweens have this component as their target, so a new FillTween or
 * OnDisable can end them.
 */
#include "menus/home/MainFeatureProgress.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/HandleAnim.h"

FIELDS_OF(MainFeatureProgress, fillMinValue, fillMaxValue, fill, vfx, anim)

static constexpr const char *DEFAULT = "ProgressFill_Default", *FULL = "ProgressFill_Full", *FULL_END = "ProgressFill_FullEnd";

void MainFeatureProgress::SetFill(float percent) { fill->SetFill(FillOf(percent)); }

void MainFeatureProgress::FillImmediate(float percent) {
  SetFill(percent);
  const char* clipOfFullRing = anim->FindClip(FULL_END) ? FULL_END : FULL;
  HandleAnim::PlayAnim(percent < 1 ? DEFAULT : clipOfFullRing, anim);
}

void MainFeatureProgress::FillTween(float fromPercent, float toPercent, Action<> callback) {
  constexpr float GROWING_SECONDS = 1, LOOK_AT_FULL_RING_SECONDS = 1;
  Tweens::Kill(this);
  vfx->SetActive(true);
  Tweens::Value(this, FillOf(fromPercent), FillOf(toPercent), GROWING_SECONDS, [this](float now) {
    // `now` has been through FillOf already. SetFill would map it again: with a range of 0.1 to
    // 0.9, a full ring's 0.9 would become 0.82.
    fill->SetFill(now);
    vfx->SetLocalAngle(-360 * now);
  }).OnComplete(Do(this, [=, this] {
    vfx->SetActive(false);
    if (toPercent < 1) return callback();
    HandleAnim::PlayAnim(FULL, anim);
    // The target lets Kill(this) reach this wait too.
    Tweens::DelayedCall(LOOK_AT_FULL_RING_SECONDS, callback, false).SetTarget(this);
  }));
}

void MainFeatureProgress::OnDisable() {
  Tweens::Kill(this);
  // The spark may still be on from a tween that was killed halfway.
  vfx->SetActive(false);
}
