/*
 * Carries a lost level past the end of the game in one saved record. Note fills it, Forget and
 * OnWentOn empty it, and GoOn keeps it only if coins were paid. If it is still filled once all
 * data is loaded, OnAllDataLoaded books the loss. The list of events outlives that, and
 * OnAvailableChanged works it off.
 */
#include "gameplay/interface/UndecidedLoss.h"

#include "config/BoosterType.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/interface/LevelAnalytics.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/DynamicEventManager.h"
#include "player/GameData.h"
#include "player/PaidHelp.h"
#include "services/analytics/GameTracking.h"
#include "startup/GameManager.h"

FIELDS_OF(UndecidedLoss::SaveData, level, events, played, bombs, coins)
FIELDS_OF(UndecidedLoss, saveData)

void UndecidedLoss::Awake() {
  ManualSingletonMono::Awake();
  GameManager::OnRegisterSaveData.Add(this, &UndecidedLoss::RegisterSaveData);
  BaseDynamicEvent::OnAvailableChanged.Add(this, &UndecidedLoss::OnAvailableChanged);
  PaidHelp::OnWentOn.Add(this, &UndecidedLoss::OnWentOn);
}

// ---- The offer

void UndecidedLoss::Note() {
  // A filled record is replaced only while PaidHelp holds coins; otherwise a second call leaves it
  // as it is.
  if (!I || (I->saveData.level != 0 && PaidHelp::I->saveData.coins == 0)) return;
  SaveData open{.level = LevelStatus::Now().LevelIndex, .played = LevelAnalytics::AtEnd()};
  DynamicEventManager::Any([&open](const BaseDynamicEvent& event) {
    if (event.LostByLeaving() == eLevelLoss::Streak) open.events.push_back(event.EventType());
    return false;
  });
  I->Keep(open);
}

void UndecidedLoss::Forget() {
  if (I) I->Keep({});
}

void UndecidedLoss::GoOn(int coins) {
  // The coins go to PaidHelp first, because Keep starts the save that has to hold both.
  PaidHelp::I->AddCoins(coins);
  if (I) I->Keep(coins > 0 ? I->saveData : SaveData());
}

// Saved with the coins that have helped.
void UndecidedLoss::OnWentOn() {
  saveData = {};
  SetDataChanged();
}

// At once, and together with what has paid for a revival, or what the loss has cost: the game may end in the next moment.
void UndecidedLoss::Keep(const SaveData& now) {
  saveData = now;
  SetDataChanged();
  SaveGameManager::I->SaveAsync();
}

// ---- A start that finds it

void UndecidedLoss::TakeOverOldRecord() {
  if (saveData.bombs == 0 && saveData.coins == 0) return;
  for (; saveData.bombs > 0; saveData.bombs--) PaidHelp::I->Add(BoosterType::ColorBomb);
  PaidHelp::I->AddCoins(std::exchange(saveData.coins, 0));
  SetDataChanged();
}

void UndecidedLoss::OnAllDataLoaded() {
  TakeOverOldRecord();
  // The level is cleared but the events stay: OnAvailableChanged does nothing until the level is
  // 0.
  int level = std::exchange(saveData.level, 0);
  if (level == 0) return;
  SetDataChanged();
  // The record counts levels from 1, the streak from 0: a saved 5 is booked as 4.
  GameData::I->UpdateStreakWinLose(level - 1, false);
  DifficultyController::I->UpdateStreakOnLose();
  GameTracking::TrackingEnd("lose", std::exchange(saveData.played, {}));
}

// Events come one by one, some of them only with a network.
void UndecidedLoss::OnAvailableChanged(eDynamicEventType type, bool isAvailable) {
  // Erase comes last, so an event leaves the list only when it can be told, and is told once.
  if (!isAvailable || saveData.level != 0 || std::erase(saveData.events, type) == 0) return;
  SetDataChanged();
  BaseDynamicEvent::Find(type)->OnLossFound();
}

std::string UndecidedLoss::GetData() { return Json::Write(saveData); }
void UndecidedLoss::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void UndecidedLoss::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("UndecidedLoss", this); }
