// LevelUnlockData.h: what the player has reached in every level. Kept as a preference of its own, beside the save file.
//
// Levels count from 0. The lists may differ in length; what is missing at their ends reads as its default.
#pragma once
#include <deque>

#include "framework/core/Singleton.h"

struct LevelUnlockDataSave {
  FIELDS(LevelUnlockDataSave)
  int version = 0;
  int edition = 0;  // of the levels that `score` is about: see ReplacedLevels.h. 0: written by an older game
  std::vector<int> isUnlocked, stars, score, playCount, winCount;
  std::deque<bool> winFirst;
  std::vector<int> isFirstPlay;    // 1 unless told otherwise
  std::vector<int> loseCount;
  std::vector<int> isWinFirstTry;  // of older versions; winFirst has taken its place
};

// One level's part of it.
struct LevelUnlock {
  FIELDS(LevelUnlock)
  bool IsUnlocked = false;
  int Stars = 0, Score = 0;
  bool IsFirstPlay = true, IsWinFirstTry = false;
  int winCount = 0, loseCount = 0;
};

class LevelUnlockData : public SingletonMono<LevelUnlockData> {
  FIELDS(LevelUnlockData)
  static constexpr int CURRENT_VERSION = 1;
  LevelUnlockDataSave dataSave;

  void Load();  // only once
  void Save();  // when something has changed since the start, and the player has not asked to delete everything
  bool DataChanged() const { return dataChanged; }

  bool GetLevelUnlock(int levelIndex) const;
  int GetStar(int levelIndex) const;
  int GetScore(int levelIndex) const;
  bool GetFirstPlay(int levelIndex) const;
  bool GetWinFirstTry(int levelIndex) const;
  int GetWinCount(int levelIndex) const;
  int GetLoseCount(int levelIndex) const;
  int GetPlayCount(int levelIndex) const;
  bool GetRewarded(int levelIndex) const { return GetWinCount(levelIndex) > 0; }
  int GetAddStar(int levelIndex, int star) const { return star - GetStar(levelIndex); }
  int GetTotalLevelStarCount() const;
  const std::vector<int>& GetAllUnlockInfo() const { return dataSave.isUnlocked; }
  const std::vector<int>& GetAllStarInfo() const { return dataSave.stars; }
  LevelUnlock GetLevelInfo(int level) const;

  // Each play and win is counted once, when it begins and ends.
  int BookPlay(int levelIndex);   // plays before this one
  bool BookWin(int levelIndex);   // true: the first win
  // As if it had never been played.
  void ResetLevel(int levelIndex, bool unlocked);

  // Stars and scores only rise; true when they did.
  bool SetStar(int levelIndex, int star);
  bool SetScore(int levelIndex, int score);
  void SetWinFirstTry(int levelIndex, bool status);
  void SetPlayCount(int levelIndex, int count);
  void SetWinCounty(int levelIndex, int amount) { SetWinCount(levelIndex, amount); }
  void SetLevelUnlock(int levelIndex, bool status, bool save = false);
  void SetFirstPlay(int levelIndex, bool status, bool save = false);
  void SetWinCount(int levelIndex, int amount, bool save = false);
  void SetLoseCount(int levelIndex, int amount, bool save = false);
  void SetLevelInfo(int level, const LevelUnlock& data, bool save = false);  // lowers, too
  void ForceData(LevelUnlockDataSave newData);

  // Brings a record of an older version up to date.
  void CheckSaveVersion();
  // Drops defaults from the ends of the lists.
  void TrimSave();

 private:
  template <class List, class T>
  void Set(List& list, int levelIndex, T value, T missing);
  void ForgetOldScores();
  bool loaded = false;
  bool dataChanged = false;
};
