// TableVersions.cpp: looks for each row of the last version in the new one.
#include "liveops/tables/TableVersions.h"

#include <set>

#include "engine/core/Text.h"
#include "liveops/tables/RewardTable.h"

using Goods = RewardTable::Goods;
using WrittenReward = RewardTable::WrittenReward;

namespace {
struct RowOfTable {
  const RewardTable& table;
  size_t row;

  const std::string& Cell(size_t column) const { return table.Cell(row, column); }
  std::vector<WrittenReward> Rewards(const Goods& columns) const { return table.RewardsIn(row, columns); }
};

// The column of `table` that has the same name as this column of `last`.
size_t SameColumn(const RewardTable& table, const RewardTable& last, size_t lastColumn) {
  return table.Column(last.rows[0][lastColumn]);
}

bool GivesAtLeast(const WrittenReward& reward, const WrittenReward& last) {
  return Text::Same(reward.kind, last.kind) && Text::Same(reward.way, last.way) && reward.Count() >= last.Count();
}

// True if `row` gives at least what `last` gives by these columns of the last version.
bool HasGoodsOf(const RowOfTable& row, const RowOfTable& last, const Goods& lastColumns) {
  const Goods columns = {SameColumn(row.table, last.table, lastColumns.kind), SameColumn(row.table, last.table, lastColumns.amount),
                         SameColumn(row.table, last.table, lastColumns.way)};
  const std::vector<WrittenReward> rewards = row.Rewards(columns);
  const std::vector<WrittenReward> lastRewards = last.Rewards(lastColumns);
  for (size_t i = 0; i < lastRewards.size(); i++) {
    if (!lastRewards[i].GivesAnything()) continue;
    const bool isHere = i < rewards.size() && GivesAtLeast(rewards[i], lastRewards[i]);
    if (!isHere) return false;
  }
  return true;
}

// True if `row` has everything that `last` has: the same goods or more, and the same in all other cells.
bool HasAllOf(const RowOfTable& row, const RowOfTable& last) {
  std::set<size_t> comparedColumns;
  for (const Goods& columns : last.table.goods) {
    if (!columns.AreComplete()) continue;
    if (!HasGoodsOf(row, last, columns)) return false;
    comparedColumns.insert({columns.kind, columns.amount, columns.way});
  }
  for (size_t lastColumn = 0; lastColumn < last.table.rows[0].size(); lastColumn++) {
    const std::string& lastCell = last.Cell(lastColumn);
    if (comparedColumns.contains(lastColumn) || lastCell.empty()) continue;
    const size_t column = SameColumn(row.table, last.table, lastColumn);
    if (column == RewardTable::NONE || row.Cell(column) != lastCell) return false;
  }
  return true;
}
}  // namespace

bool TableVersions::OnlyAdds(const RewardTable& table, const RewardTable& last) {
  size_t row = RewardTable::FIRST_ROW;
  for (size_t lastRow = RewardTable::FIRST_ROW; lastRow < last.end; lastRow++) {
    while (row < table.end && !HasAllOf({table, row}, {last, lastRow})) row++;
    if (row >= table.end) return false;
    row++;  // Each row stands for one row of the last table.
  }
  return true;
}
