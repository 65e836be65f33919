/*
 * Ties the values of the piggy bank's two enums and the fields of its three config records to
 * their names.
 */
#include "startup/config/PiggyBankConfig.h"

NAMES_OF(eShowPiggyBankPopupType, None, Half, Full, Three_Level, Win_Two_Levels_In_Session)
NAMES_OF(eShowPiggyBankPlace, None, Main, InGame)
FIELDS_OF(PiggyBankConfigItem, valueStar, rewardAmount)
FIELDS_OF(ShowPiggyBankConfig, targetShow, everyValueLevel, showType, placeType)
FIELDS_OF(PiggyBankConfig, Data, DataShow, DurationEvent, OnlevelEnablePiggyBank, MaxCoin, MinCoin, grayMat, ActiveOnColor,
          ActiveOffColor, halfCoinTagMat, valueHalfCoinTag, fullCoinTagMat, valueFullCoinTag)
