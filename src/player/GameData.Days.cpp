// GameData.Days.cpp: what begins anew each day, the daily bonus, and when the lucky spin is free.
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
  else FreeCasinoFrom(DateTime::UtcNow().AddDays(-365));  // that is, now
  ResetDailyCheckRewardList();
}

// However long the player was away, only one new day begins.
void GameData::CheckDay() {
  PlayTime::Count();
  if (!FreeAgain::DAY.IsOpen()) return;
  FreeAgain::DAY.Take();
  if (std::optional<int> seconds = PlayTime::EndDay()) {
    Data.totalPlayTimeDaily.push_back(*seconds);
    Data.totalIAPDaily.push_back(PaidToday::EndDay());
  }
  Data.DayPlayInYear = TimeOnline::DateLocalNow().DayOfYear();  // for an older game on the player's other device
  FreeCasinoFrom({});
  Data.CanClaimX3LuckySpin = true;
  Data.RotateLuckySpinCount = 0;
  CheckCoinAdsDay();
  CheckDailyBonus();
  SetDataChanged();
  SetDayPlayed(Data.DayPlayed + 1);  // This raises an event. It comes last, so that listeners find the new day complete.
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

void GameData::CheckDailyBonus() { OpenNextDailyBonus(eAfterLastDay::StartOver); }

void GameData::CheatAddDailyBonus() {
  OpenNextDailyBonus(eAfterLastDay::Stay);
  SetDataChanged();
}

// Opens the day after the one that was opened last, whether that gift was claimed or not.
void GameData::OpenNextDailyBonus(eAfterLastDay afterLastDay) {
  const int days = DailyBonusDays();
  if (days == 0) return;  // The configuration can't be read. The player's place in the calendar stays as it is.
  if (Data.isActiveDailyBonus) Data.DailyBonusIndex = Data.dailyBonusMaxIndex + 1;
  Data.isActiveDailyBonus = true;  // The player's first day has no gift, so only the second one opens the calendar.
  Data.DailyBonusTime = Today();
  if (Data.DailyBonusIndex >= days && afterLastDay == eAfterLastDay::StartOver) {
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

void GameData::SetStatusReward(int index) {
  const bool isOpenedDayClaimed = GetStatusReward(DailyBonusIndex());
  Data.CheckReward.at(size_t(index)) = true;
  // The index follows the claimed day, since DailyBonusHelper offers the missed day before it next. If a new day has begun
  // while the player watched the video for a missed one, the new gift waits, and the index stays on it.
  if (isOpenedDayClaimed || index == DailyBonusIndex()) Data.DailyBonusIndex = index;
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
  const bool isAvailable = Data.CanClaimX3LuckySpin;
  Change(Data.CanClaimX3LuckySpin, false);
  return isAvailable;
}
