// GameData.Chests.cpp: the level chest and the star chest, which stand on the home
// screen and fill while the player wins levels.
#include "player/GameData.h"

#include <algorithm>

#include "config/ChestConfig.h"
#include "config/GameConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "startup/GameManager.h"

void GameData::RepairChests() {
  // An end of 0 means that the player has never had this chest.
  if (Data.LevelChest.End == 0) SetNextLevelChestProgress();
  if (Data.StarChest.End == 0) SetNextStarChestProgress(true);
}

int GameData::LevelChestStep() { return std::max(GameConfig::I->chestRewardConfig->LevelChestStep, 1); }
int GameData::StarChestStep() { return std::max(GameConfig::I->chestRewardConfig->StarChestStep, 1); }

bool GameData::IsLevelChestAvailable() const {
  const GameManager& game = *GameManager::I;
  if (game.startAndEndLevelChestByServer) {
    const RemoteGates& gates = RemoteGates::Now();
    return Data.MaxLevelPlayed >= gates.Unlock_Level_LevelChest - 1 && Data.MaxLevelPlayed < gates.End_LevelChest;
  }
  int end = game.resetLevelChestWhenGetRewardLevelChest ? Data.levelChestEndAccumulation : LevelChest().End;
  return Data.MaxLevelPlayed >= GameRemoteConfig::I->UnlockLevelChest - 1 && GameRemoteConfig::I->EndLevelChest >= end;
}

bool GameData::IsStarChestAvailable() const {
  if (GameManager::I->startAndEndStarChestByServer) {
    const RemoteGates& gates = RemoteGates::Now();
    return Data.MaxLevelPlayed >= gates.Unlock_Level_StarChest - 1 && Data.MaxLevelPlayed < gates.End_StarChest;
  }
  return Data.MaxLevelPlayed >= GameRemoteConfig::I->UnlockStarChest - 1 && Data.MaxLevelPlayed < 100 &&
         Data.StarChestEndAccumulation < GameRemoteConfig::I->EndStarChest;
}

void GameData::StartLevelChest(int current, int start, int end) {
  Data.LevelChest = {current, start, end};
  SetDataChanged();
  OnChestChanged(true);
}

void GameData::StartStarChest(int current) {
  Data.StarChest = {current, 0, StarChestStep()};
  SetDataChanged();
  OnChestChanged(false);
}

void GameData::AddLevelChestProgress() {
  if (!IsLevelChestAvailable()) return;
  Data.LevelChest.Current++;
  SetDataChanged();
  OnChestChanged(true);
}

void GameData::AddStarChestProgress(int value) {
  if (!IsStarChestAvailable()) return CheckResetStarChestProgess();
  const bool isJustUnlocked = Data.MaxLevelPlayed + 1 == GameRemoteConfig::I->UnlockStarChest;
  if (isJustUnlocked) return;  // The stars of the level that has unlocked the chest don't count.
  Data.StarChest.Current = Saturated(int64_t(Data.StarChest.Current) + value);
  SetDataChanged();
  OnChestChanged(false);
}

void GameData::CheckResetStarChestProgess() {
  if (Data.MaxLevelPlayed >= GameRemoteConfig::I->UnlockStarChest - 1) return;
  Data.StarChest = {0, 0, StarChestStep()};
  Store(Data.StarChestEndAccumulation, 0);
}

void GameData::SetNextLevelChestProgress() {
  const int step = LevelChestStep();
  // Chests end every `step` levels. The next one ends at the first such level above the highest one.
  int64_t end = Data.LevelChest.End;
  if (end <= Data.MaxLevelPlayed) end += ((Data.MaxLevelPlayed - end) / step + 1) * step;
  Data.levelChestEndAccumulation = int(end);
  // A player who wins more levels than fit into a chest, before opening it at home, has them counted for the next chest.
  const bool isFirstChest = Data.LevelChest.End <= 0;
  const int surplus = isFirstChest ? 0 : std::max(Data.LevelChest.Current - Data.LevelChest.End, 0);
  if (GameManager::I->resetLevelChestWhenGetRewardLevelChest) StartLevelChest(surplus, 0, step);
  else StartLevelChest(Data.MaxLevelPlayed, int(end) - step, int(end));
  if (!IsLevelChestAvailable()) OnChestReachEndContidion();
}

void GameData::SetNextStarChestProgress(bool isFirstInit) {
  if (!isFirstInit) Data.StarChestEndAccumulation++;
  StartStarChest(0);
  if (!IsStarChestAvailable()) OnChestReachEndContidion();
}

void GameData::OverrideLevelChestProgress(int currentValue) {
  int step = LevelChestStep();
  int end = currentValue < 0 ? 0 : Saturated((int64_t(currentValue) / step + 1) * step);
  Data.levelChestEndAccumulation = end;
  if (!GameManager::I->resetLevelChestWhenGetRewardLevelChest) return StartLevelChest(currentValue, end - step, end);
  StartLevelChest(currentValue >= 0 && currentValue < step ? currentValue : 0, 0, step);
}

void GameData::OverrideStarChestProgress(int currentValue) { StartStarChest(currentValue); }
