/*
 * Ties the values of two enums and the fields of the subscription records to their names: booster
 * items, sign-up rewards, shown items and the config itself.
 */
#include "startup/config/SubScriptionConfig.h"

NAMES_OF(eSubShowItemMenuType, None, Popup, Bundle)
NAMES_OF(eSubShowItemType, None, RoyalCollection, DailyBonusCoin, FreeBooster, DoubleDaily, RemoveAds, EpicAvatar)
FIELDS_OF(SubScriptionConfigItem, Day, Booster_Type, Booster_Amount)
FIELDS_OF(SubSighUpRewardConfig, rewardType, amount, addType)
FIELDS_OF(SubScriptionItemShowConfig, menuType, showTopType, listShowBottomType)
FIELDS_OF(SubScriptionConfig, Data, DataSighUpRewardOld, DataSighUpRewardNew, DataShowItem)
