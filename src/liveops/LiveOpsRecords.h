// LiveOpsRecords.h: what the live-ops systems keep of a player.
#pragma once
#include "liveops/DynamicLiveOpsInfo.h"

// His habits, by which the rules sort players. Times are seconds on the player's clock, 0 is never.
struct LiveOpsUserProfile {
  FIELDS(LiveOpsUserProfile)
  int64_t firstPlayTime = 0, firstPayTime = 0, lastPayTime = 0;
  int64_t lastMonthUpdate = 0;                      // start of the 30 days that are counted now
  float totalPrice = 0, maxPricePay = 0;            // in the reference currency
  int monthPayCount = 0, lastMonthPayCount = 0;     // purchases in these 30 days, and in those before
  int64_t firstWatchRVTime = 0, lastWatchRVTime = 0;
  int totalWatchRV = 0, totalWatchRVDay = 0, maxWatchRVDay = 0;  // videos: ever, today, and on the best day
  int64_t lastOpenGameTime = 0, lastCloseGameTime = 0;
};

// A live-op on this device.
struct LocalDynamicLiveOpsInfo {
  FIELDS(LocalDynamicLiveOpsInfo)
  DynamicLiveOpsInfo config;
  eEventStatus status = eEventStatus::Unknown;
  std::string storedDataName;  // of the content that is here; empty when there is none
};

// Where an offer stands that the live-ops manager starts.
struct EventSave {
  FIELDS(EventSave)
  int eventId = 0, eventLink = 0;       // the rule that runs, and the one whose content it shows
  std::string eventName;                // of this run
  int64_t startTime = 0, endTime = 0;   // on the player's clock
  bool canTrigger = false;              // has been triggered
  bool isNew = true;                    // its manager has not been told yet
  bool isBought = false, isEnd = false;
  int endLevel = -1, endDay = -1;       // the level on which it ended, and its last day as planned
};

struct LiveOpsEventSave {
  FIELDS(LiveOpsEventSave)
  std::vector<std::string> onetimeList;  // offers that never come again
  std::string table;                     // of the rules that hold; a newer one that can't be read changes nothing
  Map<eDynamicEventType, EventSave> activeEventDict;
};

struct DynamicLiveOpsDataSave {
  FIELDS(DynamicLiveOpsDataSave)
  std::vector<LocalDynamicLiveOpsInfo> infos;
  LiveOpsUserProfile profileData;
  LiveOpsEventSave liveopsEventData;
};
