// RewardTable.Slips.cpp: which rows give less than they name.
#include "liveops/tables/RewardTable.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"

bool RewardTable::WrittenReward::NamesGoods() const {
  return Parse<ePrimitiveRewardType>(kind, true).value_or(ePrimitiveRewardType::None) != ePrimitiveRewardType::None;
}

bool RewardTable::WrittenReward::GivesAnything() const {
  return Count() > 0 && NamesGoods() && Parse<ePrimitiveRewardAddType>(way, true).has_value();
}

// Some rows belong together as one prize of several rewards. A row that lists its goods in one cell, or in several groups of
// columns, is always a prize of its own.
bool RewardTable::AreOnePrize(const Place& place, const Place& other) const {
  if (place.row == other.row)
    return place.columns.kind == other.columns.kind || (place.columns.isNumbered && other.columns.isNumbered);
  const bool isEachRowPrize = goods.size() != 1 || Text::Contains(rows[0][goods[0].kind], "list", true);
  if (isEachRowPrize) return false;
  // If the first column names the reward itself, nothing tells the rows apart, and the whole table is one prize.
  const bool isTableOnePrize = goods[0].kind == 0;
  return isTableOnePrize || Cell(place.row, 0) == Cell(other.row, 0);
}

// ---- Slips

std::string RewardTable::SlipOf(size_t row, const Goods& columns) const {
  if (!columns.AreComplete()) return "";
  const std::string& kindCell = Cell(row, columns.kind);
  const std::string& amountCell = Cell(row, columns.amount);
  const bool isEmpty = kindCell.empty() && amountCell.empty();  // Another column, or a chest, says what the row gives.
  if (isEmpty) return "";

  const std::string& kindName = rows[0][columns.kind];
  const std::string& amountName = rows[0][columns.amount];
  auto count = [](const std::string& cell) { return Text::Split(cell, ';').size(); };
  const size_t kinds = count(kindCell), amounts = count(amountCell), ways = count(Cell(row, columns.way));
  if (kinds != amounts || kinds != ways)
    return Text::Format("{0} kinds, {1} amounts and {2} ways stand in {3}; there must be as many of each", kinds, amounts, ways,
                        kindName);
  for (const WrittenReward& reward : RewardsIn(row, columns)) {
    if (reward.kind.empty() && reward.Count() > 0) return reward.amount + " of nothing: " + kindName + " is empty";
    if (reward.NamesGoods() && reward.Count() == 0 && !NamesChest(row, columns))
      return amountName + " is \"" + reward.amount + "\", so " + reward.kind + " gives nothing; from 1 on";
  }
  return "";
}
