// RewardInChestItem.cpp: makes an item for each reward of a chest.
#include "menus/home/RewardInChestItem.h"

#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"

FIELDS_OF(RewardInChestItem, rewardCointainRect)

void RewardInChestItem::UpdateUI(const std::vector<PrimitiveRewardInfo>& rewardInfors) {
  constexpr float NARROWEST_ITEM = 175;
  GlobalRewards::UpdateRewardItemChest(rewardInfors, lstRewardItem, rewardCointainRect, {.minXSize = NARROWEST_ITEM});
  // Item i shows reward i, so the call above must leave no more items than there are rewards.
  // Otherwise this would read past the end of rewardInfors.
  for (size_t i = 0; i < lstRewardItem.size(); i++) lstRewardItem[i]->SetUI(rewardInfors[i]);
}
