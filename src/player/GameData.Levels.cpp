// GameData.Levels.cpp: the highest level that the player has reached, and the current one.
#include "player/GameData.h"

#include <algorithm>

#include "config/GameConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "framework/sound/SoundController.h"
#include "player/LevelUnlockData.h"
#include "startup/GameManager.h"

// Moves the highest level on as levels are won, keeps the streaks that belong to it, and brings it
// into line with the unlock list. Levels count from 0, so MaxLevelPlayed is the index of the level
// still to be won. UnlockNextLevel and ValidateLevelSave change it through SetMaxLevelPlayed,
// which restarts the count of tries at 1 if the level differs, and raises OnMaxLevelChanged in
// either case.
void GameData::SetMaxLevelPlayed(int level) {
  int old = Data.MaxLevelPlayed;
  if (level != old) Data.LevelTryCount = 1;
  Store(Data.MaxLevelPlayed, level);
  OnMaxLevelChanged(old, level);
}

bool GameData::UnlockNextLevel(int currentLevel) {
  const int old = Data.MaxLevelPlayed;
  const bool isLastLevelOfGame = currentLevel >= GameConfig::MaxLevel - 1;
  if (isLastLevelOfGame) {
    // Winning the last level again must not lower the record. With a MaxLevel of 100, winning
    // level 99 stores 100.
    SetMaxLevelPlayed(std::max(old, currentLevel + 1));  // It counts as won, but there is no next one to open.
    return false;
  }
  if (currentLevel != old) return false;
  SetMaxLevelPlayed(currentLevel + 1);
  if (SoundController::I) SoundController::I->CheckChangeBGM(old, Data.MaxLevelPlayed);
  return true;
}

void GameData::UpdateStreakWinLose(int levelIndex, bool isWin) {
  // Replays of earlier levels leave both streaks alone. Report a win before UnlockNextLevel, or
  // the index no longer matches.
  if (levelIndex != Data.MaxLevelPlayed) return;
  Data.StreakWin = isWin ? Data.StreakWin + 1 : 0;
  Data.StreakLose = isWin ? 0 : Data.StreakLose + 1;
  SetDataChanged();
}

void GameData::SetIsFirstPlay(bool first) {
  Store(Data.IsFirstPlay, first);
  if (!first) Data.firstVersionInstall = DeviceInfo::AppVersion();
}

bool GameData::CheckLevelLoadTutorial(int level) const { return std::ranges::count(Data.LevelLoadTutorial, level) > 0; }

void GameData::SetCurrentLevel(int index) { GameManager::CurrentLevel = std::max(index, 0); }
void GameData::SetNextLevel() { GameManager::CurrentLevel++; }
int GameData::GetCurrentLevel() const { return GameManager::CurrentLevel; }
std::string GameData::dynamicLevelInfo() { return Preferences::GetText("dynamicLevelInfo", "None"); }
void GameData::SetdynamicLevelInfo(const std::string& info) { Preferences::SetText("dynamicLevelInfo", info); }

void GameData::ValidateLevelSave() {
  LevelUnlockData* levels = LevelUnlockData::I;
  const std::vector<int>& unlocked = levels->GetAllUnlockInfo();
  const auto lastUnlocked = std::find(unlocked.rbegin(), unlocked.rend(), 1);
  const bool hasOtherLength = int(unlocked.size()) != Data.MaxLevelPlayed + 1;
  if (hasOtherLength && lastUnlocked != unlocked.rend()) {
    // Turns the reverse position into an index: for 1, 1, 1, 0 the distance is 3, so the result is
    // 2.
    const int indexOfLastUnlocked = int(unlocked.rend() - lastUnlocked) - 1;
    SetMaxLevelPlayed(indexOfLastUnlocked);
    levels->TrimSave();
  }
  levels->CheckSaveVersion();
}
