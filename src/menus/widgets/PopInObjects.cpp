/*
 * Scales panels up from nothing, lets them rest, and scales them down again after a delay or at a
 * touch. Each growing tween starts the shrinking one when it completes, so an interruption first
 * kills the running tween. EffectScaleObj decides by the time since timeBeginShow whether it may
 * react, EffectScaleObjButton by its state.
 */
#include "menus/widgets/PopInObjects.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(EffectScaleObj, effectObj, animDuration, cooldown, delayAutoHide, inEase, outEase)
FIELDS_OF(EffectScaleObjButton, button, effectObj, Optional(posObjFlip), hasFlipObject, targetScale, durationShow, durationHide,
          delayHide, inEase, outEase, canClickButton)

// ---- EffectScaleObj

void EffectScaleObj::OnEnable() { effectObj->SetActive(false); }

void EffectScaleObj::ShowEffect() {
  if (Clock::RealTime() - timeBeginShow > cooldown) ShowAtOnce();
}

void EffectScaleObj::ShowAtOnce() {
  timeBeginShow = Clock::RealTime();
  effectObj->SetActive(true);
  // Also drops a shrink that is still waiting from an earlier show and would hide the panel too
  // soon.
  Tweens::Kill(effectObj);
  effectObj->SetLocalScale(0.0f);
  Tweens::Scale(effectObj, 1, animDuration).SetEase(outEase).OnComplete(Do(this, [this] { Shrink(delayAutoHide); }));
}

void EffectScaleObj::Shrink(float delay) {
  Tweens::Scale(effectObj, 0, animDuration).SetEase(inEase).SetDelay(delay).OnComplete(Do(this, [this] {
    effectObj->SetActive(false);
  }));
}

void EffectScaleObj::Hide() {
  // Without this check, the touch that opens the panel could close it in the same frame.
  const bool isCoolingDown = Clock::RealTime() - timeBeginShow <= cooldown;
  if (!effectObj->ActiveSelf() || !Input::PointerDown() || isCoolingDown) return;
  // The cooldown starts again here: with 0.5 seconds, a ShowEffect 0.3 seconds after this touch
  // does nothing.
  timeBeginShow = Clock::RealTime();
  Tweens::Kill(effectObj);
  Shrink(0);
}

// ---- EffectScaleObjButton

void EffectScaleObjButton::Awake() {
  button->onClick.Add(this, &EffectScaleObjButton::OnClick);
  effectObj->SetLocalScale(0.0f);
  restPlace = effectObj->AnchoredPosition();
}

void EffectScaleObjButton::RemoveClickEvent() { button->onClick.Remove(this, &EffectScaleObjButton::OnClick); }

float EffectScaleObjButton::Unfold() {
  if (!parent) return std::abs(targetScale);
  const bool opensUpward = parent->Position().y > object->Position().y;
  const float verticalScale = opensUpward ? -std::abs(targetScale) : std::abs(targetScale);
  if (hasFlipObject)
    for (Object* child : effectObj->Children()) {
      const bool isRewards = child->name == "GroupReward1" || child->name == "GroupReward2";
      // The panel itself gets the same vertical scale, so the two cancel out: with targetScale 1
      // and opening upward, -1 times -1 gives 1, and the rewards stand upright.
      if (isRewards && child->ActiveSelf()) child->SetLocalScale({targetScale, verticalScale, targetScale});
    }
  if (posObjFlip) {
    const float y = opensUpward ? posObjFlip->AnchoredPosition().y : restPlace.y;
    effectObj->SetAnchoredPosition({effectObj->AnchoredPosition().x, y});
  }
  return verticalScale;
}

void EffectScaleObjButton::OnClick() {
  // A tap on the button of an open panel closes it through Update. If its click arrives during the
  // shrinking, it finds Closing here and doesn't open the panel again.
  if (!canClickButton || state != eState::Closed) return;
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  state = eState::Open;
  Tweens::Kill(effectObj);
  effectObj->SetLocalScale(0.0f);
  float vertical = Unfold();
  Vec3 full = {targetScale, hasFlipObject ? vertical : targetScale, targetScale};
  Tweens::Scale(effectObj, full, durationShow).SetEase(outEase).OnComplete(Do(this, [this] { Shrink(delayHide); }));
}

void EffectScaleObjButton::Shrink(float delay) {
  Tweens::Scale(effectObj, 0, durationHide).SetEase(inEase).SetDelay(delay).OnStart(Do(this, [this] {
    state = eState::Closing;
  })).OnComplete(Do(this, [this] { state = eState::Closed; }));
}

void EffectScaleObjButton::Update() {
  if (state != eState::Open || !Input::PointerDown()) return;
  // Set at once, so that another touch can't restart the shrinking.
  state = eState::Closing;
  Tweens::Kill(effectObj);
  Shrink(0);
}
