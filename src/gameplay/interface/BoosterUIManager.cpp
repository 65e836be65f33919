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

// The closing show has the screen for itself.
void BoosterUIManager::OnPreWin() {
  Tweens::Fade(boosterGroupCanvas, 0, 0.3f);
  BoosterClockFx->SetActive(false);
}

// A loss may go on, and with it a clock that was running.
void BoosterUIManager::OnEndLevel() {
  isAiming = false;
  const RollixController* session = RollixController::I;
  BoosterClockFx->SetActive(session && LevelBoosters::IsClockBoosterActive() && !session->IsWin());
  boosterActive->SetActive(false);
}

void BoosterUIManager::Update() {
  // What is lifted above the dark would also lie above a popup.
  if (isAiming && RollixController::IsCovered()) CancelBooster();
  // The frost melts as the clock's time runs.
  if (!BoosterClockFx->ActiveInTree()) return;
  BoosterClockFx->speed = LevelBoosters::IsClockRunning() ? 1 : 0;
  clockFace->SetPosition(IngameMenu::I->BoosterPosition(BoosterType::Clock));
}

void BoosterUIManager::OnActiveBooster(BoosterType type, bool isBot) {
  if (type == BoosterType::Clock) {
    BoosterClockFx->SetActive(false);
    BoosterClockFx->SetActive(true);
  } else if (!isBot && (type == BoosterType::TNT || type == BoosterType::Hammer)) {
    ShowGroup(type);
  }
}

void BoosterUIManager::ShowGroup(BoosterType type) {
  Tweens::Kill(boosterActive.Get());
  boosterActive->SetActive(true);
  isAiming = true;
  boosterActive->interactable = true;
  boosterActive->alpha = 0;
  Tweens::Fade(boosterActive, 1, 0.25f);
  drill->SetActive(type == BoosterType::TNT);
  hammer->SetActive(type == BoosterType::Hammer);
  boosterButton->SetActive(type == BoosterType::Hammer);
  if (type == BoosterType::Hammer) {
    boosterButton->Init();
    StaysAt::Set(boosterButton->object, IngameMenu::I->BoosterItem(type)->object);
  }
  PlaceNote();
  IngameMenu::I->HideLastShots();
}

void BoosterUIManager::PlaceNote() {
  if (!isAiming) return;
  if (drill->ActiveSelf()) PlaceQuestion();
  else PlaceHammer();
}

static constexpr float BUTTONS = 72;  // the middle of their bar

// What is lifted above the dark would cover it: the road, from here on, and what stands at its ends.
bool BoosterUIManager::IsFree(const Object& note, float from, float room, float gate) const {
  float height = note.Position().y;
  for (const PathController* path : RollixController::I->curveControllers) {
    auto hides = [&](float at, float reach) { return std::abs(path->CalcPositionByDistance(at).y - height) < reach; };
    if (hides(path->totalLength, room + gate) || (from == 0 && hides(0, room + gate))) return false;
    for (float at = path->totalLength * from; at <= path->totalLength; at += room / 4)
      if (hides(at, room)) return false;
  }
  return true;
}

// The chains stand until it is lit or put away; in a match they come on. A drill bores wherever they are.
static bool IsFuseTooEarly() {
  if (Session()->IsPvp() || !FindAll<DrillObject>().empty()) return false;
  return std::ranges::none_of(Session()->GetAllBalls(), [](const BallController* ball) {
    return ball->distance > ball->PathController->totalLength / 2 && ball->fixedBallInfo.style != BallStyle::Stone;
  });
}

// As low as the fuses leave room; else over the buttons, which rest meanwhile.
void BoosterUIManager::PlaceQuestion() {
  constexpr float STEP = 60, HIGHEST = 1500, ROOM = 0.95f;
  bool isTooEarly = IsFuseTooEarly();
  question->SetActive(!isTooEarly);
  tooEarly->SetActive(isTooEarly);
  for (float height = noteHeight; height < HIGHEST; height += STEP) {
    drill->SetAnchoredPosition({0, height});
    if (IsFree(*drill, 0.5f, ROOM, 0.25f)) return;
  }
  drill->SetAnchoredPosition({0, BUTTONS});
}

// Its button also puts it away, where the words leave it free.
void BoosterUIManager::PlaceHammer() {
  constexpr float ROOM = 0.5f, GATE = 0.4f;
  auto isFree = [this](float height, float gate) {
    hammer->SetAnchoredPosition({0, height});
    return IsFree(*hammer, 0, ROOM, gate);
  };
  bool isOverButtons = !isFree(noteHeight, GATE) && isFree(BUTTONS, 0);
  if (!isOverButtons) hammer->SetAnchoredPosition({0, noteHeight});
  boosterButton->SetActive(!isOverButtons);
}

// It still catches the second tap of a hurried finger, which would shoot otherwise.
void BoosterUIManager::HideGroup() {
  isAiming = boosterActive->interactable = false;
  Tweens::Kill(boosterActive.Get());
  Tweens::Fade(boosterActive, 0, 0.25f).SetRealTime().OnComplete(Do(this, [this] { boosterActive->SetActive(false); }));
}

void BoosterUIManager::OnShowBlackLayer(bool isBot) {
  if (!isBot) boosterGroupCanvas->interactable = false;
}
void BoosterUIManager::OnHideBlackLayer(bool isBot) {
  if (isBot) return;
  boosterGroupCanvas->interactable = true;
  HideGroup();
}

void BoosterUIManager::CancelBooster() {
  OnHideBlackLayer(false);
  LevelBoosters::I->CancelBooster();
}
void BoosterUIManager::ProcessBooster() {
  OnHideBlackLayer(false);
  LevelBoosters::I->ProcessBooster();
}
