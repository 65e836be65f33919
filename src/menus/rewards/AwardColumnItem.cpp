/*
 * Fills a fixed column of widgets from a list; rewards beyond the last widget are left out.
 */
#include "menus/rewards/AwardColumnItem.h"

#include "menus/rewards/RewardItemBase.h"

FIELDS_OF(AwardColumnItem, ItemReward, ImgPlus)

void AwardColumnItem::SetUI(const std::vector<PrimitiveRewardInfo>& infos) {
  for (size_t i = 0; i < ItemReward.size(); i++) {
    const bool isNeeded = i < infos.size();
    ItemReward[i]->SetActive(isNeeded);
    if (isNeeded) ItemReward[i]->SetUI(infos[i]);
  }
  // Three rewards leave signs 0 and 1 on.
  for (size_t i = 0; i < ImgPlus.size(); i++) ImgPlus[i]->SetActive(i + 1 < infos.size());
}
