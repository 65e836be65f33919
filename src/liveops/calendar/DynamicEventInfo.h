// DynamicEventInfo.h: a line of the server's calendar: which event it is for, when that runs, and with what settings and
// tables.
//
// All times are seconds since 1970, on one of two clocks. Some lines follow the server's clock. Others follow the player's
// wall clock, so that their midnight is midnight wherever the player lives. FromDate, ToDate and Now of a line belong
// together: compare none of them with another clock.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/types/Fields.h"
#include "liveops/calendar/RecurringWindows.h"

struct DynamicEventKeyValue {
  FIELDS(DynamicEventKeyValue)
  std::string key, val;
};

struct DynamicEventKeys {
  FIELDS(DynamicEventKeys)
  std::vector<DynamicEventKeyValue> keys;

  // The first value of this key, or "" if there is none.
  std::string GetValue(std::string_view key) const;
};

// Settings for one group of players.
struct DynamicSegmentInfo {
  FIELDS(DynamicSegmentInfo)
  std::string name;  // "Default" is for all players who belong to no other group.
  DynamicEventKeys info;

  bool IsDefaultSegment() const;
};

struct DynamicSystemInfo {
  FIELDS(DynamicSystemInfo)
  int utcOffset = 0;  // Hours.
  int timeOpt = 0;    // 0: the player's clock, with all dates moved by utcOffset. Any other value: the server's clock.
};

// A trial that lines can be part of. Only some players take part in it.
struct DynamicEventTagInfo {
  FIELDS(DynamicEventTagInfo)
  std::string id, type, status;
  DynamicEventKeys info;  // For an A/B test: remote settings that its players have.

  bool IsStatusActive() const;
  bool IsTagABTest() const;
  bool IsTagBetaTest() const;
};

// When an event comes again and again. Times in seconds.
struct DynamicEventTimeInfo {
  FIELDS(DynamicEventTimeInfo)
  int64_t startTime = 0;  // The start of the first window.
  int64_t interval = 0;   // The length of a window.
  int64_t waitNext = 0;   // The pause before the next window.
};

// By when the tables of a line are needed. Soon: now, or within 36 hours. Later: within a week.
enum class eTablesDue : int { No, Soon, Later };

struct DynamicEventInfo {
  FIELDS(DynamicEventInfo)
  static constexpr int64_t NO_END = 7258118400;  // In the year 2200. ToDate gives it for a line without an end.

  std::string id;
  int applyVerFrom = 0, applyVerTo = 0;  // The versions of the game that the line is for. The server sees to that.
  int64_t lastupdate = 0;                // When a designer has last changed the line.
  int64_t fromDate = 0, toDate = 0;      // Below 1: without a start, or without an end.
  std::string status, type;
  int ver = 0;  // The version of the tables. With a new one they are downloaded again.
  DynamicEventKeys info;
  int eventMode = 0;  // 0: `info` holds for all players. 1: each group of players has its own settings in `segments`.
  std::vector<DynamicSegmentInfo> segments;
  DynamicSystemInfo systemInfo;
  std::vector<std::string> tags;  // The ids of its trials.
  int timeMode = 0;               // 0: one window. 1: a window each week. 2: a window each day.
  std::optional<DynamicEventTimeInfo> timeInfo;

  // ---- Worked out on this device, never sent
  std::optional<DynamicEventKeys> CurInfo;  // The settings for this player's group. None if the line has none for it.
  int64_t fromWeeklyLoopDate = -1, toWeeklyLoopDate = -1;  // The current window of a weekly event, without utcOffset.
  int64_t fromDailyLoopDate = -1, toDailyLoopDate = -1;    // The same of a daily event.
  std::string ForceIdTimeMode;  // If set, this is the id of the window, whatever the clock says.

  eDynamicEventType GetEventType() const;
  bool IsStatusActive() const;
  bool IsApplyDate() const;  // True while a window lasts.
  bool IsEventActive() const { return IsStatusActive() && IsApplyDate(); }
  eTablesDue CanPreDownload() const;  // By when the tables are needed. "No" also if the line isn't active.
  // The line has left the calendar before its time was over. From here on it isn't active, and `lastupdate` says since when.
  void TakeOff();
  int64_t PausedSince() const { return lastupdate; }

  // ---- Time, on the line's own clock
  int64_t Now() const;
  int64_t SecondsUntil(int64_t date) const;
  bool UseTimeZone() const { return systemInfo.timeOpt == 0; }  // True for the player's clock.
  int GetUtcOffsetSecond() const { return UseTimeZone() ? systemInfo.utcOffset * 3600 : 0; }
  // Finds the current window of an event that comes again. Between two windows the last one stays.
  void SetTimeModeInfo();
  int64_t FromDate() const;  // Of the current window.
  int64_t ToDate() const;
  int64_t NextLoopFromDate() const;
  // Seconds until the next window begins. None if there is no other.
  std::optional<int64_t> SecondsToNextStart() const;

  // ---- Settings and tables
  bool IsNormalMode() const { return eventMode == 0; }
  bool IsSegmentMode() const { return eventMode == 1; }
  // Chooses CurInfo: the settings of the group `curSegmentName`, or if that is empty, of the first group that the player
  // belongs to. Returns the name of the chosen group.
  std::string SetCurrentInfo(const std::string& curSegmentName);
  // True if the server has sent both alike.
  bool Equals(const DynamicEventInfo& other) const;
  // Takes over settings and tables of another version of this line, but not its days.
  void TakeTablesOf(const DynamicEventInfo& other);
  // The kinds of running trials that the line belongs to, as bits of eEventTagType. `tagResult` gets these trials.
  int GetTagType(const std::vector<DynamicEventTagInfo>& tagList, std::vector<DynamicEventTagInfo>& tagResult) const;

  // ---- Ids
  // The id of the current window. Each window of an event that comes again has its own: "spin___DAILY_20250312".
  std::string IdTimeMode() const;
  // The id of the line that a window belongs to: "spin".
  static std::string IdTimeModeToNormalId(const std::string& input);
  std::string GetOriginId() const;

 private:
  bool IsDaily() const { return timeMode == 2; }
  bool IsLoop() const { return timeMode == 1 || timeMode == 2; }  // The event comes again.
  int64_t LoopFrom() const { return IsDaily() ? fromDailyLoopDate : fromWeeklyLoopDate; }
  int64_t LoopTo() const { return IsDaily() ? toDailyLoopDate : toWeeklyLoopDate; }
  RecurringWindows Windows() const;  // On the line's own clock. Only for events that come again.
  std::string FindSegmentOfPlayer() const;
  const DynamicSegmentInfo* FindSegment(const std::string& name) const;
};
