// PlayerLevels.h: the highest level that the player has reached, and the current one. It is a part of GameData. What the player
// has reached in each single level stands in LevelUnlockData.h.
//
// Levels count from 0. MaxLevelPlayed is the highest open level: the one that the player has to win next.
#pragma once
#include "engine/core/Event.h"
#include "player/RecordPart.h"

struct LevelRecord {
  int LastLevelPlayed = 0, MaxLevelPlayed = 0;
  int LevelTryCount = 1;
  int StreakWin = 0, StreakLose = 0;
  float Exp = 0;
  int pvpHighScore = 0;
  bool IsFirstPlay = true;
  std::string firstVersionInstall;
  std::vector<int> LevelLoadTutorial;
};

class PlayerLevels : RecordPart {
 public:
  PlayerLevels(LevelRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  // ---- The highest level
  static inline constinit Event<int, int> OnMaxLevelChanged;  // the old and the new one
  void SetMaxLevelPlayed(int level);
  int GetLevelUnlocked() const { return record.MaxLevelPlayed; }
  bool IsLevelUnlocked(int levelIndex) const { return record.MaxLevelPlayed >= levelIndex; }
  bool GetLevelUnlock(int levelIndex) const { return IsLevelUnlocked(levelIndex); }
  bool IsMaxLevelPlayed(int levelIndex) const { return levelIndex == record.MaxLevelPlayed; }
  // Called after a win. True if the player has won the highest level, and a new one opens.
  bool UnlockNextLevel(int currentLevel);
  // Corrects MaxLevelPlayed if it doesn't fit the levels that LevelUnlockData holds.
  void ValidateLevelSave();

  // ---- What is counted
  int LastLevelPlayed() const { return record.LastLevelPlayed; }
  void SetLastLevelPlayed(int level) { record.LastLevelPlayed = level; }  // saved together with the next other change
  // 1 as a new level is unlocked. Each try of a normal level then adds 1: see LevelTries.h.
  int LevelTryCount() const { return record.LevelTryCount; }
  void SetLevelTryCount(int count) { Store(record.LevelTryCount, count); }
  // How full the chest in CompletePopup is, from 0 to 1.
  float Exp() const { return record.Exp; }
  void SetExp(float progress) { Store(record.Exp, progress); }
  void UpdateStreakWinLose(int levelIndex, bool isWin);  // Only the highest level counts.
  int PvpHighScore() const { return record.pvpHighScore; }
  void SetPvpHighScore(int score) { Store(record.pvpHighScore, score); }
  bool IsFirstPlay() const { return record.IsFirstPlay; }
  void SetIsFirstPlay(bool first);
  const std::string& FirstVersionInstall() const { return record.firstVersionInstall; }
  void SetFirstVersionInstall(const std::string& version) { Store(record.firstVersionInstall, version); }
  bool CheckLevelLoadTutorial(int level) const;

  // ---- The current level is the one whose card is open, which is being played, or which was played last. It isn't saved.
  // GetLevelView is the number that players see, which counts from 1.
  void SetCurrentLevel(int index);
  void SetNextLevel();
  int GetCurrentLevel() const;
  int GetLevelView() const { return GetCurrentLevel() + 1; }
  static std::string dynamicLevelInfo();
  static void SetdynamicLevelInfo(const std::string& info);

 private:
  LevelRecord& record;
};
