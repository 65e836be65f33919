/*
 * Moves and recolours the scenery of menus: clips that alternate with rests, a glow that reacts to
 * scrolling, drifting clouds, layers that shift with a scroll, and a day or night look. The
 * components don't call each other; they are driven by routines, frame updates, direct calls, or
 * events of SimpleScrollSnap and SoundController.
 */
#include "menus/widgets/MenuScenery.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/SimpleScrollSnap.h"

FIELDS_OF(LoopAnimationIntermittent, Optional(anim), animationShowName, animationIdleName, delayRunIdle, delayContinueRunShow)
FIELDS_OF(MainGlowFadeController, fadeDuration, fadeEase)
FIELDS_OF(CloudMove, cloudRectTransform, startPosition, endPosition, moveLoop, autoMove, minSpeed, maxSpeed)
FIELDS_OF(EffectParallaxScrolling, speed, isHorizontal)
FIELDS_OF(NightModeHandler, hasShowNightMode, dayObjects, nightObjects, coloredImages, spriteImages, dayColor, nightColor,
          daySprite, nightSprite)

// ---- LoopAnimationIntermittent

void LoopAnimationIntermittent::OnEnable() {
  if (anim) StartRoutine(CRLoop(true));
}

void LoopAnimationIntermittent::WaitRunAnimationIdle() {
  if (!anim || hasWaitRunAnimationIdle) return;
  StopAllRoutines();
  StartRoutine(CRLoop(false));
}

// Without the show clip the first round still waits for its length, as the clip is expected to be
// playing already; later rounds play it. Example: a clip of 2 s, a delay of 0.5 s and a rest of 1
// s make a round of 3.5 s.
Routine LoopAnimationIntermittent::CRLoop(bool withShow) {
  bool playsShow = withShow;
  while (true) {
    hasWaitRunAnimationIdle = false;
    anim->SetEnabled(true);
    if (playsShow) anim->Play(animationShowName, true);
    playsShow = true;
    co_await Seconds(anim->LengthOf(animationShowName));
    hasWaitRunAnimationIdle = true;
    co_await Seconds(delayRunIdle);
    anim->Play(animationIdleName, true);
    co_await Seconds(delayContinueRunShow);
  }
}

// ---- MainGlowFadeController

void MainGlowFadeController::Awake() {
  picture = Get<Image>();
  defaultColor = picture->color;
}
void MainGlowFadeController::OnEnable() {
  Listen(SimpleScrollSnap::OnScrollBeginDrag, &MainGlowFadeController::FadeIn);
  Listen(SimpleScrollSnap::OnAutoScrollFinished, &MainGlowFadeController::FadeOut);
  picture->SetColor(defaultColor);
}
// The running tween is killed first, or two would set the alpha at the same time. The new one
// starts from the present alpha, so a fade can turn round midway.
void MainGlowFadeController::Fade(float alpha) {
  tween.Kill();
  tween = Tweens::Field<&Graphic::Alpha, &Graphic::SetAlpha>(picture, alpha, fadeDuration).SetEase(fadeEase);
}
// Without the kill, a running fade would overwrite the alpha in the next frames.
void MainGlowFadeController::ForceHide() {
  tween.Kill();
  picture->SetAlpha(0);
}
void MainGlowFadeController::ForceShow() {
  tween.Kill();
  picture->SetColor(defaultColor);
}

// ---- CloudMove

void CloudMove::Awake() { defaultPosition = cloudRectTransform->AnchoredPosition(); }

void CloudMove::OnEnable() {
  // The first time the cloud begins where the layout has it, later anywhere on its way.
  if (!isFirstShow)
    cloudRectTransform->SetAnchoredPosition({Random::Engine().Range(startPosition.x, endPosition.x), defaultPosition.y});
  isFirstShow = false;
  if (autoMove) CloudeMove();
}

// The speed is drawn once per call, so a looping cloud keeps it over its rounds.
void CloudMove::CloudeMove() {
  currentSpeed = Random::Engine().Range(minSpeed, maxSpeed);
  inMove = true;
}

void CloudMove::Update() {
  if (!inMove) return;
  const Vec2 place = cloudRectTransform->AnchoredPosition() + Vec2(currentSpeed * Clock::DeltaTime(), 0);
  // Only the right end is checked, so startPosition must lie to its left and speeds be positive.
  // Example: with the end at 500, a step from 498 to 501 arrives. A looping cloud jumps to
  // startPosition, another one stays at 501 and stops.
  const bool hasArrived = place.x >= endPosition.x;
  cloudRectTransform->SetAnchoredPosition(hasArrived && moveLoop ? startPosition : place);
  if (hasArrived) inMove = moveLoop;
}

// ---- EffectParallaxScrolling

void EffectParallaxScrolling::UpdatePos(Vec2 moved) {
  Vec2 place = object->AnchoredPosition();
  if (isHorizontal) place.x = moved.x * speed + backupPos.x;
  else place.y = moved.y * speed + backupPos.y;
  object->SetAnchoredPosition(place);
}

// ---- NightModeHandler

void NightModeHandler::CheatNightMode(bool on) {
  SoundController::SetIsNightMode(on);
  Log::Info(std::string("IsNightMode:") + (on ? "True" : "False"));
}
void NightModeHandler::OnEnable() {
  Listen(SoundController::OnNightModeChanged, &NightModeHandler::Apply);
  // The event tells of changes only, so the present mode is applied here.
  Apply(SoundController::IsNightMode());
}

// Where hasShowNightMode is off, the day look stays even in night mode.
void NightModeHandler::Apply(bool isNightMode) {
  const bool night = isNightMode && hasShowNightMode;
  for (const Ref<Object>& each : dayObjects) each->SetActive(!night);
  for (const Ref<Object>& each : nightObjects) each->SetActive(night);
  for (const Ref<Image>& image : coloredImages) image->SetColor(night ? nightColor : dayColor);
  for (const Ref<Image>& image : spriteImages) image->SetSprite(night ? nightSprite : daySprite);
}
