// LevelUnlockData.h: what the player has reached in each level: stars, best score, and how often it was played and won.
//
// Levels count from 0 here. The record is one list for each of these facts, with an entry for each
// level. A list may end before the last level: then the missing entries have their default. It isn't
// part of the save file, but a preference of its own.
#pragma once
#include <deque>
#include <functional>

#include "framework/core/Singleton.h"

struct LevelUnlockDataSave {
  FIELDS(LevelUnlockDataSave)
  int version = 0;
  int edition = 0;  // of the levels in which `score` was reached: config/ReplacedLevels.h. 0: from before 1 January 2027
  // The pack of levels in which `score` was reached: see LevelPack.h. Empty: no pack has changed a level yet.
  std::string levelPack;
  std::vector<int> isUnlocked, stars, score, playCount, winCount;
  std::deque<bool> winFirst;
  std::vector<int> isFirstPlay;    // 1 unless told otherwise
  std::vector<int> loseCount;      // Nothing counts losses.
  std::vector<int> isWinFirstTry;  // from before 23 December 2026; winFirst has taken its place
};

// What the record says about one level.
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

  void Load();  // A second call does nothing.
  void Save();  // if anything has changed since the start. Not if the player has asked to delete the whole game
  bool DataChanged() const { return dataChanged; }

  bool GetLevelUnlock(int levelIndex) const;
  int GetStar(int levelIndex) const;
  int GetScore(int levelIndex) const;
  bool GetFirstPlay(int levelIndex) const;  // True until the level was played.
  bool GetWinFirstTry(int levelIndex) const;
  int GetWinCount(int levelIndex) const;
  int GetLoseCount(int levelIndex) const;
  int GetPlayCount(int levelIndex) const;
  bool GetRewarded(int levelIndex) const { return GetWinCount(levelIndex) > 0; }
  int GetAddStar(int levelIndex, int star) const { return star - GetStar(levelIndex); }  // how many more than before
  int GetTotalLevelStarCount() const;
  const std::vector<int>& GetAllUnlockInfo() const { return dataSave.isUnlocked; }
  const std::vector<int>& GetAllStarInfo() const { return dataSave.stars; }
  LevelUnlock GetLevelInfo(int level) const;

  // Only LevelTries calls this: a try has ended.
  void BookPlay(int levelIndex);
  // The level is won, and its try is counted already. Returns true for the first win.
  bool BookWin(int levelIndex);
  // As if it had never been played.
  void ResetLevel(int levelIndex, bool unlocked);

  // Stars and scores only rise. These two return true if they did.
  bool SetStar(int levelIndex, int star);
  bool SetScore(int levelIndex, int score);
  // This pack has put other levels into the places of some. Their scores are forgotten, unless they were reached in this very
  // pack, on the player's other device.
  void TakePack(const std::string& pack, const std::function<bool(int levelIndex)>& isReplaced);
  void SetWinFirstTry(int levelIndex, bool status);
  void SetPlayCount(int levelIndex, int count);
  void SetWinCounty(int levelIndex, int amount) { SetWinCount(levelIndex, amount); }
  void SetLevelUnlock(int levelIndex, bool status);
  void SetFirstPlay(int levelIndex, bool status);  // Only games from before 23 December 2026 read this; see GetFirstPlay.
  void SetWinCount(int levelIndex, int amount);
  void SetLoseCount(int levelIndex, int amount);
  void SetLevelInfo(int level, const LevelUnlock& data);  // may lower stars and score
  void ForceData(LevelUnlockDataSave newData);

  // Brings a record from before 23 December 2026 up to date.
  void CheckSaveVersion();
  // Drops defaults from the ends of the lists.
  void TrimSave();

 private:
  // `list` is one of the lists of the record.
  template <class List>
  typename List::value_type Get(List LevelUnlockDataSave::* list, int levelIndex) const;
  template <class List>
  void Set(List LevelUnlockDataSave::* list, int levelIndex, typename List::value_type value);
  void ForgetOldScores();
  bool loaded = false;
  bool dataChanged = false;
};
