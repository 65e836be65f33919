// PinatasConfig.h: the table of the piñata's gifts. A gift may hold several rewards; then it has a row for each, and all
// these rows name the same place on the bar (`hookPoint`).
#pragma once
#include "liveops/tables/EventItemInfo.h"

struct PinatasConfigRecord {
  FIELDS(PinatasConfigRecord)
  int requireToken = 0;  // The candies that the gift needs.
  float hookPoint = 0;   // Its place on the bar, from 0 to 1.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

namespace PinatasConfig {
// The rows of the gift that stands at this place.
std::vector<PinatasConfigRecord> GetListDataByPointHook(const std::vector<PinatasConfigRecord>& list, float hookPoint);
// The first row of each gift.
std::vector<PinatasConfigRecord> GetListDataByDifferentType(const std::vector<PinatasConfigRecord>& list);
// The place of the first gift that stands at `percent` (0 to 1) or behind it; 1 after the last gift.
float GetHookPoint(const std::vector<PinatasConfigRecord>& list, float percent);
// How far so many candies fill the bar, from 0 to 1: evenly from one gift to the next.
float GetFill(const std::vector<PinatasConfigRecord>& list, float candy);
std::vector<PrimitiveRewardInfo> GetRewards(const std::vector<PinatasConfigRecord>& list, float hookPoint);
}  // namespace PinatasConfig
