// LevelUnlockData.cpp: reads, changes and repairs the lists that say what the player has reached in each level.
#include "player/levels/LevelUnlockData.h"

#include <numeric>

#include "config/ReplacedLevels.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"
#include "startup/GameManager.h"

FIELDS_OF(LevelUnlockDataSave, version, isUnlocked, stars, score, playCount, winCount, winFirst, isFirstPlay, loseCount,
          isWinFirstTry, edition, levelPack)
FIELDS_OF(LevelUnlock, IsUnlocked, Stars, Score, IsFirstPlay, IsWinFirstTry, winCount, loseCount)
FIELDS_OF(LevelUnlockData, dataSave)

static const PlayerPreference LEVELS_KEY("LevelUnlockDataSave");

// `loaded` is set before the reading, so even a failed attempt isn't repeated and can't replace
// what was reached since.
void LevelUnlockData::Load() {
  if (loaded) return;
  loaded = true;
  std::string text = Preferences::GetText(LEVELS_KEY);
  try {
    const bool isAnythingSaved = Json::Read(text, dataSave);
    // A fresh record counts as changed, so that the next Save writes it.
    if (!isAnythingSaved) dataChanged = true;
  } catch (const JsonError& error) {
    Log::Error(std::string("the progress of the levels is damaged: it starts anew, the old one is kept: ") + error.what());
    // The damaged text gets a key of its own, because the next Save overwrites the usual one.
    Preferences::SetText(LEVELS_KEY + ".damaged", text);
    dataChanged = true;
  }
  // This also raises a new record, which starts at edition 0, to the newest edition.
  ForgetOldScores();
}

void LevelUnlockData::ForgetOldScores() {
  const int newest = ReplacedLevels::I->Newest();
  if (dataSave.edition >= newest) return;
  // ForgetScores gets the edition in which the scores were reached, so the new one is entered only
  // afterwards. From then on the check above returns early.
  ReplacedLevels::I->ForgetScores(dataSave.score, dataSave.edition);
  dataSave.edition = newest;
  dataChanged = true;
}

void LevelUnlockData::Save() {
  // dataChanged isn't reset here: after the first change, each call writes the whole record.
  if (dataChanged && !GameManager::IsDeleteAllSave) Preferences::SetText(LEVELS_KEY, Json::Write(dataSave));
}

// ---- One list each

using Record = LevelUnlockDataSave;
// The lists of whole numbers, which ResetLevel and TrimSave walk through. A new list of this type
// has to be entered here too, or both will pass it over. winFirst has another element type and
// can't stand among them.
static constexpr std::vector<int> Record::* LISTS[] = {&Record::isUnlocked,  &Record::stars,         &Record::score,
                                                       &Record::isFirstPlay, &Record::isWinFirstTry, &Record::playCount,
                                                       &Record::winCount,    &Record::loseCount};

// What it means if a list ends before a level.
static int Missing(std::vector<int> Record::* list) { return list == &Record::isFirstPlay ? 1 : 0; }
// The counterpart for winFirst. With it, Get and Set need only one template for both types of
// list.
static bool Missing(std::deque<bool> Record::*) { return false; }

// A negative index, or one past the end of the list, gives the default of that list instead of
// reading outside it.
template <class List>
typename List::value_type LevelUnlockData::Get(List Record::* list, int levelIndex) const {
  const List& values = dataSave.*list;
  const bool isThere = levelIndex >= 0 && size_t(levelIndex) < values.size();
  return isThere ? values[size_t(levelIndex)] : Missing(list);
}

// Compares with Get first, so writing a default past the end neither lengthens the list nor marks
// the record as changed. Otherwise the gap is filled with defaults: if `stars` has 3 entries and
// level 5 gets 2 stars, the list grows to 6, with 0 for levels 3 and 4.
template <class List>
void LevelUnlockData::Set(List Record::* list, int levelIndex, typename List::value_type value) {
  if (levelIndex < 0 || Get(list, levelIndex) == value) return;
  List& values = dataSave.*list;
  if (size_t(levelIndex) >= values.size()) values.resize(size_t(levelIndex) + 1, Missing(list));
  values[size_t(levelIndex)] = value;
  dataChanged = true;
}

bool LevelUnlockData::GetLevelUnlock(int levelIndex) const { return Get(&Record::isUnlocked, levelIndex) != 0; }
int LevelUnlockData::GetStar(int levelIndex) const { return Get(&Record::stars, levelIndex); }
int LevelUnlockData::GetScore(int levelIndex) const { return Get(&Record::score, levelIndex); }
// Goes by the play count and not by the list isFirstPlay, so SetFirstPlay has no effect on the
// answer.
bool LevelUnlockData::GetFirstPlay(int levelIndex) const { return GetPlayCount(levelIndex) < 1; }
bool LevelUnlockData::GetWinFirstTry(int levelIndex) const { return Get(&Record::winFirst, levelIndex); }
int LevelUnlockData::GetWinCount(int levelIndex) const { return Get(&Record::winCount, levelIndex); }
int LevelUnlockData::GetLoseCount(int levelIndex) const { return Get(&Record::loseCount, levelIndex); }
int LevelUnlockData::GetPlayCount(int levelIndex) const { return Get(&Record::playCount, levelIndex); }
// Levels past the end of the list have no stars, so the sum is right for a shortened list too.
int LevelUnlockData::GetTotalLevelStarCount() const { return std::accumulate(dataSave.stars.begin(), dataSave.stars.end(), 0); }

// An equal count is no rise: with 2 stars on record, 2 returns false, and 3 is stored and returns
// true.
bool LevelUnlockData::SetStar(int levelIndex, int star) {
  if (GetStar(levelIndex) >= star) return false;
  Set(&Record::stars, levelIndex, star);
  return true;
}
bool LevelUnlockData::SetScore(int levelIndex, int score) {
  if (GetScore(levelIndex) >= score) return false;
  Set(&Record::score, levelIndex, score);
  return true;
}
void LevelUnlockData::TakePack(const std::string& pack, const std::function<bool(int levelIndex)>& isReplaced) {
  if (dataSave.levelPack == pack) return;
  dataSave.levelPack = pack;
  dataChanged = true;
  // Uses Set, because SetScore refuses to lower a score. Stars and counts of plays and wins stay
  // as they are.
  for (int i = 0; i < int(dataSave.score.size()); i++)
    if (GetScore(i) > 0 && isReplaced(i)) Set(&Record::score, i, 0);
}
void LevelUnlockData::SetWinFirstTry(int levelIndex, bool status) { Set(&Record::winFirst, levelIndex, status); }
void LevelUnlockData::SetPlayCount(int levelIndex, int count) { Set(&Record::playCount, levelIndex, count); }
void LevelUnlockData::SetLevelUnlock(int levelIndex, bool status) { Set(&Record::isUnlocked, levelIndex, int(status)); }
void LevelUnlockData::SetFirstPlay(int levelIndex, bool status) { Set(&Record::isFirstPlay, levelIndex, int(status)); }
void LevelUnlockData::SetWinCount(int levelIndex, int amount) { Set(&Record::winCount, levelIndex, amount); }
void LevelUnlockData::SetLoseCount(int levelIndex, int amount) { Set(&Record::loseCount, levelIndex, amount); }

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

void LevelUnlockData::BookPlay(int levelIndex) { SetPlayCount(levelIndex, GetPlayCount(levelIndex) + 1); }

// Relies on BookPlay having run for this try. A win at the first try finds a play count of 1 and
// sets the mark; after one loss the count is 2, and the mark stays as it was.
bool LevelUnlockData::BookWin(int levelIndex) {
  const int winsBefore = GetWinCount(levelIndex);
  SetWinCount(levelIndex, winsBefore + 1);
  if (GetPlayCount(levelIndex) == 1) SetWinFirstTry(levelIndex, true);
  return winsBefore == 0;
}

void LevelUnlockData::ResetLevel(int levelIndex, bool unlocked) {
  // Set writes the defaults directly, so that stars and score can fall here. This locks the level
  // as well, so `unlocked` is applied last.
  for (auto list : LISTS) Set(list, levelIndex, Missing(list));
  SetWinFirstTry(levelIndex, false);
  SetLevelUnlock(levelIndex, unlocked);
}

// The reset has to come first, since SetStar and SetScore only raise: without it, a level with 3
// stars would keep them when `data` has 1.
void LevelUnlockData::SetLevelInfo(int level, const LevelUnlock& data) {
  ResetLevel(level, data.IsUnlocked);
  SetStar(level, data.Stars);
  SetScore(level, data.Score);
  SetFirstPlay(level, data.IsFirstPlay);
  SetWinFirstTry(level, data.IsWinFirstTry);
  // LevelUnlock has no play count, so it is put together from wins and losses: 2 wins and 1 loss
  // make 3 plays, and GetFirstPlay is then false.
  SetPlayCount(level, data.winCount + data.loseCount);
  SetWinCount(level, data.winCount);
  SetLoseCount(level, data.loseCount);
}

// The new record may come from an older edition, so its scores are checked as in Load. Nothing is
// written until Save is called.
void LevelUnlockData::ForceData(LevelUnlockDataSave newData) {
  dataSave = std::move(newData);
  dataChanged = true;
  ForgetOldScores();
}

void LevelUnlockData::CheckSaveVersion() {
  if (dataSave.version > 0) return;
  dataSave.version = CURRENT_VERSION;
  // Games from before 23 December 2026 counted the plays of each level in a preference of its own.
  for (int level = 0; level < int(dataSave.isUnlocked.size()); level++) {
    // The old keys count levels from 1: index 0 reads PLAY_ORDER_1.
    std::string key = "PLAY_ORDER_" + std::to_string(level + 1);
    if (!Preferences::Has(key)) continue;
    SetPlayCount(level, Preferences::GetInt(key));
    Preferences::Delete(key);
  }
  // Needed even if no key was found, because the version has changed and Save would otherwise skip
  // it.
  dataChanged = true;
  Save();
}

// Only the tail is cut, since an entry's place is its level: stars 3, 0, 2, 0, 0 become 3, 0, 2.
// Get returns the same for the dropped entries as before. In isFirstPlay the ones are dropped, in
// the other lists the zeros.
void LevelUnlockData::TrimSave() {
  for (auto list : LISTS) {
    std::vector<int>& values = dataSave.*list;
    while (!values.empty() && values.back() == Missing(list)) {
      values.pop_back();
      dataChanged = true;
    }
  }
  Save();
}
