// BGPopup.cpp: when the dim background comes and goes.
#include "framework/menus/BGPopup.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/CanvasManager.h"

FIELDS_OF(BGPopup, imgBg, bg, durationShow, durationHide, easeTypeShow, easeTypeHide)

void BGPopup::Awake() {
  ManualSingletonMono::Awake();
  isShow = false;
  // Noted before Deepen can change it, since Show and OnDisable return to this level.
  usualAlpha = imgBg->color.a;
  SetActive(false);
}

void BGPopup::OnEnable() { PlayAnimShow(); }
void BGPopup::OnDisable() {
  fade.reset();
  darkening.reset();
  bg->alpha = 0;
  imgBg->SetAlpha(usualAlpha);
  isLeaving = false;
  cross.End();
}

// ---- Coming

void BGPopup::Show() {
  if (!I) return;
  const bool isThere = I->object->ActiveSelf();
  if (isThere) I->DarkenTo(I->usualAlpha);  // After Deepen the level may not have come, but another popup.
  // A background that is there to stay keeps its running fade. One that is off, or on its way out
  // after Hide or Leave, is brought back below.
  if (isThere && isShow && !I->isLeaving) return;
  isShow = true;
  I->isLeaving = false;
  I->secondsWithoutPopup = 0;
  I->SetActive(true);
  I->imgBg->catchesTouches = true;
  I->FadeTo(1, I->durationShow, I->easeTypeShow);
}

void BGPopup::ShowAhead() {
  Show();
  if (I) I->isPopupAnnounced = true;
}

void BGPopup::PlayAnimShow() {
  bg->alpha = 0;
  imgBg->catchesTouches = true;
  FadeTo(1, durationShow, easeTypeShow);
}

void BGPopup::Deepen() {
  constexpr float BLACK = 1;
  if (isShow && I) I->DarkenTo(BLACK);
}

// ---- Going

void BGPopup::Hide(bool isForceHide) {
  // Update calls this in each frame once the wait for a popup is over. `isShow` is false after the
  // first call, so the fade isn't started anew each time.
  if (!isShow || (isHoldBG && !isForceHide) || !I) return;
  isShow = false;
  I->imgBg->catchesTouches = false;
  I->FadeTo(0, I->durationHide, I->easeTypeHide);
}

void BGPopup::Leave() {
  constexpr float SECONDS = 0.2f;
  const bool hasOtherPopup = CanvasManager::GetUIStackCount(eUILayer::Popup) > 1;
  if (!isShow || !I || hasOtherPopup) return;
  // `isShow` stays true, so AdvanceFades leaves the object active when this fade ends. Hide
  // switches it off later, when Update finds that no popup has followed.
  I->isLeaving = true;
  I->FadeTo(0, SECONDS, I->easeTypeHide);
}

void BGPopup::Pop() { SetActive(false); }

// The background waits a moment for the next popup before it goes.
bool BGPopup::IsNextPopupMissing() {
  constexpr float USUAL_WAIT_SECONDS = 0.06f, LONG_WAIT_SECONDS = 0.6f, WAIT_FOR_ANNOUNCED_SECONDS = 1;
  if (CanvasManager::IsPopupShown()) {
    secondsWithoutPopup = 0;
    isPopupAnnounced = false;
    return false;
  }
  const bool isGameSaving = Input::Held();  // The next popup may wait until a prize has been saved.
  if (!isGameSaving) secondsWithoutPopup += Clock::RealDeltaTime();
  const float usualWait = isHoldBG ? LONG_WAIT_SECONDS : USUAL_WAIT_SECONDS;
  // An announced popup outweighs `isHoldBG`. At 60 frames a second the usual wait ends in the
  // fourth frame: 3 / 60 = 0.05 is too little, 4 / 60 = 0.067 is more than 0.06.
  return secondsWithoutPopup > (isPopupAnnounced ? WAIT_FOR_ANNOUNCED_SECONDS : usualWait);
}

void BGPopup::Update() {
  if (IsNextPopupMissing()) Hide(true);
  AdvanceFades();
}

// ---- Fading

float BGPopup::Fade::Next() {
  // The frame in which a popup is made may be long. The fade must not jump then.
  constexpr float LONGEST_STEP_SECONDS = 1 / 30.0f;
  passed += std::min(Clock::RealDeltaTime(), LONGEST_STEP_SECONDS);
  // The end gives `to` exactly. A fade of 0 seconds is over at once, so nothing is divided by 0.
  return IsOver() ? to : from + (to - from) * EaseValue(passed / seconds, ease);
}

// Starts from the present alpha: a background that has faded to 0.4 comes back from 0.4, without a
// jump.
void BGPopup::FadeTo(float alpha, float seconds, eEase ease) { fade = Fade{bg->alpha, alpha, seconds, ease}; }

void BGPopup::DarkenTo(float alpha) {
  constexpr float SECONDS = 0.2f;
  darkening = Fade{imgBg->color.a, alpha, SECONDS};
}

void BGPopup::AdvanceFades() {
  if (darkening) {
    imgBg->SetAlpha(darkening->Next());
    if (darkening->IsOver()) darkening.reset();
  }
  if (!fade) return;
  bg->alpha = fade->Next();
  if (!fade->IsOver()) return;
  fade.reset();
  if (!isShow) SetActive(false);
}

// ---- Its place

void BGPopup::SetSiblingIndex(int siblingIndex) {
  if (isShow && I) I->object->SetSiblingIndex(siblingIndex);
}

bool BGPopup::Covers() { return isShow && I && !I->isLeaving && I->object->ActiveSelf(); }

void BGPopup::LateUpdate() {
  constexpr float SECONDS_OF_CROSSING = 0.25f;
  const float darkness = imgBg->color.a * bg->alpha;
  // Begin is called even after Hide, since it compares the popups' places with the frame before; a
  // darkness of 0 keeps it from starting a crossing. When it returns true, the shade at the old
  // place has taken over the darkness, so the background can start from 0.
  if (cross.Begin(*imgBg, isShow ? darkness : 0)) {
    bg->alpha = 0;
    FadeTo(1, SECONDS_OF_CROSSING, eEase::Linear);
  } else if (isShow) {
    cross.Follow(*imgBg, darkness);
  } else {
    cross.FadeWith(*imgBg, darkness);
  }
}
