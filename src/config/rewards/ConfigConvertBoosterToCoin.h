// ConfigConvertBoosterToCoin.h: how many coins the player gets in place of a booster that isn't unlocked yet.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/core/SheetTable.h"

enum class BoosterType : int;
NAMES(BoosterType)

struct ConfigConvertBoosterToCoinRecord {
  FIELDS(ConfigConvertBoosterToCoinRecord)
  BoosterType boosterType{-1};  // none
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int converCoin = 0;  // for one booster, or for one minute in which it would be free
};

class ConfigConvertBoosterToCoin
    : public SheetTable<ConfigConvertBoosterToCoinRecord, &ConfigConvertBoosterToCoinRecord::boosterType> {
  FIELDS(ConfigConvertBoosterToCoin)

  // `amount` is a number of boosters, or of seconds. Returns 0 for a booster that isn't listed.
  static int ConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount,
                                  const std::vector<ConfigConvertBoosterToCoinRecord>& listConfig);
};
