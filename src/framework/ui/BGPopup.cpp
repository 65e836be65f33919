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

// Some popups are closed by others than BaseMenu.
void BGPopup::Update() {
  constexpr float PATIENCE = 0.06f, HELD = 0.6f;  // seconds: what takes longer to follow begins anew
  if (CanvasManager::IsPopupShown()) alone = 0;
  else if (!Input::Held()) alone += Clock::RealDeltaTime();  // else the next one waits for the disk
  if (alone > (isHoldBG ? HELD : PATIENCE)) Hide(true);
  Fade();
}

void BGPopup::FadeTo(float alpha, float seconds, eEase ease) { fade = {bg->alpha, alpha, seconds, ease}; }

// By itself: who leaves a level ends all tweens. The frame in which a popup is made may be a long one; it is not to jump over that.
void BGPopup::Fade() {
  constexpr float LONGEST = 1 / 30.0f;
  if (fade.passed >= fade.seconds) return;
  fade.passed += std::min(Clock::RealDeltaTime(), LONGEST);
  bg->alpha = fade.from + (fade.to - fade.from) * EaseValue(Clamp01(fade.passed / fade.seconds), fade.ease);
  if (fade.passed >= fade.seconds && !isShow) SetActive(false);
}

// ---- From one popup to the next

void BGPopup::LateUpdate() {
  std::swap(sides, sidesBefore);
  sides.clear();
  int darkened = -1, lit = -1;  // places of those that have changed sides
  const std::vector<Object*>& popups = object->Parent()->Children();
  for (int i = 0; i < int(popups.size()); i++) {
    Object* popup = popups[size_t(i)];
    if (popup == object || !popup->ActiveSelf() || (shade && popup == shade->object)) continue;
    bool isBelow = i < object->SiblingIndex();
    sides.push_back({popup, isBelow});
    auto before = std::ranges::find(sidesBefore, Ref(popup), &Side::popup);
    if (before == sidesBefore.end() || before->isBelow == isBelow) continue;
    if (!isBelow) lit = i;
    else if (darkened < 0) darkened = i;
  }
  if (isShow && bg->alpha > 0 && std::max(darkened, lit) >= 0) Cross(darkened >= 0 ? darkened : lit + 1);
  else if (shade && shade->object->ActiveSelf()) ShadeFor(bg->alpha);
}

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

// What lies below both stays as dark as it was.
void BGPopup::ShadeFor(float alpha) {
  float own = imgBg->color.a * alpha, rest = own < darkness ? 1 - (1 - darkness) / (1 - own) : 0;
  if (!isShow) rest = std::min(shade->color.a, own);
  shade->SetColor(imgBg->color.WithAlpha(rest));
  if (rest <= 0) shade->SetActive(false);
}

void BGPopup::Deepen() {
  if (isShow && I) I->Dim(1);
}

void BGPopup::Dim(float to) {
  constexpr float SECONDS = 0.2f;
  Tweens::Kill(imgBg.Get());
  Tweens::Fade(imgBg, to, SECONDS).SetEase(eEase::Linear).SetRealTime();
}

void BGPopup::Show() {
  if (I && I->object->ActiveSelf()) I->Dim(I->usual);  // something else has come before that level
  if (!I || (isShow && !I->isLeaving && I->object->ActiveSelf())) return;
  isShow = true;
  I->isLeaving = false;
  I->alone = 0;
  I->SetActive(true);
  I->Turn(true);
}

void BGPopup::ShowAhead() {
  Show();
  if (I) I->alone = -1;
}

void BGPopup::Hide(bool isForceHide) {
  if (!isShow || (isHoldBG && !isForceHide) || !I) return;
  isShow = false;
  I->Turn(false);
}

void BGPopup::Leave() {
  constexpr float SECONDS = 0.2f;
  if (!isShow || !I || CanvasManager::GetUIStackCount(eUILayer::Popup) > 1) return;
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
