// RewardInChestItem.h: what a chest holds, side by side.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/widgets/GlobalRewards.h"

class RewardInChestItem : public BaseUIComp {
  FIELDS(RewardInChestItem)
  Ref<Object> rewardCointainRect;
  void UpdateUI(const std::vector<PrimitiveRewardInfo>& rewardInfors);

 private:
  GlobalRewards::Items lstRewardItem;
};
