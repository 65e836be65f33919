// PinatasConfig.h: the gifts of the piñata, by the candies that each needs. Rows with one place on the bar are one gift.
#pragma once
#include "config/PrimitiveRewardInfo.h"

struct PinatasConfigRecord {
  FIELDS(PinatasConfigRecord)
  int requireToken = 0;  // candies
  float hookPoint = 0;   // on the bar, 0 to 1
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

namespace PinatasConfig {
std::vector<PinatasConfigRecord> GetListDataByPointHook(const std::vector<PinatasConfigRecord>& list, float hookPoint);
std::vector<PinatasConfigRecord> GetListDataByDifferentType(const std::vector<PinatasConfigRecord>& list);  // one for each gift
float GetHookPoint(const std::vector<PinatasConfigRecord>& list, float percent);  // the next one; 1 after the last
// How far so many candies fill the bar: evenly from one gift to the next.
float GetFill(const std::vector<PinatasConfigRecord>& list, float candy);
std::vector<PrimitiveRewardInfo> GetRewards(const std::vector<PinatasConfigRecord>& list, float hookPoint);
}  // namespace PinatasConfig
