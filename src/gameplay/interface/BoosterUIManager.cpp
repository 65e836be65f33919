// BoosterUIManager.cpp: darkens the level while a booster is aimed, and finds a place for its note.
#include "gameplay/interface/BoosterUIManager.h"

#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/DrillObject.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/IngameMenu_BoosterButtonObj.h"
#include "gameplay/interface/PathRoom.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(BoosterUIManager, BoosterClockFx, clockFace, boosterGroupCanvas, boosterActive, drill, hammer, question, tooEarly,
          boosterButton)
METHODS_OF(BoosterUIManager, CancelBooster, ProcessBooster)

void BoosterUIManager::Awake() { noteHeight = drill->AnchoredPosition().y; }

void BoosterUIManager::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &BoosterUIManager::OnLevelLoaded);
  Listen(LevelEvents::OnActiveBooster, &BoosterUIManager::OnActiveBooster);
  Listen(LevelEvents::OnShowBlackLayer, &BoosterUIManager::OnShowBlackLayer);
  Listen(LevelEvents::OnHideBlackLayer, &BoosterUIManager::OnHideBlackLayer);
  Listen(LevelEvents::OnProcessBooster, &BoosterUIManager::OnProcessBooster);
  Listen(LevelEvents::OnCancelBooster, &BoosterUIManager::OnCancelBooster);
  Listen(LevelEvents::OnEndLevel, &BoosterUIManager::OnEndLevel);
  Listen(LevelEvents::OnPreWin, &BoosterUIManager::OnPreWin);
  Listen(LevelEvents::OnScreenChanged, &BoosterUIManager::PlaceNote);
  OnEndLevel();
}

void BoosterUIManager::OnLevelLoaded() {
  OnEndLevel();
  boosterGroupCanvas->interactable = true;
  Tweens::Kill(boosterGroupCanvas.Get());
  boosterGroupCanvas->alpha = 1;
}

// The level is won, and its closing show begins.
void BoosterUIManager::OnPreWin() {
  constexpr float SECONDS = 0.3f;
  Tweens::Fade(boosterGroupCanvas, 0, SECONDS);
  BoosterClockFx->SetActive(false);
}

void BoosterUIManager::OnEndLevel() {
  aimed = BoosterType::None;
  // After a loss the player may buy a chance to go on. Then a clock that was running goes on, too.
  const RollixController* session = RollixController::I;
  const bool isClockLeft = session && LevelBoosters::IsClockBoosterActive() && !session->IsWin();
  BoosterClockFx->SetActive(isClockLeft);
  boosterActive->SetActive(false);
}

void BoosterUIManager::Update() {
  // The dark layer and what is drawn above it would lie over a popup, too.
  const bool isAiming = aimed != BoosterType::None;
  if (isAiming && RollixController::IsCovered()) CancelBooster();
  if (!BoosterClockFx->ActiveInTree()) return;
  BoosterClockFx->speed = LevelBoosters::IsClockRunning() ? 1 : 0;
  clockFace->SetPosition(IngameMenu::I->BoosterPosition(BoosterType::Clock));
}

void BoosterUIManager::OnActiveBooster(BoosterType type, bool isBot) {
  if (type == BoosterType::Clock) {
    BoosterClockFx->SetActive(false);  // so that it begins anew
    BoosterClockFx->SetActive(true);
  } else if (!isBot && (type == BoosterType::TNT || type == BoosterType::Hammer)) {
    ShowGroup(type);
  }
}

static constexpr float SECONDS_OF_DARKENING = 0.25f;

void BoosterUIManager::ShowGroup(BoosterType type) {
  Tweens::Kill(boosterActive.Get());
  boosterActive->SetActive(true);
  aimed = type;
  boosterActive->interactable = true;
  boosterActive->alpha = 0;
  Tweens::Fade(boosterActive, 1, SECONDS_OF_DARKENING);
  const bool isHammer = type == BoosterType::Hammer;
  drill->SetActive(!isHammer);
  hammer->SetActive(isHammer);
  boosterButton->SetActive(isHammer);
  if (isHammer) {
    boosterButton->Init();
    StaysAt::Set(boosterButton->object, IngameMenu::I->BoosterItem(type)->object);
  }
  PlaceNote();
  IngameMenu::I->HideLastShots();
}

// ---- The notes

void BoosterUIManager::PlaceNote() {
  if (aimed == BoosterType::TNT) PlaceQuestion();
  if (aimed == BoosterType::Hammer) PlaceHammer();
}

static constexpr float HEIGHT_OF_BUTTONS = 72;  // the middle of the booster bar, which can't be used meanwhile

// The paths are drawn above the dark layer, and would cover a note. A note is as wide as the screen, so only its height
// counts.
static bool IsFree(const Object& note, const PathRoom& room) {
  constexpr float FAR = 100;
  return room.IsFree({-FAR, note.Position().y, 2 * FAR, 0});
}

// Dynamite destroys the balls on the second half of a path. True if none is there, and none will come: the chains stand
// until the player lights the dynamite or puts it away. In a match they roll on, and a drill works wherever the balls are.
static bool WouldFuseHitNothing() {
  if (Session()->IsPvp() || !FindAll<DrillObject>().empty()) return false;
  return std::ranges::none_of(Session()->GetAllBalls(), [](const BallController* ball) {
    const bool isOnSecondHalf = ball->distance > ball->PathController->totalLength / 2;
    return isOnSecondHalf && ball->fixedBallInfo.style != BallStyle::Stone;
  });
}

// As low as possible above the buttons. If the fuses leave no room there, over the buttons.
void BoosterUIManager::PlaceQuestion() {
  constexpr float STEP = 60, HIGHEST = 1500;
  const PathRoom besideFuses({.aroundBalls = 0.95f, .aroundHole = 1.2f, .firstPart = 0.5f, .step = 0.2375f});
  const bool isTooEarly = WouldFuseHitNothing();
  question->SetActive(!isTooEarly);
  tooEarly->SetActive(isTooEarly);
  for (float height = noteHeight; height < HIGHEST; height += STEP) {
    drill->SetAnchoredPosition({0, height});
    if (IsFree(*drill, besideFuses)) return;
  }
  drill->SetAnchoredPosition({0, HEIGHT_OF_BUTTONS});
}

// A tap on the hammer's button puts the hammer away. Where the note has to lie over the buttons, that button is hidden.
void BoosterUIManager::PlaceHammer() {
  const PathRoom besideGates({.aroundBalls = 0.5f, .aroundGate = 0.9f, .aroundHole = 0.9f, .step = 0.125f});
  const PathRoom besideBalls({.aroundBalls = 0.5f, .aroundGate = 0.5f, .aroundHole = 0.5f, .step = 0.125f});
  auto isFreeAt = [this](float height, const PathRoom& room) {
    hammer->SetAnchoredPosition({0, height});
    return IsFree(*hammer, room);
  };
  const bool isUsualPlaceFree = isFreeAt(noteHeight, besideGates);
  const bool isOverButtons = !isUsualPlaceFree && isFreeAt(HEIGHT_OF_BUTTONS, besideBalls);
  if (!isOverButtons) hammer->SetAnchoredPosition({0, noteHeight});
  boosterButton->SetActive(!isOverButtons);
}

// ---- The end of aiming

// While the layer fades, it still takes touches: a hurried player may tap twice, and the second tap must not shoot.
void BoosterUIManager::StopAiming() {
  aimed = BoosterType::None;
  boosterGroupCanvas->interactable = true;
  boosterActive->interactable = false;
  Tweens::Kill(boosterActive.Get());
  Tweens::Fade(boosterActive, 0, SECONDS_OF_DARKENING).SetRealTime().OnComplete(Do(this, [this] {
    boosterActive->SetActive(false);
  }));
}

void BoosterUIManager::OnShowBlackLayer(bool isBot) {
  if (!isBot) boosterGroupCanvas->interactable = false;
}

void BoosterUIManager::OnHideBlackLayer(bool isBot) {
  if (!isBot) StopAiming();
}

void BoosterUIManager::CancelBooster() {
  StopAiming();
  LevelBoosters::I->CancelBooster();
}

void BoosterUIManager::ProcessBooster() {
  StopAiming();
  LevelBoosters::I->ProcessBooster();
}
