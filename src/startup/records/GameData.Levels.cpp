/*
 * Moves the player's progress along: levels, days, chests, the daily bonus and the free lucky
 * spin. Data.MaxLevelPlayed is the hub, since the win streak and the gates of chests and casino
 * are compared with it. CheckDay drives the daily part: when a new day is open, it closes the
 * totals of the old one, frees the spin, opens the next bonus and announces the day last. The
 * SetNext methods replace a chest and tell when no further one is available.
 */
#include "startup/records/GameData.h"

#include <algorithm>

#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "framework/sound/SoundController.h"
#include "online/transport/TimeOnline.h"
#include "startup/GameManager.h"
#include "startup/config/ChestConfig.h"
#include "startup/config/DailyBonusConfig.h"
#include "startup/config/GameConfig.h"
#include "startup/records/FreeAgain.h"
#include "startup/records/LevelUnlockData.h"
#include "startup/records/PaidToday.h"
#include "startup/records/PlayTime.h"
#include "startup/remote/GameRemoteConfig.h"
#include "startup/remote/RemoteGates.h"

// ---- Levels

void GameData::SetMaxLevelPlayed(int level) {
  int old = Data.MaxLevelPlayed;
  // A new level starts with its first try; setting the same level again keeps the count. Listeners
  // are called in both cases.
  if (level != old) Data.LevelTryCount = 1;
  Store(Data.MaxLevelPlayed, level);
  OnMaxLevelChanged(old, level);
}

bool GameData::UnlockNextLevel(int currentLevel) {
  int old = Data.MaxLevelPlayed;
  // After the last level there is nothing to unlock, so the result is false although the progress
  // still moves past it. The maximum keeps it from ever going down.
  if (currentLevel >= GameConfig::MaxLevel - 1) {
    SetMaxLevelPlayed(std::max(old, currentLevel + 1));
    return false;
  }
  // Replaying an earlier level unlocks nothing. With MaxLevelPlayed at 7, only a win of level 7
  // leads on to 8.
  if (currentLevel != old) return false;
  SetMaxLevelPlayed(currentLevel + 1);
  if (SoundController::I) SoundController::I->CheckChangeBGM(old, Data.MaxLevelPlayed);
  return true;
}

void GameData::UpdateStreakWinLose(int levelIndex, bool isWin) {
  // Only the newest level counts. This must run before UnlockNextLevel raises MaxLevelPlayed, or
  // the win would be taken for a replay.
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

// The current level lives in GameManager, not in the saved Data.
void GameData::SetCurrentLevel(int index) { GameManager::CurrentLevel = std::max(index, 0); }
void GameData::SetNextLevel() { GameManager::CurrentLevel++; }
int GameData::GetCurrentLevel() const { return GameManager::CurrentLevel; }
std::string GameData::dynamicLevelInfo() { return Preferences::GetText("dynamicLevelInfo", "None"); }
void GameData::SetdynamicLevelInfo(const std::string& info) { Preferences::SetText("dynamicLevelInfo", info); }

void GameData::ValidateLevelSave() {
  LevelUnlockData* levels = LevelUnlockData::I;
  const std::vector<int>& unlocked = levels->GetAllUnlockInfo();
  auto last = std::find(unlocked.rbegin(), unlocked.rend(), 1);
  // The saves agree when there is one entry more than MaxLevelPlayed. If no level is marked as
  // unlocked, the progress stays as it is.
  if (int(unlocked.size()) != Data.MaxLevelPlayed + 1 && last != unlocked.rend()) {
    // Turns the reverse iterator into an index: for 1, 1, 1, 0 the distance from rend is 3, so the
    // last unlocked level is 2. It has to be read before TrimSave changes the list.
    SetMaxLevelPlayed(int(unlocked.rend() - last) - 1);
    levels->TrimSave();
  }
  levels->CheckSaveVersion();
}

// ---- Days

void GameData::CheckCoinAdsDay() {
  Data.CoinAdsTime = Today();
  Data.NumCoinAds = 0;
}

// However long the player was away, one new day begins.
void GameData::CheckDay() {
  // Counted before the day is checked, so that the time up to now still goes to the old day.
  PlayTime::Count();
  if (!FreeAgain::DAY.IsOpen()) return;
  FreeAgain::DAY.Take();
  // Play time and purchases are added together, which keeps an entry in one list matched by an
  // entry in the other.
  if (std::optional<int> seconds = PlayTime::EndDay()) {
    Data.totalPlayTimeDaily.push_back(*seconds);
    Data.totalIAPDaily.push_back(PaidToday::EndDay());
  }
  Data.DayPlayInYear = TimeOnline::DateLocalNow().DayOfYear();  // for older games on his other devices
  // An empty time lies in the past, so the free spin is ready at once.
  FreeCasinoFrom({});
  Data.CanClaimX3LuckySpin = true;
  Data.RotateLuckySpinCount = 0;
  CheckCoinAdsDay();
  CheckDailyBonus();
  SetDataChanged();
  SetDayPlayed(Data.DayPlayed + 1);  // who hears of it finds the whole new day
}

std::string GameData::Today() { return TimeOnline::DateLocalNow().Format("yyyy-MM-dd"); }

void GameData::SetDayPlayed(int day) {
  Data.DayPlayed = day;
  OnDayPlayedChanged(day);
}

void GameData::SetUserSession(int session) {
  Data.UserSession = session;
  OnUserSessionChanged(session);
}

// Both times are saved in UTC and turned to local time on reading, so a change of time zone
// doesn't move the moment itself.
DateTime GameData::FirstOpenTime() const { return DateTime::FromFileTime(Data.firstOpenDay).ToLocal(); }
void GameData::SetFirstOpenTime(DateTime time) { Store(Data.firstOpenDay, time.ToUtc().ToFileTime()); }
DateTime GameData::LastCloseTime() const { return DateTime::FromFileTime(Data.lastCloseDay).ToLocal(); }
void GameData::SetLastCloseTime(DateTime time) { Store(Data.lastCloseDay, time.ToUtc().ToFileTime()); }

// ---- Chests

int GameData::LevelChestStep() { return std::max(GameConfig::I->chestRewardConfig->LevelChestStep, 1); }
int GameData::StarChestStep() { return std::max(GameConfig::I->chestRewardConfig->StarChestStep, 1); }

bool GameData::IsLevelChestAvailable() const {
  const GameManager& game = *GameManager::I;
  if (game.startAndEndLevelChestByServer) {
    const RemoteGates& gates = RemoteGates::Now();
    // Levels count from 0 here, hence the minus 1: an unlock level of 11 opens the chest at
    // MaxLevelPlayed 10.
    return Data.MaxLevelPlayed >= gates.Unlock_Level_LevelChest - 1 && Data.MaxLevelPlayed < gates.End_LevelChest;
  }
  // When chests restart from 0, the chest's own End is just one step, so the end on the level
  // scale is taken from levelChestEndAccumulation.
  int end = game.resetLevelChestWhenGetRewardLevelChest ? Data.levelChestEndAccumulation : LevelChest().End;
  return Data.MaxLevelPlayed >= GameRemoteConfig::I->UnlockLevelChest - 1 && GameRemoteConfig::I->EndLevelChest >= end;
}

bool GameData::IsStarChestAvailable() const {
  if (GameManager::I->startAndEndStarChestByServer) {
    const RemoteGates& gates = RemoteGates::Now();
    return Data.MaxLevelPlayed >= gates.Unlock_Level_StarChest - 1 && Data.MaxLevelPlayed < gates.End_StarChest;
  }
  // StarChestEndAccumulation counts finished chests, so here EndStarChest limits their number, not
  // a level.
  return Data.MaxLevelPlayed >= GameRemoteConfig::I->UnlockStarChest - 1 && Data.MaxLevelPlayed < 100 &&
         Data.StarChestEndAccumulation < GameRemoteConfig::I->EndStarChest;
}

void GameData::StartLevelChest(int current, int start, int end) {
  Data.LevelChest = {current, start, end};
  SetDataChanged();
  // The argument tells the chests apart: true for the level chest, false for the star chest.
  OnChestChanged(true);
}

void GameData::StartStarChest(int current) {
  Data.StarChest = {current, 0, StarChestStep()};
  SetDataChanged();
  OnChestChanged(false);
}

void GameData::AddLevelChestProgress() {
  if (!IsLevelChestAvailable()) return;
  // May run past End; SetNextLevelChestProgress carries the rest over when chests restart from 0.
  Data.LevelChest.Current++;
  SetDataChanged();
  OnChestChanged(true);
}

void GameData::AddStarChestProgress(int value) {
  if (!IsStarChestAvailable()) return CheckResetStarChestProgess();
  // With UnlockStarChest at 10 the chest is available from MaxLevelPlayed 9, but stars are
  // collected only from 10 on.
  if (Data.MaxLevelPlayed + 1 == GameRemoteConfig::I->UnlockStarChest) return;  // this very level has opened it
  Data.StarChest.Current = Saturated(int64_t(Data.StarChest.Current) + value);
  SetDataChanged();
  OnChestChanged(false);
}

void GameData::CheckResetStarChestProgess() {
  // A chest that is unavailable because its end has been reached keeps its state; only a player
  // below the unlock level is set back.
  if (Data.MaxLevelPlayed >= GameRemoteConfig::I->UnlockStarChest - 1) return;
  Data.StarChest = {0, 0, StarChestStep()};
  Store(Data.StarChestEndAccumulation, 0);
}

void GameData::SetNextLevelChestProgress() {
  int step = LevelChestStep();
  // The first end of a chest above the highest level.
  int64_t end = Data.LevelChest.End;
  // With an end of 10, a step of 10 and MaxLevelPlayed 23, this adds (13 / 10 + 1) * 10 = 20 and
  // gives 30. Standing exactly on an end also moves on to the next one.
  if (end <= Data.MaxLevelPlayed) end += ((Data.MaxLevelPlayed - end) / step + 1) * step;
  Data.levelChestEndAccumulation = int(end);
  // Who plays on without coming home wins more than fit into one.
  int more = Data.LevelChest.End > 0 ? std::max(Data.LevelChest.Current - Data.LevelChest.End, 0) : 0;
  // A chest that restarts takes the surplus along: 13 of 10 begins the next at 3. Otherwise it
  // runs on the level scale, in the example above from 20 to 30 with 23 reached.
  if (GameManager::I->resetLevelChestWhenGetRewardLevelChest) StartLevelChest(more, 0, step);
  else StartLevelChest(Data.MaxLevelPlayed, int(end) - step, int(end));
  // Asked only now, because the answer depends on the end that was just stored.
  if (!IsLevelChestAvailable()) OnChestReachEndContidion();
}

void GameData::SetNextStarChestProgress(bool isFirstInit) {
  // The very first chest follows no finished one, so it isn't counted.
  if (!isFirstInit) Data.StarChestEndAccumulation++;
  StartStarChest(0);
  if (!IsStarChestAvailable()) OnChestReachEndContidion();
}

void GameData::OverrideLevelChestProgress(int currentValue) {
  int step = LevelChestStep();
  // The next multiple of the step above the value: 23 with a step of 10 gives 30, and 30 gives 40.
  int end = currentValue < 0 ? 0 : Saturated((int64_t(currentValue) / step + 1) * step);
  Data.levelChestEndAccumulation = end;
  if (!GameManager::I->resetLevelChestWhenGetRewardLevelChest) return StartLevelChest(currentValue, end - step, end);
  // A restarting chest holds less than one step, so 7 of 10 is kept while 23 becomes 0.
  StartLevelChest(currentValue >= 0 && currentValue < step ? currentValue : 0, 0, step);
}

void GameData::OverrideStarChestProgress(int currentValue) { StartStarChest(currentValue); }

// ---- Daily bonus

static int DailyBonusDays() { return int(GameConfig::I->dailyBonusConfig->Data.size()); }

void GameData::StartDailyBonus() {
  Data.IsFirstDaily = false;
  Data.IsDailyBonusReady = true;
  Data.DailyBonusIndex = 0;
  SetDailyBonusMaxIndex(0);
  ResetStatusReward();
}
void GameData::CheckDailyBonus() { OpenDailyBonus(true); }

void GameData::CheatAddDailyBonus() {
  OpenDailyBonus(false);
  SetDataChanged();
}

// The day after the last one that was opened, claimed or not. After the last day it begins anew.
void GameData::OpenDailyBonus(bool wraps) {
  int days = DailyBonusDays();
  if (days == 0) return;  // its configuration can't be read: the player keeps what he has reached
  // Goes on from the highest day opened, since SetStatusReward may have moved DailyBonusIndex back
  // to a missed day. After day 4 was opened and day 2 claimed late, the next is 5.
  if (Data.isActiveDailyBonus) Data.DailyBonusIndex = Data.dailyBonusMaxIndex + 1;
  Data.isActiveDailyBonus = true;  // on the player's first day, which has no bonus yet: the first one comes with the second
  Data.DailyBonusTime = Today();
  // With 7 days the indexes are 0 to 6, so 7 starts a new round with all claims cleared.
  if (Data.DailyBonusIndex >= days && wraps) {
    Data.DailyBonusIndex = 0;
    ResetStatusReward();
  }
  // Without wrapping the index rests at the number of days, which isMaxDailyBonus recognises and
  // which leaves no bonus ready.
  Data.DailyBonusIndex = std::min(Data.DailyBonusIndex, days);
  Data.dailyBonusMaxIndex = Data.DailyBonusIndex;
  Data.IsDailyBonusReady = Data.DailyBonusIndex < days;
}

// The stored index may lie one past the last day; this one is held within the list, and is 0 if
// there are no days.
int GameData::DailyBonusIndex() const { return std::max(std::min(Data.DailyBonusIndex, DailyBonusDays() - 1), 0); }
bool GameData::isMaxDailyBonus() const { return Data.DailyBonusIndex >= DailyBonusDays(); }
// Throws if the list is too short, so ResetDailyCheckRewardList has to have grown it first.
bool GameData::GetStatusReward(int index) const { return Data.CheckReward.at(size_t(index)); }

// A missed day leads on to the one before it; but not while today's waits, which has begun during its video.
void GameData::SetStatusReward(int index) {
  // Read before the claim is marked, as both may be the same day. While day 4 is unclaimed,
  // claiming day 2 leaves the index at 4; afterwards it moves to 2.
  bool isTaken = GetStatusReward(DailyBonusIndex());
  Data.CheckReward.at(size_t(index)) = true;
  if (isTaken || index == DailyBonusIndex()) Data.DailyBonusIndex = index;
  SetDataChanged();
}

int GameData::GetReceivedDailyBonusNumber() const { return int(std::ranges::count(Data.CheckReward, true)); }

void GameData::ResetDailyCheckRewardList() {
  // Only grows: earlier claims stay, and added days begin unclaimed.
  if (int(Data.CheckReward.size()) < DailyBonusDays()) Data.CheckReward.resize(size_t(DailyBonusDays()));
}

void GameData::ResetStatusReward() {
  std::ranges::fill(Data.CheckReward, false);
  SetDataChanged();
}

// ---- Lucky spin

void GameData::FreeCasinoFrom(DateTime utc) {
  // CanUseCasino reads this value while the save holds its text, so both are set together.
  nextCasinoTime = utc;
  Data.NextCasinoTime = utc.Format();
}

bool GameData::IsUnlockCasino() const { return Data.MaxLevelPlayed >= RemoteGates::Now().Unlock_Level_LuckySpin - 1; }

bool GameData::CanUseCasino() const { return nextCasinoTime <= TimeOnline::DateUtcNow(); }

void GameData::UseFreeCasino(int cooldownTime) {
  // Counts from the next midnight in UTC, not from the spin: with 3600 seconds, a spin at 15:00 is
  // free again at 01:00. CheckDay may free it sooner.
  FreeCasinoFrom(TimeOnline::DateUtcNow().Date().AddDays(1).AddSeconds(cooldownTime));
  Data.RotateLuckySpinCount++;
  SetDataChanged();
  OnUseCasino();
}
bool GameData::TakeTripleSpin() {
  // Read before it is cleared, so only the first call of a day gets true; CheckDay grants it anew.
  bool can = Data.CanClaimX3LuckySpin;
  Change(Data.CanClaimX3LuckySpin, false);
  return can;
}
