// PinatasConfig.cpp: finds gifts in the piñata's table, and works out how far the candies fill the bar.
#include "events/pinatas/PinatasConfig.h"

#include "engine/core/Math.h"

// Reads the piñata's table, in which neighbouring rows with the same `hookPoint` make up one gift.
// GetListDataByDifferentType reduces the table to one row per gift, and the bar and its marks are
// worked out from that; GetRewards goes back to all rows of a gift. Nothing is sorted here, so the
// rows have to come in rising order of place and of candies.
FIELDS_OF(PinatasConfigRecord, requireToken, hookPoint, rewardType, amount, addType)

using PinataRows = std::vector<PinatasConfigRecord>;

PinataRows PinatasConfig::GetListDataByPointHook(const PinataRows& list, float hookPoint) {
  PinataRows rowsOfGift;
  for (const PinatasConfigRecord& record : list)
    if (record.hookPoint == hookPoint) rowsOfGift.push_back(record);
  return rowsOfGift;
}

PinataRows PinatasConfig::GetListDataByDifferentType(const PinataRows& list) {
  PinataRows gifts;
  for (const PinatasConfigRecord& record : list) {
    // Only the gift kept last is compared, so places 0.3, 0.3, 0.6 give two gifts, but 0.3, 0.6,
    // 0.3 would give three.
    const bool isNextGift = gifts.empty() || gifts.back().hookPoint != record.hookPoint;
    if (isNextGift) gifts.push_back(record);
  }
  return gifts;
}

float PinatasConfig::GetHookPoint(const PinataRows& list, float percent) {
  for (const PinatasConfigRecord& gift : GetListDataByDifferentType(list))
    if (gift.hookPoint >= percent) return gift.hookPoint;
  return 1;
}

float PinatasConfig::GetFill(const PinataRows& list, float candy) {
  float lastNeed = 0, lastPlace = 0;
  for (const PinatasConfigRecord& gift : GetListDataByDifferentType(list)) {
    const float need = float(gift.requireToken);
    // With gifts at 0.25 for 10 candies and 0.75 for 30, 20 candies are half of the second stretch
    // and fill the bar to 0.5. The divisor is above zero, since earlier gifts were passed only
    // with `candy` at or above their need.
    if (candy < need) return Lerp(lastPlace, gift.hookPoint, (candy - lastNeed) / (need - lastNeed));
    lastNeed = need;
    lastPlace = gift.hookPoint;
  }
  return lastPlace;
}

std::vector<PrimitiveRewardInfo> PinatasConfig::GetRewards(const PinataRows& list, float hookPoint) {
  std::vector<PrimitiveRewardInfo> rewards = ::GetRewards(GetListDataByPointHook(list, hookPoint));
  std::erase_if(rewards, [](const PrimitiveRewardInfo& reward) { return !reward.GivesAnything(); });
  return rewards;
}
