// AwardColumnItem.h: several rewards below each other.
#pragma once
#include "framework/ui/BaseUIComp.h"

class RewardItemBase;
struct PrimitiveRewardInfo;

class AwardColumnItem : public BaseUIComp {
  FIELDS(AwardColumnItem)
  std::vector<Ref<RewardItemBase>> ItemReward;
  std::vector<Ref<Object>> ImgPlus;  // the signs between two rewards
  void SetUI(const std::vector<PrimitiveRewardInfo>& infos);
};
