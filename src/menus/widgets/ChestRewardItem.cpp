/*
 * Shows a chest reward by giving `chestItem` the chest type converted from `Type`.
 */
#include "menus/widgets/ChestRewardItem.h"

#include "config/ePrimitiveRewardType.h"
#include "menus/widgets/ChestItem.h"

FIELDS_OF(ChestRewardItem, chestItem)

void ChestRewardItem::ShowReward(bool) { chestItem->SetUI(ConvertToChestType(Type)); }
