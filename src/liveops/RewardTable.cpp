// RewardTable.cpp: finds the columns that give something, rows with slips, and what a new version of a table takes away.
#include "liveops/RewardTable.h"

#include <set>

#include "config/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"

RewardTable::RewardTable(std::string_view csv) : rows(Tables::Split(csv, {.isByLine = true})) {
  end = std::min(FIRST_ROW, rows.size());
  while (end < rows.size() && !rows[end].empty() && !rows[end][0].empty()) end++;
  goods = FindGoods();
}

const std::string& RewardTable::Cell(size_t row, size_t column) const {
  static const std::string EMPTY;
  return column < rows[row].size() ? rows[row][column] : EMPTY;
}

size_t RewardTable::Column(std::string_view name) const {
  for (size_t i = 0; i < rows[0].size(); i++)
    if (Text::Same(rows[0][i], name)) return i;
  return NONE;
}

// ---- Columns

// What is left of a column's name without `part`. It is the same for columns that belong together: "reward1Type",
// "reward1Amount" and "reward1AddType" are all "reward1", and "rewardType", "amount" and "addType" are all "".
static std::string StemOf(const std::string& column, const std::string& part) {
  std::string name = Text::Lower(column);
  const size_t at = name.find(part);
  if (at != std::string::npos) name.erase(at, part.size());
  if (name.starts_with("listreward")) name = "list";
  return name == "reward" ? "" : name;
}

// Does the column name kinds of rewards?
static bool IsKindOfReward(const std::string& column) {
  const std::string name = Text::Lower(column);
  auto has = [&name](const char* part) { return name.find(part) != std::string::npos; };
  if (has("addtype") || has("second") || name == "offerrewardtype") return false;
  return name == "type" || (has("reward") && has("type"));
}

std::vector<RewardTable::Goods> RewardTable::FindGoods() const {
  if (rows.empty()) return {};
  const Row& names = rows[0];
  auto find = [&](const std::string& stem, const std::string& part) {
    for (size_t i = 0; i < names.size(); i++)
      if (Text::Lower(names[i]).find(part) != std::string::npos && StemOf(names[i], part) == stem) return i;
    return NONE;
  };
  std::vector<Goods> all;
  for (size_t i = 0; i < names.size(); i++) {
    if (!IsKindOfReward(names[i])) continue;
    const std::string stem = StemOf(names[i], "type");
    all.push_back({.kind = i, .amount = find(stem, "amount"), .way = find(stem, "addtype")});
  }
  return all;
}

// ---- Slips

// Tables of the mission pass may name a chest in place of an amount. The chest's own table says what is in it.
static bool HasChest(const RewardTable& table, size_t row) {
  for (size_t i = 0; i < table.rows[0].size(); i++)
    if (Text::Lower(table.rows[0][i]).starts_with("chest") && !table.Cell(row, i).empty()) return true;
  return false;
}

std::string RewardTable::SlipOf(size_t row) const {
  for (const Goods& columns : goods) {
    const std::string slip = SlipOf(row, columns);
    if (!slip.empty()) return slip;
  }
  return "";
}

std::string RewardTable::SlipOf(size_t row, const Goods& columns) const {
  if (columns.amount == NONE || columns.way == NONE) return "";
  const std::string& kindCell = Cell(row, columns.kind);
  const std::string& amountCell = Cell(row, columns.amount);
  const bool isEmpty = kindCell.empty() && amountCell.empty();  // Another column, or a chest, says what the row gives.
  if (isEmpty) return "";

  const std::string& kindName = rows[0][columns.kind];
  const std::string& amountName = rows[0][columns.amount];
  const Row kinds = Text::Split(kindCell, ';');
  const Row amounts = Text::Split(amountCell, ';');
  const Row ways = Text::Split(Cell(row, columns.way), ';');
  if (kinds.size() != amounts.size() || kinds.size() != ways.size())
    return Text::Format("{0} kinds, {1} amounts and {2} ways stand in {3}; there must be as many of each", kinds.size(),
                        amounts.size(), ways.size(), kindName);
  for (size_t i = 0; i < kinds.size(); i++) {
    const double count = Text::ToFloat(amounts[i], true).value_or(0);
    if (kinds[i].empty() && count > 0) return amounts[i] + " of nothing: " + kindName + " is empty";
    const auto kind = Parse<ePrimitiveRewardType>(kinds[i], true);
    const bool isReward = kind && *kind != ePrimitiveRewardType::None;
    if (isReward && count == 0 && !HasChest(*this, row))
      return amountName + " is \"" + amounts[i] + "\", so " + kinds[i] + " gives nothing; from 1 on";
  }
  return "";
}

bool RewardTable::AreOnePrize(size_t row, size_t other) const {
  if (row == other) return true;
  const bool isRowOnePrize = goods.size() != 1 || Text::Contains(rows[0][goods[0].kind], "list", true);
  if (isRowOnePrize) return false;
  const bool isTableOnePrize = goods[0].kind == 0;
  return isTableOnePrize || Cell(row, 0) == Cell(other, 0);
}

// ---- Two versions of a table

// True if this row gives at least what a row of `last` gives by these columns of `last`.
bool RewardTable::HasGoodsOf(size_t row, const RewardTable& last, size_t lastRow, const Goods& lastColumns) const {
  if (lastColumns.amount == NONE || lastColumns.way == NONE) return true;
  auto lastCells = [&](size_t column) { return Text::Split(last.Cell(lastRow, column), ';'); };
  auto cells = [&](size_t lastColumn) {
    const size_t column = Column(last.rows[0][lastColumn]);
    return column == NONE ? Row() : Text::Split(Cell(row, column), ';');
  };
  const Row lastKinds = lastCells(lastColumns.kind), kinds = cells(lastColumns.kind);
  const Row lastAmounts = lastCells(lastColumns.amount), amounts = cells(lastColumns.amount);
  const Row lastWays = lastCells(lastColumns.way), ways = cells(lastColumns.way);
  const size_t lastCount = std::min({lastKinds.size(), lastAmounts.size(), lastWays.size()});
  const size_t count = std::min({kinds.size(), amounts.size(), ways.size()});
  for (size_t i = 0; i < lastCount; i++) {
    const double lastAmount = Text::ToFloat(lastAmounts[i], true).value_or(0);
    const bool gaveAnything = lastAmount > 0 && Parse<ePrimitiveRewardType>(lastKinds[i], true);
    if (!gaveAnything) continue;
    const bool isHere = i < count && Text::Same(kinds[i], lastKinds[i]) && Text::Same(ways[i], lastWays[i]) &&
                        Text::ToFloat(amounts[i], true).value_or(0) >= lastAmount;
    if (!isHere) return false;
  }
  return true;
}

// True if this row has everything that a row of `last` has: the same goods or more, and the same in all other cells.
bool RewardTable::IsRowOf(size_t row, const RewardTable& last, size_t lastRow) const {
  std::set<size_t> columnsOfGoods;
  for (const Goods& columns : last.goods) {
    if (!HasGoodsOf(row, last, lastRow, columns)) return false;
    columnsOfGoods.insert({columns.kind, columns.amount, columns.way});
  }
  for (size_t lastColumn = 0; lastColumn < last.rows[0].size(); lastColumn++) {
    const std::string& lastCell = last.Cell(lastRow, lastColumn);
    if (columnsOfGoods.contains(lastColumn) || lastCell.empty()) continue;
    const size_t column = Column(last.rows[0][lastColumn]);
    if (column == NONE || Cell(row, column) != lastCell) return false;
  }
  return true;
}

bool RewardTable::OnlyAddsTo(const RewardTable& last) const {
  size_t row = FIRST_ROW;
  for (size_t lastRow = FIRST_ROW; lastRow < last.end; lastRow++) {
    while (row < end && !IsRowOf(row, last, lastRow)) row++;
    if (row >= end) return false;
    row++;  // Each row stands for one row of the last table.
  }
  return true;
}
