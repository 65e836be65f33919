/*
 * Names the enumerators and fields of the piggy bank's settings for the reflection macros; there
 * is no logic here.
 */
#include "config/PiggyBankConfig.h"

ENUM_NAMES(eShowPiggyBankPopupType)
ENUM_NAMES(eShowPiggyBankPlace)
FIELDS_OF(PiggyBankConfigItem, valueStar, rewardAmount)
FIELDS_OF(ShowPiggyBankConfig, targetShow, everyValueLevel, showType, placeType)
FIELDS_OF(PiggyBankConfig, Data, DataShow, DurationEvent, OnlevelEnablePiggyBank, MaxCoin, MinCoin, grayMat, ActiveOnColor,
          ActiveOffColor, halfCoinTagMat, fullCoinTagMat)
