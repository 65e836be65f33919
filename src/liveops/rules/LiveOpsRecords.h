// LiveOpsRecords.h: what the game saves about live-ops: the player's habits, the content on this device, and the offers by
// rules. See DynamicLiveOpsManager.h.
#pragma once
#include "liveops/rules/DynamicLiveOpsInfo.h"

struct ProfileStatDataInfo;

// The player's habits, by which the rules sort players into segments. Times are those of TimeOnline::Stopwatch. 0 means
// never.
struct LiveOpsUserProfile {
  FIELDS(LiveOpsUserProfile)
  int64_t firstPlayTime = 0, firstPayTime = 0, lastPayTime = 0;
  int64_t lastMonthUpdate = 0;                   // The start of the present "month", a period of 30 days.
  float totalPrice = 0, maxPricePay = 0;  // Paid ever, and at most at once, in the reference currency.
  int monthPayCount = 0, lastMonthPayCount = 0;  // Purchases in this month, and in the one before.
  int64_t firstWatchRVTime = 0, lastWatchRVTime = 0;  // "RV" is a video that is watched for a reward.
  int totalWatchRV = 0, totalWatchRVDay = 0, maxWatchRVDay = 0;  // Such videos: ever, today, and on the day with the most.
  int64_t lastOpenGameTime = 0, lastCloseGameTime = 0;

  // The server has the same values under other names.
  static LiveOpsUserProfile FromServer(const ProfileStatDataInfo& stat);
};

// Content of one type of live-ops on this device.
struct LocalDynamicLiveOpsInfo {
  FIELDS(LocalDynamicLiveOpsInfo)
  DynamicLiveOpsInfo config;
  eEventStatus status = eEventStatus::Unknown;
  std::string storedDataName;  // Names the content that is stored here. Empty if there is none.
};

// Some rules name a chance with which the offer comes.
ENUM(eOfferDraw, NotYet, Comes, StaysAway)

// The present run of an offer by rules, or the last one if `isEnd`.
struct EventSave {
  FIELDS(EventSave)
  int eventId = 0;                     // The rule that runs.
  int eventLink = 0;                   // The rule whose content the offer shows. Usually the same one.
  std::string eventName;               // The id of this run.
  int64_t startTime = 0, endTime = 0;  // On the player's wall clock.
  eOfferDraw draw = eOfferDraw::NotYet;  // Drawn once in each run, when all other conditions hold.
  bool canTrigger = false;               // The offer has been triggered.
  bool isNew = true;                   // The offer's manager hasn't been given this run yet.
  bool isBought = false, isEnd = false;
  int endLevel = -1, endDay = -1;  // The player's newest level when the last run ended, and the day of its planned end.

  bool IsOnSale() const { return !isNew && !isBought && !isEnd; }
  // The run's time is over, or its rule is gone.
  void Close() {
    eventLink = 0;
    isEnd = true;
  }
};

struct LiveOpsEventSave {
  FIELDS(LiveOpsEventSave)
  std::vector<std::string> onetimeList;  // LiveOpsEventData::onetimeId of offers that never come again.
  std::string table;                     // The last table of rules that could be read.
  Map<eDynamicEventType, EventSave> activeEventDict;
};

struct DynamicLiveOpsDataSave {
  FIELDS(DynamicLiveOpsDataSave)
  std::vector<LocalDynamicLiveOpsInfo> infos;
  LiveOpsUserProfile profileData;
  LiveOpsEventSave liveopsEventData;
};
