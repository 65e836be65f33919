/*
 * Shows a chest as a reward by turning its type into a look.
 */
#include "menus/rewards/ChestRewardItem.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "menus/rewards/ChestItem.h"

FIELDS_OF(ChestRewardItem, chestItem)

void ChestRewardItem::ShowReward(bool) { chestItem->SetUI(ConvertToChestType(Type)); }
