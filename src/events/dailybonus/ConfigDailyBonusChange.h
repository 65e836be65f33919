// ConfigDailyBonusChange.h: what lies under the cards to pick from, and how often each is drawn.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/core/SheetTable.h"

struct ConfigDailyBonusChangeRecord {
  FIELDS(ConfigDailyBonusChangeRecord)
  std::string content;
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int cardId = -1;        // a card of the collection
  float percentShow = 0;  // of 100
  bool isSpecial = false; // a golden card

  bool IsCard() const;  // else it is the reward
  PrimitiveRewardInfo Reward() const;
};

class ConfigDailyBonusChange : public SheetTable<ConfigDailyBonusChangeRecord, &ConfigDailyBonusChangeRecord::content> {
  FIELDS(ConfigDailyBonusChange)
  using Records = std::vector<ConfigDailyBonusChangeRecord>;
  static constexpr size_t CARDS = 9, maxYellowCard = 1;
  // Different ones for all cards, at most one of them golden; none when there are too few.
  static Records GetListConfigDataRandom(Records rows);
  static const ConfigDailyBonusChangeRecord& GetConfigByRandomPercent(const Records& rows);
  // The same cards, with this one at the place that was picked.
  static Records GetReListConfig(Records list, const ConfigDailyBonusChangeRecord& row, int index);
};
