// DailyBonusCalendar.h: a calendar of gifts, whose days count from 0. Each day on which the player comes opens the next one. If
// the player missed gifts, videos pay for them, from the newest to the oldest: events/dailybonus/DailyBonusHelper.h.
//
// This is a part of GameData, whose CheckDay opens the next day.
#pragma once
#include <deque>

#include "player/RecordPart.h"

struct DailyBonusRecord {
  int dailyBonusMaxIndex = -1;      // the day that was opened last
  int DailyBonusIndex = -1;         // the same, or a missed day that was claimed after it
  bool isActiveDailyBonus = false;  // A first day has been counted.
  bool IsDailyBonusReady = false;   // The opened day's gift waits.
  bool IsFirstDaily = false;        // The player hasn't seen the calendar yet.
  std::string DailyBonusTime;       // the date on which a day was last opened
  std::deque<bool> CheckReward;     // for each day: was its gift claimed?
};

class DailyBonusCalendar : RecordPart {
 public:
  DailyBonusCalendar(DailyBonusRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  // ---- Days
  void CheckDailyBonus();     // Opens the next day.
  void StartDailyBonus();     // Starts the calendar with its first day, whatever was opened before.
  void CheatAddDailyBonus();  // For testers: opens the next day, but doesn't start over after the last one.
  int DailyBonusIndex() const;
  int DailyBonusMaxIndex() const { return record.dailyBonusMaxIndex; }
  void SetDailyBonusMaxIndex(int index) { Store(record.dailyBonusMaxIndex, index); }
  bool isMaxDailyBonus() const;  // The calendar is over.
  void SetDailyBonusSeen() { Change(record.IsFirstDaily, false); }

  // ---- Gifts
  bool GetStatusReward(int index) const;  // Has this day's gift been claimed?
  void SetStatusReward(int index);        // It has.
  void SetDailyBonusClaimed() { Change(record.IsDailyBonusReady, false); }  // until tomorrow
  const std::deque<bool>& GetListCheckReward() const { return record.CheckReward; }
  int GetReceivedDailyBonusNumber() const;
  void ResetDailyCheckRewardList();  // Makes room for days that the table has gained.
  void ResetStatusReward();          // No gift has been claimed.

 private:
  enum class eAfterLastDay { StartOver, Stay };
  void OpenNextDay(eAfterLastDay afterLastDay);
  DailyBonusRecord& record;
};
