// ConfigDailyBonusChange.cpp: draws the nine cards, and what the player gets.
#include "events/dailybonus/ConfigDailyBonusChange.h"

#include <cassert>

#include "config/rewards/RewardKeepers.h"
#include "engine/core/Random.h"
#include "events/dailybonus/DailyBonusHelper.h"

// Deals a random set of cards from the table, draws one row by its chance, and can put a given row
// at a given position. The methods take their rows as arguments and keep no state between calls. A
// deal can come back empty, which the draw by chance doesn't accept.
FIELDS_OF(ConfigDailyBonusChangeRecord, content, rewardType, amount, addType, cardId, percentShow, isSpecial)
FIELDS_OF(ConfigDailyBonusChange, records)

bool ConfigDailyBonusChangeRecord::IsCard() const { return RewardKeepers::HasCard(cardId); }
PrimitiveRewardInfo ConfigDailyBonusChangeRecord::Reward() const {
  return DailyBonusHelper::AsShown({PrimitiveRewardInfo(rewardType, amount, addType)}).at(0);
}

ConfigDailyBonusChange::Records ConfigDailyBonusChange::GetListConfigDataRandom(Records rows) {
  // Shuffled before the golden cards are counted, so that chance decides which of them stay within
  // the limit.
  Random::Game().Shuffle(rows);
  size_t goldenCards = 0;
  std::erase_if(rows, [&goldenCards](const ConfigDailyBonusChangeRecord& row) {
    if (!row.isSpecial) return false;
    goldenCards++;
    return goldenCards > maxYellowCard;
  });
  if (rows.size() < CARDS) return {};
  rows.resize(CARDS);
  return rows;
}

const ConfigDailyBonusChangeRecord& ConfigDailyBonusChange::GetConfigByRandomPercent(const Records& rows) {
  assert(!rows.empty());
  // Each row takes its share off the number: with shares of 50, 30 and 20, a draw of 65 leaves 15,
  // then -15, so the second row wins. If the shares add up to less than 100, the last row gets the
  // rest.
  float percent = Random::Game().Range(0.0f, 100.0f);
  for (const ConfigDailyBonusChangeRecord& row : rows) {
    percent -= row.percentShow;
    if (percent < 0) return row;
  }
  return rows.back();
}

ConfigDailyBonusChange::Records ConfigDailyBonusChange::GetReListConfig(Records list, const ConfigDailyBonusChangeRecord& row,
                                                                        int index) {
  // Taking out the row's first match keeps the length: moving the card at 7 to 2 shifts those from
  // 2 to 6 by one. Without a match, a full list loses its last card.
  auto same = std::ranges::find(list, row.content, &ConfigDailyBonusChangeRecord::content);
  if (same != list.end()) list.erase(same);
  list.insert(list.begin() + std::min(index, int(list.size())), row);
  list.resize(std::min(list.size(), CARDS));
  return list;
}
