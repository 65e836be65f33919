// BoosterUIManager.cpp: darkens the level while a booster is aimed, and covers it with frost while a clock runs.
#include "levelscreens/hud/BoosterUIManager.h"

#include "engine/core/Clock.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "level/boosters/LevelBoosters.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/BoosterNotes.h"
#include "levelscreens/hud/IngameMenu.h"

FIELDS_OF(BoosterUIManager, BoosterClockFx, clockFace, boosterGroupCanvas, boosterActive, notes)
METHODS_OF(BoosterUIManager, CancelBooster, ProcessBooster)

void BoosterUIManager::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &BoosterUIManager::OnLevelLoaded);
  Listen(LevelEvents::OnActiveBooster, &BoosterUIManager::OnActiveBooster);
  Listen(LevelEvents::OnShowBlackLayer, &BoosterUIManager::OnShowBlackLayer);
  Listen(LevelEvents::OnHideBlackLayer, &BoosterUIManager::OnHideBlackLayer);
  Listen(LevelEvents::OnProcessBooster, &BoosterUIManager::OnProcessBooster);
  Listen(LevelEvents::OnCancelBooster, &BoosterUIManager::OnCancelBooster);
  Listen(LevelEvents::OnEndLevel, &BoosterUIManager::OnEndLevel);
  Listen(LevelEvents::OnPreWin, &BoosterUIManager::OnPreWin);
  Listen(LevelEvents::OnScreenChanged, &BoosterUIManager::OnScreenChanged);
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

void BoosterUIManager::OnScreenChanged() {
  if (aimed != BoosterType::None) notes->Place(aimed);
}

static constexpr float SECONDS_OF_DARKENING = 0.25f;

void BoosterUIManager::ShowGroup(BoosterType type) {
  Tweens::Kill(boosterActive.Get());
  boosterActive->SetActive(true);
  aimed = type;
  boosterActive->interactable = true;
  boosterActive->alpha = 0;
  Tweens::Fade(boosterActive, 1, SECONDS_OF_DARKENING);
  notes->Show(type);
  IngameMenu::I->HideLastShots();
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
