// ChestRewardItem.h: shows the reward as a chest.
#pragma once
#include "menus/rewards/RewardItemBase.h"

class ChestItem;

class ChestRewardItem : public RewardItemBase {
  FIELDS(ChestRewardItem)
  Ref<ChestItem> chestItem;

 protected:
  void ShowReward(bool updateImg) override;
};
