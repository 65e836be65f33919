/*
 * Registers the fields of the daily bonus, of which rewardSpecial is optional.
 */
#include "config/DailyBonusConfig.h"

FIELDS_OF(DailyBonusConfigItem, id, rewardItems, Optional(rewardSpecial))
FIELDS_OF(DailyBonusConfig, itemBG_Normal, itemBG_Selected, itemBG_Special, Normal_Color, BigSize_Color, Special_Color, Data)
