// DailyBonusCalendar.cpp: opens the days of the calendar, and notes which gifts were claimed.
#include "player/times/DailyBonusCalendar.h"

#include <algorithm>

#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "player/PlayerDays.h"

static int DaysInCalendar() { return int(GameConfig::I->dailyBonusConfig->Data.size()); }

// ---- Days

void DailyBonusCalendar::StartDailyBonus() {
  record.IsFirstDaily = false;
  record.IsDailyBonusReady = true;
  record.DailyBonusIndex = 0;
  SetDailyBonusMaxIndex(0);
  ResetStatusReward();
}

void DailyBonusCalendar::CheckDailyBonus() { OpenNextDay(eAfterLastDay::StartOver); }

void DailyBonusCalendar::CheatAddDailyBonus() {
  OpenNextDay(eAfterLastDay::Stay);
  MarkForSave();
}

// Opens the day after the one that was opened last, whether that gift was claimed or not.
void DailyBonusCalendar::OpenNextDay(eAfterLastDay afterLastDay) {
  const int days = DaysInCalendar();
  if (days == 0) return;  // The configuration can't be read. The player's place in the calendar stays as it is.
  // On the player's very first day the index stays at -1, so the next day opens the first one of the calendar.
  if (record.isActiveDailyBonus) record.DailyBonusIndex = record.dailyBonusMaxIndex + 1;
  record.isActiveDailyBonus = true;
  record.DailyBonusTime = PlayerDays::Today();
  if (record.DailyBonusIndex >= days && afterLastDay == eAfterLastDay::StartOver) {
    record.DailyBonusIndex = 0;
    ResetStatusReward();
  }
  record.DailyBonusIndex = std::min(record.DailyBonusIndex, days);
  record.dailyBonusMaxIndex = record.DailyBonusIndex;
  record.IsDailyBonusReady = record.DailyBonusIndex < days;
}

int DailyBonusCalendar::DailyBonusIndex() const { return std::max(std::min(record.DailyBonusIndex, DaysInCalendar() - 1), 0); }
bool DailyBonusCalendar::isMaxDailyBonus() const { return record.DailyBonusIndex >= DaysInCalendar(); }

// ---- Gifts

bool DailyBonusCalendar::GetStatusReward(int index) const { return record.CheckReward.at(size_t(index)); }

void DailyBonusCalendar::SetStatusReward(int index) {
  const bool isOpenedDayClaimed = GetStatusReward(DailyBonusIndex());
  record.CheckReward.at(size_t(index)) = true;
  // The index follows the claimed day, since DailyBonusHelper offers the missed day before it next. If a new day has begun
  // while the player watched the video for a missed one, the new gift waits, and the index stays on it.
  if (isOpenedDayClaimed || index == DailyBonusIndex()) record.DailyBonusIndex = index;
  MarkForSave();
}

int DailyBonusCalendar::GetReceivedDailyBonusNumber() const { return int(std::ranges::count(record.CheckReward, true)); }

void DailyBonusCalendar::ResetDailyCheckRewardList() {
  if (int(record.CheckReward.size()) < DaysInCalendar()) record.CheckReward.resize(size_t(DaysInCalendar()));
}

void DailyBonusCalendar::ResetStatusReward() {
  std::ranges::fill(record.CheckReward, false);
  MarkForSave();
}
