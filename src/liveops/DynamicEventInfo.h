// DynamicEventInfo.h: an event as the server describes it: when it runs, and with what settings.
//
// Times are seconds since 1970. Each event runs on a clock of its own: the server's, or the player's wall clock, on which
// midnight is midnight wherever he lives. FromDate, ToDate and Now belong together; none of them may be compared with another clock.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/core/Fields.h"

struct DynamicEventKeyValue {
  FIELDS(DynamicEventKeyValue)
  std::string key, val;
};

struct DynamicEventKeys {
  FIELDS(DynamicEventKeys)
  std::vector<DynamicEventKeyValue> keys;

  std::string GetValue(std::string_view key) const;  // of the first one; empty when there is none
};

// Settings for one group of players.
struct DynamicSegmentInfo {
  FIELDS(DynamicSegmentInfo)
  std::string name;  // "Default" is for all others
  DynamicEventKeys info;

  bool IsDefaultSegment() const;
};

struct DynamicSystemInfo {
  FIELDS(DynamicSystemInfo)
  int utcOffset = 0;  // hours
  int timeOpt = 0;  // 0: the player's clock, with the dates moved by utcOffset; else the server's
};

// A trial that events can be part of.
struct DynamicEventTagInfo {
  FIELDS(DynamicEventTagInfo)
  std::string id, type, status;
  DynamicEventKeys info;  // remote settings that a player of an A/B test has

  bool IsStatusActive() const;
  bool IsTagABTest() const;
  bool IsTagBetaTest() const;
};

// When an event comes again and again.
struct DynamicEventTimeInfo {
  FIELDS(DynamicEventTimeInfo)
  int64_t startTime = 0;  // of the first window
  int64_t interval = 0;  // length of a window
  int64_t waitNext = 0;  // pause before the next one
};

struct DynamicEventInfo {
  FIELDS(DynamicEventInfo)
  std::string id;
  int applyVerFrom = 0, applyVerTo = 0;  // versions of the game that it is for; the server sees to it
  int64_t lastupdate = 0;
  int64_t fromDate = 0, toDate = 0;  // below 1: without start or end
  std::string status, type;
  int ver = 0;  // of its tables: a new one has them downloaded again
  DynamicEventKeys info;
  int eventMode = 0;  // 0: `info` is for all; 1: each group of players has its own in `segments`
  std::vector<DynamicSegmentInfo> segments;
  DynamicSystemInfo systemInfo;
  std::vector<std::string> tags;
  int timeMode = 0;  // 0: one window; 1: again each week; 2: again each day
  std::optional<DynamicEventTimeInfo> timeInfo;

  // ---- Worked out on this device, never sent
  std::optional<DynamicEventKeys> CurInfo;  // the settings for this player; none when there are none for him
  int64_t fromWeeklyLoopDate = -1, toWeeklyLoopDate = -1;
  int64_t fromDailyLoopDate = -1, toDailyLoopDate = -1;
  std::string ForceIdTimeMode;  // stands for the window's id when it is set

  eDynamicEventType GetEventType() const;
  bool IsStatusActive() const;
  bool IsApplyDate() const;  // in a window now
  bool IsEventActive() const { return IsStatusActive() && IsApplyDate(); }
  // Are its tables needed? 0: no; 1: now, or within 36 hours; 2: within a week.
  int CanPreDownload() const;

  // ---- Time, on the event's own clock
  int64_t Now() const;
  int64_t SecondsUntil(int64_t date) const;
  bool UseTimeServer() const { return systemInfo.timeOpt == 1; }
  bool UseTimeZone() const { return systemInfo.timeOpt == 0; }
  int GetUtcOffsetSecond() const { return systemInfo.timeOpt == 0 ? systemInfo.utcOffset * 3600 : 0; }
  void SetTimeModeInfo();  // finds the current window of an event that comes again
  int64_t FromDate() const;  // of the current window
  int64_t ToDate() const;
  int64_t NextLoopFromDate() const;
  int64_t NextLoopToDate() const;
  // Seconds until the next window opens; none when no other comes.
  std::optional<int64_t> SecondsToNextStart() const;

  // ---- Settings
  bool IsNormalMode() const { return eventMode == 0; }
  bool IsSegmentMode() const { return eventMode == 1; }
  // Chooses CurInfo: that of this segment, or of the first one that the player belongs to. Gives the segment's name.
  std::string SetCurrentInfo(const std::string& curSegmentName);
  // The bits of eEventTagType, and the running trials behind them.
  int GetTagType(const std::vector<DynamicEventTagInfo>& tagList, std::vector<DynamicEventTagInfo>& tagResult) const;

  // ---- Ids: each window of an event that comes again counts as an event of its own: "spin___DAILY_20250312"
  std::string IdTimeMode() const;
  static std::string IdTimeModeToNormalId(const std::string& input);
  std::string GetOriginId() const;

 private:
  struct Window {
    int64_t from, to;
  };
  int64_t FirstLoopStart() const;  // 0 when the times make no sense
  std::optional<Window> CurrentLoop() const;
  int64_t LoopFrom() const { return timeMode == 2 ? fromDailyLoopDate : fromWeeklyLoopDate; }
  int64_t LoopTo() const { return timeMode == 2 ? toDailyLoopDate : toWeeklyLoopDate; }
  bool IsLoop() const { return timeMode == 1 || timeMode == 2; }
};
