// RewardInChestItem.h: a row with the rewards that a chest holds.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/rewards/GlobalRewards.h"

class RewardInChestItem : public BaseUIComp {
  FIELDS(RewardInChestItem)
  Ref<Object> rewardCointainRect;  // the room for the row
  void UpdateUI(const std::vector<PrimitiveRewardInfo>& rewardInfors);

 private:
  GlobalRewards::Items lstRewardItem;
};
