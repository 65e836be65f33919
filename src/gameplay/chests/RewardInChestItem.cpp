/*
 * Hands the item list and its container to GlobalRewards, then draws reward i on item i, so items
 * must never outnumber rewards.
 */
#include "gameplay/chests/RewardInChestItem.h"

#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(RewardInChestItem, rewardCointainRect)

void RewardInChestItem::UpdateUI(const std::vector<PrimitiveRewardInfo>& rewardInfors) {
  GlobalRewards::UpdateRewardItemChest(rewardInfors, lstRewardItem, rewardCointainRect, {.minXSize = 175});
  for (size_t i = 0; i < lstRewardItem.size(); i++) lstRewardItem[i]->SetUI(rewardInfors[i]);
}
