// ConfigDailyBonusChange.h: what can lie under the nine cards of DailyBonusChangeManager, and how often each thing is drawn.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/core/SheetTable.h"

struct ConfigDailyBonusChangeRecord {
  FIELDS(ConfigDailyBonusChangeRecord)
  std::string content;
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int cardId = -1;         // A card of the player's collection. Unknown ones are replaced by the reward above.
  float percentShow = 0;   // How often it is drawn, in percent.
  bool isSpecial = false;  // The card is golden.

  bool IsCard() const;
  PrimitiveRewardInfo Reward() const;
};

class ConfigDailyBonusChange : public SheetTable<ConfigDailyBonusChangeRecord, &ConfigDailyBonusChangeRecord::content> {
  FIELDS(ConfigDailyBonusChange)
  using Records = std::vector<ConfigDailyBonusChangeRecord>;
  static constexpr size_t CARDS = 9, maxYellowCard = 1;
  // Draws what the nine cards show: different things, at most one of them golden. Empty if the table has too few.
  static Records GetListConfigDataRandom(Records rows);
  // Draws what the player gets.
  static const ConfigDailyBonusChangeRecord& GetConfigByRandomPercent(const Records& rows);
  // The shown cards, with `row` moved or added to the place that the player has picked.
  static Records GetReListConfig(Records list, const ConfigDailyBonusChangeRecord& row, int index);
};
