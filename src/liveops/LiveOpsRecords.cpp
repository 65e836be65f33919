/*
 * Names the members of the saved live-ops records, one FIELDS_OF line for each struct that
 * declares FIELDS, so a new member that must be kept needs its name here too.
 */
#include "liveops/LiveOpsRecords.h"

FIELDS_OF(LiveOpsUserProfile, firstPlayTime, firstPayTime, lastPayTime, lastMonthUpdate, totalPrice, maxPricePay, monthPayCount,
          lastMonthPayCount, firstWatchRVTime, lastWatchRVTime, totalWatchRV, totalWatchRVDay, maxWatchRVDay, lastOpenGameTime,
          lastCloseGameTime)
FIELDS_OF(LocalDynamicLiveOpsInfo, config, status, storedDataName)
FIELDS_OF(EventSave, eventId, eventLink, eventName, startTime, endTime, canTrigger, isNew, isBought, isEnd, endLevel, endDay)
FIELDS_OF(LiveOpsEventSave, onetimeList, table, activeEventDict)
FIELDS_OF(DynamicLiveOpsDataSave, infos, profileData, liveopsEventData)
