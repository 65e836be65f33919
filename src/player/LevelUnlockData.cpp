// LevelUnlockData.cpp: reads, changes and repairs the lists that say what the player has reached in each level.
#include "player/LevelUnlockData.h"

#include <numeric>

#include "config/ReplacedLevels.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "startup/GameManager.h"

// Keeps the progress of the levels as parallel lists, one per kind of value, with the level as
// index. Load fills them from the preferences and has to come before any change, or what it reads
// may replace that change. Getters read through Entry and the setters write through Set, which
// notes in dataChanged that there is something to save. Changes stay in memory until Save is
// called, directly or by the save parameter of a setter. Scores also depend on the edition of the
// levels, so both ways in, Load and ForceData, end with ForgetOldScores.
FIELDS_OF(LevelUnlockDataSave, version, isUnlocked, stars, score, playCount, winCount, winFirst, isFirstPlay, loseCount,
          isWinFirstTry, edition)
FIELDS_OF(LevelUnlock, IsUnlocked, Stars, Score, IsFirstPlay, IsWinFirstTry, winCount, loseCount)
FIELDS_OF(LevelUnlockData, dataSave)

static const std::string LEVELS_KEY = "LevelUnlockDataSave";  // in the preferences

void LevelUnlockData::Load() {
  if (loaded) return;
  // Set before reading, so that a second call can't put the saved state over newer changes, even
  // if the first one failed.
  loaded = true;
  std::string text = Preferences::GetText(LEVELS_KEY);
  try {
    const bool isAnythingSaved = Json::Read(text, dataSave);
    // Makes the first Save write a record even if no level has changed by then.
    if (!isAnythingSaved) dataChanged = true;
  } catch (const JsonError& error) {
    Log::Error(std::string("the progress of the levels is damaged: it starts anew, the old one is kept: ") + error.what());
    // The next Save writes over LEVELS_KEY, so the unreadable text first gets a key of its own.
    Preferences::SetText(LEVELS_KEY + ".damaged", text);
    dataChanged = true;
  }
  ForgetOldScores();
}

// Clears scores that were reached in levels replaced since; stars and counts stay. Storing the
// newest edition afterwards keeps this from happening again at the next start, when it would hit
// scores reached in the new levels.
void LevelUnlockData::ForgetOldScores() {
  const int newest = ReplacedLevels::I->Newest();
  if (dataSave.edition >= newest) return;
  ReplacedLevels::I->ForgetScores(dataSave.score, dataSave.edition);
  dataSave.edition = newest;
  dataChanged = true;
}

void LevelUnlockData::Save() {
  // While everything is being deleted, a write would bring the progress back.
  if (dataChanged && !GameManager::IsDeleteAllSave) Preferences::SetText(LEVELS_KEY, Json::Write(dataSave));
}

// ---- One list each

// The entry of a level, or `missing` if the list ends before it.
template <class List>
static auto Entry(const List& list, int levelIndex, typename List::value_type missing = {}) {
  // The sign is checked first, since a negative index would turn into a huge size_t.
  return levelIndex >= 0 && size_t(levelIndex) < list.size() ? list[size_t(levelIndex)] : missing;
}

// Grows a list only for a value that differs from its default: with stars 3, 2, setting level 4 to
// 1 gives 3, 2, 0, 0, 1, while setting it to 0 changes nothing. `missing` must be the default that
// the list is read and trimmed with, or the levels in the gap would change their meaning.
template <class List, class T>
void LevelUnlockData::Set(List& list, int levelIndex, T value, T missing) {
  if (levelIndex < 0 || Entry(list, levelIndex, missing) == value) return;
  if (size_t(levelIndex) >= list.size()) list.resize(size_t(levelIndex) + 1, missing);
  list[size_t(levelIndex)] = value;
  dataChanged = true;
}

bool LevelUnlockData::GetLevelUnlock(int levelIndex) const { return Entry(dataSave.isUnlocked, levelIndex) != 0; }
int LevelUnlockData::GetStar(int levelIndex) const { return Entry(dataSave.stars, levelIndex); }
int LevelUnlockData::GetScore(int levelIndex) const { return Entry(dataSave.score, levelIndex); }
// Goes by the play count, so the first BookPlay ends it.
bool LevelUnlockData::GetFirstPlay(int levelIndex) const { return GetPlayCount(levelIndex) < 1; }
bool LevelUnlockData::GetWinFirstTry(int levelIndex) const { return Entry(dataSave.winFirst, levelIndex); }
int LevelUnlockData::GetWinCount(int levelIndex) const { return Entry(dataSave.winCount, levelIndex); }
int LevelUnlockData::GetLoseCount(int levelIndex) const { return Entry(dataSave.loseCount, levelIndex); }
int LevelUnlockData::GetPlayCount(int levelIndex) const { return Entry(dataSave.playCount, levelIndex); }
int LevelUnlockData::GetTotalLevelStarCount() const { return std::accumulate(dataSave.stars.begin(), dataSave.stars.end(), 0); }

bool LevelUnlockData::SetStar(int levelIndex, int star) {
  // An equal value counts as no rise. To lower one, go through ResetLevel.
  if (GetStar(levelIndex) >= star) return false;
  Set(dataSave.stars, levelIndex, star, 0);
  return true;
}
bool LevelUnlockData::SetScore(int levelIndex, int score) {
  if (GetScore(levelIndex) >= score) return false;
  Set(dataSave.score, levelIndex, score, 0);
  return true;
}
void LevelUnlockData::SetWinFirstTry(int levelIndex, bool status) { Set(dataSave.winFirst, levelIndex, status, false); }
void LevelUnlockData::SetPlayCount(int levelIndex, int count) { Set(dataSave.playCount, levelIndex, count, 0); }
void LevelUnlockData::SetLevelUnlock(int levelIndex, bool status, bool save) {
  Set(dataSave.isUnlocked, levelIndex, int(status), 0);
  if (save) Save();
}
void LevelUnlockData::SetFirstPlay(int levelIndex, bool status, bool save) {
  Set(dataSave.isFirstPlay, levelIndex, int(status), 1);
  if (save) Save();
}
void LevelUnlockData::SetWinCount(int levelIndex, int amount, bool save) {
  Set(dataSave.winCount, levelIndex, amount, 0);
  if (save) Save();
}
void LevelUnlockData::SetLoseCount(int levelIndex, int amount, bool save) {
  Set(dataSave.loseCount, levelIndex, amount, 0);
  if (save) Save();
}

// ---- Whole levels and records

LevelUnlock LevelUnlockData::GetLevelInfo(int level) const {
  LevelUnlock info;
  info.IsUnlocked = GetLevelUnlock(level);
  info.Stars = GetStar(level);
  info.Score = GetScore(level);
  info.IsFirstPlay = GetFirstPlay(level);
  info.IsWinFirstTry = GetWinFirstTry(level);
  info.winCount = GetWinCount(level);
  info.loseCount = GetLoseCount(level);
  return info;
}

int LevelUnlockData::BookPlay(int levelIndex) {
  const int playsBefore = GetPlayCount(levelIndex);
  SetPlayCount(levelIndex, playsBefore + 1);
  return playsBefore;
}

// Needs BookPlay to have counted this play already: a count of 1 then means that no other play
// came before. After a loss and a win the count is 2, so winFirst stays as it is, but the result
// is still true, as it is the first win.
bool LevelUnlockData::BookWin(int levelIndex) {
  const int winsBefore = GetWinCount(levelIndex);
  SetWinCount(levelIndex, winsBefore + 1);
  if (GetPlayCount(levelIndex) == 1) SetWinFirstTry(levelIndex, true);
  return winsBefore == 0;
}

void LevelUnlockData::ResetLevel(int levelIndex, bool unlocked) {
  // Straight through Set, because SetStar and SetScore refuse to go down.
  Set(dataSave.stars, levelIndex, 0, 0);
  Set(dataSave.score, levelIndex, 0, 0);
  SetPlayCount(levelIndex, 0);
  SetWinCount(levelIndex, 0);
  SetLoseCount(levelIndex, 0);
  SetWinFirstTry(levelIndex, false);
  SetFirstPlay(levelIndex, true);
  SetLevelUnlock(levelIndex, unlocked);
}

void LevelUnlockData::SetLevelInfo(int level, const LevelUnlock& data, bool save) {
  // Clears the level first, so that SetStar can also lower: 3 stars become 0 and then the 1 of the
  // new data.
  ResetLevel(level, data.IsUnlocked);
  SetStar(level, data.Stars);
  SetScore(level, data.Score);
  SetFirstPlay(level, data.IsFirstPlay);
  SetWinFirstTry(level, data.IsWinFirstTry);
  // LevelUnlock has no play count, so it is taken as the sum: 2 wins and 1 loss make 3 plays.
  SetPlayCount(level, data.winCount + data.loseCount);
  SetWinCount(level, data.winCount);
  SetLoseCount(level, data.loseCount);
  if (save) Save();
}

// Replaces all levels at once, without merging. The new record may come from an older edition, so
// its scores are checked right away. It isn't written until the next Save.
void LevelUnlockData::ForceData(LevelUnlockDataSave newData) {
  dataSave = std::move(newData);
  dataChanged = true;
  ForgetOldScores();
}

void LevelUnlockData::CheckSaveVersion() {
  if (dataSave.version > 0) return;
  dataSave.version = CURRENT_VERSION;
  // Older games counted the plays of each level in a preference of its own.
  for (int level = 0; level < int(dataSave.isUnlocked.size()); level++) {
    // The old keys count from 1: level 0 is found under PLAY_ORDER_1.
    std::string key = "PLAY_ORDER_" + std::to_string(level + 1);
    if (!Preferences::Has(key)) continue;
    SetPlayCount(level, Preferences::GetInt(key));
    Preferences::Delete(key);
  }
  // The new version number didn't pass through Set, so without this Save could skip it, and the
  // check would run again.
  dataChanged = true;
  Save();
}

void LevelUnlockData::TrimSave() {
  auto trim = [this](std::vector<int>& list, int defaultValue) {
    // Stops at the first other value: 3, 0, 1, 0, 0 becomes 3, 0, 1. The inner 0 must stay, since
    // positions are levels.
    while (!list.empty() && list.back() == defaultValue) {
      list.pop_back();
      dataChanged = true;
    }
  };
  trim(dataSave.isUnlocked, 0);
  trim(dataSave.stars, 0);
  trim(dataSave.score, 0);
  // The default here is 1; trimming zeros would turn them into ones when read.
  trim(dataSave.isFirstPlay, 1);
  trim(dataSave.isWinFirstTry, 0);
  trim(dataSave.playCount, 0);
  trim(dataSave.winCount, 0);
  trim(dataSave.loseCount, 0);
  Save();
}
