#include "gameplay/interface/BoosterUIManager.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/IngameMenu_BoosterButtonObj.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(BoosterUIManager, BoosterClockFx, boosterGroupCanvas, boosterActive, drill, hammer, boosterButton)
METHODS_OF(BoosterUIManager, CancelBooster, ProcessBooster)

void BoosterUIManager::OnEnable() {
  RollixController::OnLevelLoaded.Add(this, &BoosterUIManager::OnLevelLoaded);
  RollixController::OnActiveBooster.Add(this, &BoosterUIManager::OnActiveBooster);
  RollixController::OnShowBlackLayer.Add(this, &BoosterUIManager::OnShowBlackLayer);
  RollixController::OnHideBlackLayer.Add(this, &BoosterUIManager::OnHideBlackLayer);
  RollixController::OnEndLevel.Add(this, &BoosterUIManager::OnLose);
  OnLose();
}

void BoosterUIManager::OnDisable() {
  RollixController::OnLevelLoaded.Remove(this, &BoosterUIManager::OnLevelLoaded);
  RollixController::OnActiveBooster.Remove(this, &BoosterUIManager::OnActiveBooster);
  RollixController::OnShowBlackLayer.Remove(this, &BoosterUIManager::OnShowBlackLayer);
  RollixController::OnHideBlackLayer.Remove(this, &BoosterUIManager::OnHideBlackLayer);
  RollixController::OnEndLevel.Remove(this, &BoosterUIManager::OnLose);
}

void BoosterUIManager::OnLevelLoaded() {
  OnLose();
  boosterGroupCanvas->blocksTouches = boosterGroupCanvas->interactable = true;
}

void BoosterUIManager::OnLose() {
  BoosterClockFx->SetActive(false);
  boosterActive->SetActive(false);
}

void BoosterUIManager::Update() {
  // What is lifted above the dark would also lie above a popup.
  if (boosterActive->interactable && boosterActive->ActiveInTree() && RollixController::IsCovered()) CancelBooster();
  // The frost melts as the clock's time runs.
  if (BoosterClockFx->ActiveInTree()) BoosterClockFx->speed = RollixController::I->IsClockRunning() ? 1 : 0;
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
  boosterActive->interactable = true;
  boosterActive->alpha = 0;
  Tweens::Fade(boosterActive, 1, 0.2f);
  drill->SetActive(type == BoosterType::TNT);
  hammer->SetActive(type == BoosterType::Hammer);
  boosterButton->SetActive(type == BoosterType::Hammer);
  if (type != BoosterType::Hammer) return;
  boosterButton->Init();
  boosterButton->object->SetPosition(IngameMenu::I->BoosterPosition(BoosterType::Hammer));
}

// It still catches the second tap of a hurried finger, which would shoot otherwise.
void BoosterUIManager::HideGroup() {
  boosterActive->interactable = false;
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
  RollixController::I->CancelBooster();
}
void BoosterUIManager::ProcessBooster() {
  OnHideBlackLayer(false);
  RollixController::I->ProcessBooster();
}
