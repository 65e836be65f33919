#include "events/pinatas/PinatasConfig.h"

#include "engine/core/Math.h"

FIELDS_OF(PinatasConfigRecord, requireToken, hookPoint, rewardType, amount, addType)

using Records = std::vector<PinatasConfigRecord>;

Records PinatasConfig::GetListDataByPointHook(const Records& list, float hookPoint) {
  Records gift;
  for (const PinatasConfigRecord& record : list)
    if (record.hookPoint == hookPoint) gift.push_back(record);
  return gift;
}

Records PinatasConfig::GetListDataByDifferentType(const Records& list) {
  Records gifts;
  float last = -1;
  for (const PinatasConfigRecord& record : list)
    if (std::exchange(last, record.hookPoint) != record.hookPoint) gifts.push_back(record);
  return gifts;
}

float PinatasConfig::GetHookPoint(const Records& list, float percent) {
  for (const PinatasConfigRecord& gift : GetListDataByDifferentType(list))
    if (gift.hookPoint >= percent) return gift.hookPoint;
  return 1;
}

float PinatasConfig::GetFill(const Records& list, float candy) {
  float from = 0, fill = 0;
  for (const PinatasConfigRecord& gift : GetListDataByDifferentType(list)) {
    float need = float(gift.requireToken);
    if (candy < need) return Lerp(fill, gift.hookPoint, (candy - from) / (need - from));
    from = need;
    fill = gift.hookPoint;
  }
  return fill;
}

std::vector<PrimitiveRewardInfo> PinatasConfig::GetRewards(const Records& list, float hookPoint) {
  std::vector<PrimitiveRewardInfo> rewards;
  for (const PinatasConfigRecord& record : GetListDataByPointHook(list, hookPoint))
    rewards.emplace_back(record.rewardType, record.amount, record.addType);
  return rewards;
}
