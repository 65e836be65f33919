/*
 * Names the enumerators and fields of the club's settings for the reflection macros, and has no
 * logic of its own.
 */
#include "config/SubScriptionConfig.h"

ENUM_NAMES(eSubShowItemMenuType)
ENUM_NAMES(eSubShowItemType)
FIELDS_OF(SubScriptionConfigItem, Day, Booster_Type, Booster_Amount)
FIELDS_OF(SubSighUpRewardConfig, rewardType, amount, addType)
FIELDS_OF(SubScriptionItemShowConfig, menuType, showTopType, listShowBottomType)
FIELDS_OF(SubScriptionConfig, Data, DataSighUpRewardOld, DataSighUpRewardNew, DataShowItem)
