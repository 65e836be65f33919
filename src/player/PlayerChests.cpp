// PlayerChests.cpp: fills the two chests, and decides where the next one begins and ends.
#include "player/PlayerChests.h"

#include <algorithm>

#include "config/GameConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "config/rewards/ChestConfig.h"
#include "player/Saturated.h"
#include "startup/GameManager.h"

void PlayerChests::StartMissingChests() {
  // An end of 0 means that the player has never had this chest.
  if (record.LevelChest.End == 0) SetNextLevelChestProgress();
  if (record.StarChest.End == 0) SetNextStarChestProgress(true);
}

int PlayerChests::LevelChestStep() { return std::max(GameConfig::I->chestRewardConfig->LevelChestStep, 1); }
int PlayerChests::StarChestStep() { return std::max(GameConfig::I->chestRewardConfig->StarChestStep, 1); }

bool PlayerChests::IsLevelChestAvailable() const {
  const GameManager& game = *GameManager::I;
  if (game.startAndEndLevelChestByServer) {
    const RemoteGates& gates = RemoteGates::Now();
    return levels.MaxLevelPlayed >= gates.Unlock_Level_LevelChest - 1 && levels.MaxLevelPlayed < gates.End_LevelChest;
  }
  int end = game.resetLevelChestWhenGetRewardLevelChest ? record.levelChestEndAccumulation : LevelChest().End;
  return levels.MaxLevelPlayed >= GameRemoteConfig::I->UnlockLevelChest - 1 && GameRemoteConfig::I->EndLevelChest >= end;
}

bool PlayerChests::IsStarChestAvailable() const {
  if (GameManager::I->startAndEndStarChestByServer) {
    const RemoteGates& gates = RemoteGates::Now();
    return levels.MaxLevelPlayed >= gates.Unlock_Level_StarChest - 1 && levels.MaxLevelPlayed < gates.End_StarChest;
  }
  return levels.MaxLevelPlayed >= GameRemoteConfig::I->UnlockStarChest - 1 && levels.MaxLevelPlayed < 100 &&
         record.StarChestEndAccumulation < GameRemoteConfig::I->EndStarChest;
}

void PlayerChests::StartLevelChest(int current, int start, int end) {
  record.LevelChest = {current, start, end};
  MarkForSave();
  OnChestChanged(true);
}

void PlayerChests::StartStarChest(int current) {
  record.StarChest = {current, 0, StarChestStep()};
  MarkForSave();
  OnChestChanged(false);
}

void PlayerChests::AddLevelChestProgress() {
  if (!IsLevelChestAvailable()) return;
  record.LevelChest.Current++;
  MarkForSave();
  OnChestChanged(true);
}

void PlayerChests::AddStarChestProgress(int value) {
  if (!IsStarChestAvailable()) return CheckResetStarChestProgess();
  const bool isJustUnlocked = levels.MaxLevelPlayed + 1 == GameRemoteConfig::I->UnlockStarChest;
  // UnlockStarChest is usually 0, so this never holds: the stars of the level that has unlocked the chest do count.
  if (isJustUnlocked) return;
  record.StarChest.Current = Saturated(int64_t(record.StarChest.Current) + value);
  MarkForSave();
  OnChestChanged(false);
}

void PlayerChests::CheckResetStarChestProgess() {
  if (levels.MaxLevelPlayed >= GameRemoteConfig::I->UnlockStarChest - 1) return;
  record.StarChest = {0, 0, StarChestStep()};
  Store(record.StarChestEndAccumulation, 0);
}

// A player who wins more than fits into a chest, before opening it at home, has the rest counted for the next chest.
static int SurplusOf(const ChestDataSave& chest) {
  const bool isFirstChest = chest.End <= 0;
  return isFirstChest ? 0 : std::max(chest.Current - chest.End, 0);
}

void PlayerChests::SetNextLevelChestProgress() {
  const int step = LevelChestStep();
  // Chests end every `step` levels. The next one ends at the first such level above the highest one.
  int64_t end = record.LevelChest.End;
  if (end <= levels.MaxLevelPlayed) end += ((levels.MaxLevelPlayed - end) / step + 1) * step;
  record.levelChestEndAccumulation = int(end);
  if (GameManager::I->resetLevelChestWhenGetRewardLevelChest) StartLevelChest(SurplusOf(record.LevelChest), 0, step);
  else StartLevelChest(levels.MaxLevelPlayed, int(end) - step, int(end));
  if (!IsLevelChestAvailable()) OnChestReachEndContidion();
}

void PlayerChests::SetNextStarChestProgress(bool isFirstInit) {
  if (!isFirstInit) record.StarChestEndAccumulation++;
  StartStarChest(SurplusOf(record.StarChest));
  if (!IsStarChestAvailable()) OnChestReachEndContidion();
}

void PlayerChests::OverrideLevelChestProgress(int currentValue) {
  int step = LevelChestStep();
  int end = currentValue < 0 ? 0 : Saturated((int64_t(currentValue) / step + 1) * step);
  record.levelChestEndAccumulation = end;
  if (!GameManager::I->resetLevelChestWhenGetRewardLevelChest) return StartLevelChest(currentValue, end - step, end);
  StartLevelChest(currentValue >= 0 && currentValue < step ? currentValue : 0, 0, step);
}

void PlayerChests::OverrideStarChestProgress(int currentValue) { StartStarChest(currentValue); }
