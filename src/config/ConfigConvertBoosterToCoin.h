// ConfigConvertBoosterToCoin.h: what boosters are worth that the player can't use yet.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/core/SheetTable.h"

enum class BoosterType : int;
NAMES(BoosterType)

struct ConfigConvertBoosterToCoinRecord {
  FIELDS(ConfigConvertBoosterToCoinRecord)
  BoosterType boosterType{-1};  // none
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int converCoin = 0;  // for one, or for one minute
};

class ConfigConvertBoosterToCoin
    : public SheetTable<ConfigConvertBoosterToCoinRecord, &ConfigConvertBoosterToCoinRecord::boosterType> {
  FIELDS(ConfigConvertBoosterToCoin)

  // 0 for what is not listed.
  static int ConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount,
                                  const std::vector<ConfigConvertBoosterToCoinRecord>& listConfig);
};
