// ConfigGiftBestLevel.h: gifts for levels that are reached for the first time. Rows of one level are one gift.
#pragma once
#include "framework/core/SheetTable.h"
#include "startup/config/PrimitiveRewardInfo.h"

struct ConfigGiftBestLevelRecord {
  FIELDS(ConfigGiftBestLevelRecord)
  std::string content;
  int level = 0;
  ePrimitiveRewardType rewardType = ePrimitiveRewardType::None;
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

class ConfigGiftBestLevel : public SheetTable<ConfigGiftBestLevelRecord, &ConfigGiftBestLevelRecord::level> {
  FIELDS(ConfigGiftBestLevel)
};
