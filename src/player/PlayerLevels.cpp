// PlayerLevels.cpp: opens levels, and counts wins and losses.
#include "player/PlayerLevels.h"

#include <algorithm>

#include "config/GameConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/files/Preferences.h"
#include "framework/sound/SoundController.h"
#include "player/levels/LevelUnlockData.h"
#include "startup/GameManager.h"

// The tries start again only if the level differs, but OnMaxLevelChanged is raised even when old
// and new are equal.
void PlayerLevels::SetMaxLevelPlayed(int level) {
  int old = record.MaxLevelPlayed;
  if (level != old) record.LevelTryCount = 1;
  Store(record.MaxLevelPlayed, level);
  OnMaxLevelChanged(old, level);
}

bool PlayerLevels::UnlockNextLevel(int currentLevel) {
  const int old = record.MaxLevelPlayed;
  // With a MaxLevel of 100, the last index is 99, and winning it sets MaxLevelPlayed to 100. The
  // maximum keeps a higher saved value from being lowered.
  const bool isLastLevelOfGame = currentLevel >= GameConfig::MaxLevel - 1;
  if (isLastLevelOfGame) {
    SetMaxLevelPlayed(std::max(old, currentLevel + 1));  // It counts as won, but there is no next one to open.
    return false;
  }
  // Winning an older level again opens nothing.
  if (currentLevel != old) return false;
  SetMaxLevelPlayed(currentLevel + 1);
  if (SoundController::I) SoundController::I->CheckChangeBGM(old, record.MaxLevelPlayed);
  return true;
}

// A result ends the opposite streak: a win after three losses makes StreakWin 1 and StreakLose 0.
void PlayerLevels::UpdateStreakWinLose(int levelIndex, bool isWin) {
  if (levelIndex != record.MaxLevelPlayed) return;
  record.StreakWin = isWin ? record.StreakWin + 1 : 0;
  record.StreakLose = isWin ? 0 : record.StreakLose + 1;
  MarkForSave();
}

void PlayerLevels::SetIsFirstPlay(bool first) {
  Store(record.IsFirstPlay, first);
  if (!first) record.firstVersionInstall = DeviceInfo::AppVersion();
}

bool PlayerLevels::CheckLevelLoadTutorial(int level) const { return std::ranges::count(record.LevelLoadTutorial, level) > 0; }

void PlayerLevels::SetCurrentLevel(int index) { GameManager::CurrentLevel = std::max(index, 0); }
void PlayerLevels::SetNextLevel() { GameManager::CurrentLevel++; }
int PlayerLevels::GetCurrentLevel() const { return GameManager::CurrentLevel; }
std::string PlayerLevels::dynamicLevelInfo() { return Preferences::GetText("dynamicLevelInfo", "None"); }
void PlayerLevels::SetdynamicLevelInfo(const std::string& info) { Preferences::SetText("dynamicLevelInfo", info); }

void PlayerLevels::ValidateLevelSave() {
  LevelUnlockData* levels = LevelUnlockData::I;
  const std::vector<int>& unlocked = levels->GetAllUnlockInfo();
  const auto lastUnlocked = std::find(unlocked.rbegin(), unlocked.rend(), 1);
  // The list should have one entry for each level from 0 to MaxLevelPlayed. If the length fits,
  // the entries aren't looked at; if no entry is 1, MaxLevelPlayed stays as it is.
  const bool hasOtherLength = int(unlocked.size()) != record.MaxLevelPlayed + 1;
  if (hasOtherLength && lastUnlocked != unlocked.rend()) {
    // The search ran backwards, so the distance to rend is the index plus 1. For 1, 1, 1, 0, 0 it
    // is 3, which gives level 2.
    const int indexOfLastUnlocked = int(unlocked.rend() - lastUnlocked) - 1;
    SetMaxLevelPlayed(indexOfLastUnlocked);
    levels->TrimSave();
  }
  levels->CheckSaveVersion();
}
