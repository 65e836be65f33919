// ConfigGiftBestLevel.h: gifts for levels that are reached for the first time, in ascending order. Rows of one level are one gift.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/core/SheetTable.h"

struct ConfigGiftBestLevelRecord {
  FIELDS(ConfigGiftBestLevelRecord)
  std::string content;
  int level = 0;
  ePrimitiveRewardType rewardType{-1};  // none
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

class ConfigGiftBestLevel : public SheetTable<ConfigGiftBestLevelRecord, &ConfigGiftBestLevelRecord::level> {
  FIELDS(ConfigGiftBestLevel)
  using Records = std::vector<ConfigGiftBestLevelRecord>;
  static Records GetListDataByDifferentType(const Records& listData);  // the first row of each gift
  static Records GetListDataByLevel(const Records& listData, int level);
  // The highest of these levels that the player has reached; "" when there is none.
  static std::string GetBestLevelContent(const Records& listData);
};
