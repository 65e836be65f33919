/*
 * Lists by name the fields of the live-ops records, and converts the habits that the server keeps
 * into the game's own record. DynamicLiveOpsDataSave is the outermost record and holds the others:
 * the content on this device, the habits and the runs of offers.
 */
#include "liveops/rules/LiveOpsRecords.h"

#include "services/messages/ProfileRecords.h"

ENUM_NAMES(eOfferDraw)
FIELDS_OF(LiveOpsUserProfile, firstPlayTime, firstPayTime, lastPayTime, lastMonthUpdate, totalPrice, maxPricePay, monthPayCount,
          lastMonthPayCount, firstWatchRVTime, lastWatchRVTime, totalWatchRV, totalWatchRVDay, maxWatchRVDay, lastOpenGameTime,
          lastCloseGameTime)
FIELDS_OF(LocalDynamicLiveOpsInfo, config, status, storedDataName)
FIELDS_OF(EventSave, eventId, eventLink, eventName, startTime, endTime, draw, canTrigger, isNew, isBought, isEnd, endLevel, endDay)
FIELDS_OF(LiveOpsEventSave, onetimeList, table, activeEventDict)
FIELDS_OF(DynamicLiveOpsDataSave, infos, profileData, liveopsEventData)

LiveOpsUserProfile LiveOpsUserProfile::FromServer(const ProfileStatDataInfo& stat) {
  // Builds a fresh record from the server's values alone, without merging in local ones. C++ wants
  // these names in the order in which the struct declares them. A field left out here would
  // silently get its default, so a new habit must be added here as well as to the list above.
  return {.firstPlayTime = stat.firstPlayTime,
          .firstPayTime = stat.firstPayTime,
          .lastPayTime = stat.lastPayTime,
          .lastMonthUpdate = stat.lastMonthUpdate,
          .totalPrice = stat.totalPrice,
          .maxPricePay = stat.maxPricePay,
          .monthPayCount = stat.monthPayCount,
          .lastMonthPayCount = stat.lastMonthPayCount,
          .firstWatchRVTime = stat.firstRVTime,
          .lastWatchRVTime = stat.lastRVTime,
          .totalWatchRV = stat.totalRV,
          .totalWatchRVDay = stat.totalRVDay,
          .maxWatchRVDay = stat.maxRVDay,
          .lastOpenGameTime = stat.lastOpenTime,
          .lastCloseGameTime = stat.lastCloseTime};
}
