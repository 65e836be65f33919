// UndecidedLoss.cpp: notes a loss while the player decides, and finds the note at the next start of the game.
#include "levelscreens/result/UndecidedLoss.h"

#include "config/BoosterType.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/result/LevelAnalytics.h"
#include "levelscreens/result/LostLevel.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "player/levels/PaidHelp.h"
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

// ---- The player is asked

void UndecidedLoss::Note() {
  if (!I) return;
  const bool isNoted = I->saveData.level != 0 && PaidHelp::I->saveData.coins == 0;
  if (isNoted) return;
  SaveData loss{.level = LevelStatus::Now().LevelIndex, .played = LevelAnalytics::AtEnd()};
  DynamicEventManager::Any([&loss](const BaseDynamicEvent& event) {
    if (event.LostByLeaving() == eLevelLoss::Streak) loss.events.push_back(event.EventType());
    return false;  // so that all events are asked
  });
  I->Keep(loss);
}

void UndecidedLoss::Forget() {
  if (I) I->Keep({});
}

void UndecidedLoss::GoOn(int coins) {
  PaidHelp::I->AddCoins(coins);
  if (!I) return;
  const bool hasPaidCoins = coins > 0;  // After a video the record is no longer needed.
  I->Keep(hasPaidCoins ? I->saveData : SaveData());
}

// The player has shot after paying. PaidHelp saves the game.
void UndecidedLoss::OnWentOn() {
  saveData = {};
  SetDataChanged();
}

// Saves at once, together with what the player has paid or lost, since the game may be closed in the next moment.
void UndecidedLoss::Keep(const SaveData& now) {
  saveData = now;
  SetDataChanged();
  SaveGameManager::I->SaveAsync();
}

// ---- The next start of the game finds the record

void UndecidedLoss::TakeOverOldRecord() {
  if (saveData.bombs == 0 && saveData.coins == 0) return;
  for (int i = 0; i < saveData.bombs; i++) PaidHelp::I->Add(BoosterType::ColorBomb);
  PaidHelp::I->AddCoins(saveData.coins);
  saveData.bombs = saveData.coins = 0;
  SetDataChanged();
}

void UndecidedLoss::OnAllDataLoaded() {
  TakeOverOldRecord();
  const int level = saveData.level;
  if (level == 0) return;
  const LevelTrackingInfo played = saveData.played;
  saveData.level = 0;
  saveData.played = {};
  SetDataChanged();
  LostLevel::BookOfLastRun(level);
  GameTracking::TrackingEnd("lose", played);
}

// Events become available one by one after the start, some of them only with a network. Each is told of the loss then.
void UndecidedLoss::OnAvailableChanged(eDynamicEventType type, bool isAvailable) {
  const bool isPlayerStillAsked = saveData.level != 0;
  if (!isAvailable || isPlayerStillAsked) return;
  const bool hasToBeTold = std::erase(saveData.events, type) > 0;
  if (!hasToBeTold) return;
  SetDataChanged();
  BaseDynamicEvent::Find(type)->OnLossFound();
}

std::string UndecidedLoss::GetData() { return Json::Write(saveData); }
void UndecidedLoss::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void UndecidedLoss::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("UndecidedLoss", this); }
