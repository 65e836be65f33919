/*
 * Maps a progress of 0 to 1 onto the used part of the ring, and sets it at once or over a
 * one-second tween.
 */
#include "menus/main/MainFeatureProgress.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/HandleAnim.h"

FIELDS_OF(MainFeatureProgress, fillMinValue, fillMaxValue, fill, vfx, anim)

static constexpr const char *DEFAULT = "ProgressFill_Default", *FULL = "ProgressFill_Full", *FULL_END = "ProgressFill_FullEnd";

void MainFeatureProgress::SetFill(float percent) { fill->SetFill(FillOf(percent)); }

void MainFeatureProgress::FillImmediate(float percent) {
  SetFill(percent);
  HandleAnim::PlayAnim(percent < 1 ? DEFAULT : anim->FindClip(FULL_END) ? FULL_END : FULL, anim);
}

void MainFeatureProgress::FillTween(float fromPercent, float toPercent, Action<> callback) {
  // Both the tween and the delayed callback below have this object as their target, so this stops
  // either one left from an earlier call.
  Tweens::Kill(this);
  vfx->SetActive(true);
  Tweens::Value(this, FillOf(fromPercent), FillOf(toPercent), 1, [this](float now) {
    fill->SetFill(now);
    // The angle follows the mapped fill, not the percent: with a used part from 0.1 to 0.9, 0.25
    // gives 0.3, or -108 degrees.
    vfx->SetLocalAngle(-360 * now);
  }).OnComplete(Do(this, [=, this] {
    vfx->SetActive(false);
    if (toPercent < 1) return callback();
    HandleAnim::PlayAnim(FULL, anim);
    Tweens::DelayedCall(1, callback, false).SetTarget(this);
  }));
}

void MainFeatureProgress::OnDisable() {
  Tweens::Kill(this);
  vfx->SetActive(false);
}
