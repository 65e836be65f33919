// BGPopup.cpp: when the dim background comes and goes, and how it moves from one popup to the next without being noticed.
#include "framework/ui/BGPopup.h"

#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/CanvasManager.h"

FIELDS_OF(BGPopup, imgBg, bg, durationShow, durationHide, easeTypeShow, easeTypeHide)

void BGPopup::Awake() {
  ManualSingletonMono::Awake();
  isShow = false;
  usual = imgBg->color.a;
  SetActive(false);
}

void BGPopup::OnEnable() { PlayAnimShow(); }
void BGPopup::OnDisable() {
  bg->alpha = 0;
  Tweens::Kill(imgBg.Get());
  imgBg->SetAlpha(usual);
  isLeaving = false;
  sides.clear();
  if (shade) shade->SetActive(false);
}

// Waits a moment for the next popup, then hides.
void BGPopup::Update() {
  constexpr float USUAL_WAIT_SECONDS = 0.06f, LONG_WAIT_SECONDS = 0.6f;
  const bool isGameSaving = Input::Held();  // The next popup may wait until a prize has been saved.
  if (CanvasManager::IsPopupShown()) secondsWithoutPopup = 0;
  else if (!isGameSaving) secondsWithoutPopup += Clock::RealDeltaTime();
  if (secondsWithoutPopup > (isHoldBG ? LONG_WAIT_SECONDS : USUAL_WAIT_SECONDS)) Hide(true);
  Fade();
}

void BGPopup::FadeTo(float alpha, float seconds, eEase ease) { fade = {bg->alpha, alpha, seconds, ease}; }

void BGPopup::Fade() {
  // The frame in which a popup is made may be long. The fade must not jump then.
  constexpr float LONGEST_STEP_SECONDS = 1 / 30.0f;
  if (fade.passed >= fade.seconds) return;
  fade.passed += std::min(Clock::RealDeltaTime(), LONGEST_STEP_SECONDS);
  bg->alpha = fade.from + (fade.to - fade.from) * EaseValue(Clamp01(fade.passed / fade.seconds), fade.ease);
  if (fade.passed >= fade.seconds && !isShow) SetActive(false);
}

// ---- From one popup to the next

// Notices popups that have changed sides since the last frame: the background has moved over them, or away from above them.
void BGPopup::LateUpdate() {
  std::swap(sides, sidesBefore);
  sides.clear();
  // Indices: of the lowest popup that has come below the background, and of the highest one that has come above it.
  int darkened = -1, lit = -1;
  const std::vector<Object*>& popups = object->Parent()->Children();
  for (int i = 0; i < int(popups.size()); i++) {
    Object* popup = popups[size_t(i)];
    const bool isBackground = popup == object || (shade && popup == shade->object);
    if (isBackground || !popup->ActiveSelf()) continue;
    const bool isBelow = i < object->SiblingIndex();
    sides.push_back({popup, isBelow});
    const auto before = std::ranges::find(sidesBefore, Ref(popup), &Side::popup);
    if (before == sidesBefore.end() || before->isBelow == isBelow) continue;
    if (!isBelow) lit = i;
    else if (darkened < 0) darkened = i;
  }
  const bool hasMoved = darkened >= 0 || lit >= 0;
  const int oldPlace = darkened >= 0 ? darkened : lit + 1;
  if (hasMoved && isShow && bg->alpha > 0) Cross(oldPlace);
  else if (shade && shade->object->ActiveSelf()) ShadeFor(bg->alpha);
}

// The background fades in at its new place, and `shade` out at the old one.
void BGPopup::Cross(int place) {
  constexpr float SECONDS = 0.25f;
  if (!shade) {
    shade = Object::CreateRect("BGShade", object->Parent())->Add<Image>();
    shade->object->SetAnchors({0, 0}, {1, 1});
    shade->object->SetOffsets(object->OffsetMin(), object->OffsetMax());
  }
  darkness = imgBg->color.a * bg->alpha;
  shade->SetActive(true);
  shade->object->SetSiblingIndex(place);
  bg->alpha = 0;
  FadeTo(1, SECONDS, eEase::Linear);
  ShadeFor(0);
}

// Makes `shade` so dark that the screen below both stays as dark as it was. `alpha`: how far the background has come in.
void BGPopup::ShadeFor(float alpha) {
  const float ofBackground = imgBg->color.a * alpha;
  float ofShade = ofBackground < darkness ? 1 - (1 - darkness) / (1 - ofBackground) : 0;
  if (!isShow) ofShade = std::min(shade->color.a, ofBackground);  // Both fade out.
  shade->SetColor(imgBg->color.WithAlpha(ofShade));
  if (ofShade <= 0) shade->SetActive(false);
}

void BGPopup::Deepen() {
  constexpr float BLACK = 1;
  if (isShow && I) I->Dim(BLACK);
}

void BGPopup::Dim(float to) {
  constexpr float SECONDS = 0.2f;
  Tweens::Kill(imgBg.Get());
  Tweens::Fade(imgBg, to, SECONDS).SetEase(eEase::Linear).SetRealTime();
}

void BGPopup::Show() {
  if (!I) return;
  const bool isThere = I->object->ActiveSelf();
  if (isThere) I->Dim(I->usual);  // After Deepen the level may not have come, but another popup.
  if (isThere && isShow && !I->isLeaving) return;
  isShow = true;
  I->isLeaving = false;
  I->secondsWithoutPopup = 0;
  I->SetActive(true);
  I->Turn(true);
}

void BGPopup::ShowAhead() {
  constexpr float WAIT_SECONDS = 1;
  Show();
  if (I) I->secondsWithoutPopup = -WAIT_SECONDS;
}

void BGPopup::Hide(bool isForceHide) {
  if (!isShow || (isHoldBG && !isForceHide) || !I) return;
  isShow = false;
  I->Turn(false);
}

void BGPopup::Leave() {
  constexpr float SECONDS = 0.2f;
  const bool hasOtherPopup = CanvasManager::GetUIStackCount(eUILayer::Popup) > 1;
  if (!isShow || !I || hasOtherPopup) return;
  I->isLeaving = true;
  I->FadeTo(0, SECONDS, I->easeTypeHide);
}

void BGPopup::SetSiblingIndex(int siblingIndex) {
  if (isShow && I) I->object->SetSiblingIndex(siblingIndex);
}

bool BGPopup::Covers() { return isShow && I && !I->isLeaving && I->object->ActiveSelf(); }

void BGPopup::PlayAnimShow() {
  bg->alpha = 0;
  Turn(true);
}

void BGPopup::Pop() { SetActive(false); }

void BGPopup::Turn(bool on) {
  imgBg->catchesTouches = on;
  if (on) FadeTo(1, durationShow, easeTypeShow);
  else FadeTo(0, durationHide, easeTypeHide);
}
