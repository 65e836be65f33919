// ConfigGiftBestLevel.cpp: picks rows out of the table of gifts.
#include "config/ConfigGiftBestLevel.h"

#include "player/GameData.h"

// Filters the rows of gifts by level, each time in one pass; two of the three methods rely on
// sorted rows.
FIELDS_OF(ConfigGiftBestLevelRecord, content, level, rewardType, amount, addType)
FIELDS_OF(ConfigGiftBestLevel, records)

ConfigGiftBestLevel::Records ConfigGiftBestLevel::GetListDataByDifferentType(const Records& listData) {
  Records firsts;
  // Compares only with the last row kept: levels 5, 5, 10 give two rows, but 5, 10, 5 would give
  // three.
  for (const ConfigGiftBestLevelRecord& row : listData)
    if (firsts.empty() || firsts.back().level != row.level) firsts.push_back(row);
  return firsts;
}

ConfigGiftBestLevel::Records ConfigGiftBestLevel::GetListDataByLevel(const Records& listData, int level) {
  Records rows;
  std::ranges::copy_if(listData, std::back_inserter(rows), [level](const auto& row) { return row.level == level; });
  return rows;
}

std::string ConfigGiftBestLevel::GetBestLevelContent(const Records& listData) {
  std::string best;
  // Later rows overwrite earlier ones: with gifts at 10, 20 and 30, and 25 as the highest level
  // played, "20" remains.
  for (const ConfigGiftBestLevelRecord& row : listData)
    if (row.level <= GameData::I->MaxLevelPlayed()) best = std::to_string(row.level);
  return best;
}
