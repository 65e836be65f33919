#include "framework/ui/BGPopup.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(BGPopup, imgBg, bg, durationShow, durationHide, easeTypeShow, easeTypeHide)

void BGPopup::Awake() {
  ManualSingletonMono::Awake();
  isShow = false;
  SetActive(false);
}

void BGPopup::OnEnable() { PlayAnimShow(); }
void BGPopup::OnDisable() {
  bg->alpha = 0;
  leaving = false;
}

void BGPopup::Show() {
  // The last popup takes it along, also while it is held.
  if (!I || (isShow && !I->leaving && I->object->ActiveSelf())) return;
  isShow = true;
  I->leaving = false;
  I->SetActive(true);
  I->Fade(true);
}

void BGPopup::Hide(bool isForceHide) {
  if (!isShow || (isHoldBG && !isForceHide) || !I) return;
  isShow = false;
  I->Fade(false);
}

void BGPopup::Leave(float seconds) {
  if (!isShow || isHoldBG || !I) return;
  I->leaving = true;
  Tweens::Kill(I->bg.Get());
  Tweens::Fade(I->bg, 0, seconds).SetEase(I->easeTypeHide).SetRealTime();
}

void BGPopup::SetSiblingIndex(int siblingIndex) {
  if (isShow && I) I->object->SetSiblingIndex(siblingIndex);
}

bool BGPopup::Covers() { return isShow && I && !I->leaving && I->object->ActiveSelf(); }

void BGPopup::PlayAnimShow() {
  bg->alpha = 0;
  Fade(true);
}

void BGPopup::Pop() { SetActive(false); }

Task<> BGPopup::Fade(bool show) {
  imgBg->catchesTouches = show;
  Tweens::Kill(bg.Get());
  // The frame in which a popup is made may be a long one; the fade is not to jump over it.
  co_await NextFrame();
  Tweens::Kill(bg.Get());
  Tweens::Fade(bg, show ? 1 : 0, show ? durationShow : durationHide).SetEase(show ? easeTypeShow : easeTypeHide).SetRealTime();
}
