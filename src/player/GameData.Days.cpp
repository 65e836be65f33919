#include "player/GameData.h"

#include <algorithm>

#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "config/remote/RemoteGates.h"
#include "online/transport/TimeOnline.h"
#include "player/FreeAgain.h"
#include "player/PaidToday.h"
#include "player/PlayTime.h"

void GameData::RepairDays() {
  if (auto time = DateTime::Parse(Data.NextCasinoTime)) nextCasinoTime = *time;
  else FreeCasinoFrom(DateTime::UtcNow().AddDays(-365));
  ResetDailyCheckRewardList();
}

// However long the player was away, one new day begins.
void GameData::CheckDay() {
  PlayTime::Count();
  if (!FreeAgain::DAY.IsOpen()) return;
  FreeAgain::DAY.Take();
  if (std::optional<int> seconds = PlayTime::EndDay()) {
    Data.totalPlayTimeDaily.push_back(*seconds);
    Data.totalIAPDaily.push_back(PaidToday::EndDay());
  }
  Data.DayPlayInYear = TimeOnline::DateLocalNow().DayOfYear();  // for older games on his other devices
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

DateTime GameData::FirstOpenTime() const { return DateTime::FromFileTime(Data.firstOpenDay).ToLocal(); }
void GameData::SetFirstOpenTime(DateTime time) { Store(Data.firstOpenDay, time.ToUtc().ToFileTime()); }
DateTime GameData::LastCloseTime() const { return DateTime::FromFileTime(Data.lastCloseDay).ToLocal(); }
void GameData::SetLastCloseTime(DateTime time) { Store(Data.lastCloseDay, time.ToUtc().ToFileTime()); }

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
  if (Data.isActiveDailyBonus) Data.DailyBonusIndex = Data.dailyBonusMaxIndex + 1;
  Data.isActiveDailyBonus = true;  // on the player's first day, which has no bonus yet: the first one comes with the second
  Data.DailyBonusTime = Today();
  if (Data.DailyBonusIndex >= days && wraps) {
    Data.DailyBonusIndex = 0;
    ResetStatusReward();
  }
  Data.DailyBonusIndex = std::min(Data.DailyBonusIndex, days);
  Data.dailyBonusMaxIndex = Data.DailyBonusIndex;
  Data.IsDailyBonusReady = Data.DailyBonusIndex < days;
}

int GameData::DailyBonusIndex() const { return std::max(std::min(Data.DailyBonusIndex, DailyBonusDays() - 1), 0); }
bool GameData::isMaxDailyBonus() const { return Data.DailyBonusIndex >= DailyBonusDays(); }
bool GameData::GetStatusReward(int index) const { return Data.CheckReward.at(size_t(index)); }

// A missed day leads on to the one before it; but not while today's waits, which has begun during its video.
void GameData::SetStatusReward(int index) {
  bool isTaken = GetStatusReward(DailyBonusIndex());
  Data.CheckReward.at(size_t(index)) = true;
  if (isTaken || index == DailyBonusIndex()) Data.DailyBonusIndex = index;
  SetDataChanged();
}

int GameData::GetReceivedDailyBonusNumber() const { return int(std::ranges::count(Data.CheckReward, true)); }

void GameData::ResetDailyCheckRewardList() {
  if (int(Data.CheckReward.size()) < DailyBonusDays()) Data.CheckReward.resize(size_t(DailyBonusDays()));
}

void GameData::ResetStatusReward() {
  std::ranges::fill(Data.CheckReward, false);
  SetDataChanged();
}

// ---- Lucky spin

void GameData::FreeCasinoFrom(DateTime utc) {
  nextCasinoTime = utc;
  Data.NextCasinoTime = utc.Format();
}

bool GameData::IsUnlockCasino() const { return Data.MaxLevelPlayed >= RemoteGates::Now().Unlock_Level_LuckySpin - 1; }

bool GameData::CanUseCasino() const { return nextCasinoTime <= TimeOnline::DateUtcNow(); }

void GameData::UseFreeCasino(int cooldownTime) {
  FreeCasinoFrom(TimeOnline::DateUtcNow().Date().AddDays(1).AddSeconds(cooldownTime));
  Data.RotateLuckySpinCount++;
  SetDataChanged();
  OnUseCasino();
}

bool GameData::TakeTripleSpin() {
  bool can = Data.CanClaimX3LuckySpin;
  Change(Data.CanClaimX3LuckySpin, false);
  return can;
}
