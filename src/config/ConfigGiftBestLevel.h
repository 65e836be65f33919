// ConfigGiftBestLevel.h: gifts for reaching certain levels. The rows are sorted by
// level, and all rows of one level are one gift.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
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
  // The highest level with a gift that the player has reached, as text, or "" if there is none.
  static std::string GetBestLevelContent(const Records& listData);
};
