#include "liveops/RewardTable.h"

#include <set>

#include "config/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"

RewardTable::RewardTable(std::string_view csv) : rows(Tables::Split(csv, {.isByLine = true})) {
  end = std::min<size_t>(2, rows.size());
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

// "reward1Amount" without "amount" is "reward1": the same is left of its kind and of its way.
static std::string Without(const std::string& column, const std::string& part) {
  std::string name = Text::Lower(column);
  size_t at = name.find(part);
  if (at != name.npos) name.erase(at, part.size());
  if (name.starts_with("listreward")) name = "list";
  return name == "reward" ? "" : name;
}

std::vector<RewardTable::Goods> RewardTable::FindGoods() const {
  if (rows.empty()) return {};
  const Row& names = rows[0];
  auto find = [&](const std::string& stem, const std::string& part) {
    for (size_t i = 0; i < names.size(); i++)
      if (Text::Lower(names[i]).find(part) != std::string::npos && Without(names[i], part) == stem) return i;
    return NONE;
  };
  std::vector<Goods> all;
  for (size_t i = 0; i < names.size(); i++) {
    std::string name = Text::Lower(names[i]);
    if (name != "type" && (name.find("reward") == name.npos || name.find("type") == name.npos)) continue;
    if (name.find("addtype") != name.npos || name.find("second") != name.npos || name == "offerrewardtype") continue;
    std::string stem = Without(name, "type");
    all.push_back({i, find(stem, "amount"), find(stem, "addtype")});
  }
  return all;
}

// ---- Slips

// Of the mission pass: where a row names a chest, that holds the goods.
static bool HasChest(const RewardTable& table, size_t row) {
  for (size_t i = 0; i < table.rows[0].size(); i++)
    if (Text::Lower(table.rows[0][i]).starts_with("chest") && !table.Cell(row, i).empty()) return true;
  return false;
}

std::string RewardTable::SlipOf(size_t row) const {
  for (const Goods& each : goods) {
    if (each.amount == NONE || each.way == NONE) continue;
    const std::string &kindCell = Cell(row, each.kind), &amountCell = Cell(row, each.amount);
    if (kindCell.empty() && amountCell.empty()) continue;  // nothing here: another column, or a chest, has it
    const std::string &kindName = rows[0][each.kind], &amountName = rows[0][each.amount];
    Row kinds = Text::Split(kindCell, ';'), amounts = Text::Split(amountCell, ';'), ways = Text::Split(Cell(row, each.way), ';');
    if (kinds.size() != amounts.size() || kinds.size() != ways.size())
      return Text::Format("{0} kinds, {1} amounts and {2} ways stand in {3}; there must be as many of each", kinds.size(),
                          amounts.size(), ways.size(), kindName);
    for (size_t i = 0; i < kinds.size(); i++) {
      double count = Text::ToFloat(amounts[i], true).value_or(0);
      if (kinds[i].empty() && count > 0) return amounts[i] + " of nothing: " + kindName + " is empty";
      auto kind = Parse<ePrimitiveRewardType>(kinds[i], true);
      if (kind && *kind != ePrimitiveRewardType::None && count == 0 && !HasChest(*this, row))
        return amountName + " is \"" + amounts[i] + "\", so " + kinds[i] + " gives nothing; from 1 on";
    }
  }
  return "";
}

bool RewardTable::AreOnePrize(size_t row, size_t other) const {
  if (row == other) return true;
  bool isList = goods.size() != 1 || Text::Contains(rows[0][goods[0].kind], "list", true);
  return !isList && (goods[0].kind == 0 || Cell(row, 0) == Cell(other, 0));
}

// ---- Two versions of a table

bool RewardTable::IsRowOf(size_t row, const RewardTable& last, size_t lastRow) const {
  std::set<size_t> looked;  // columns of `last` that hold goods
  for (const Goods& each : last.goods) {
    looked.insert({each.kind, each.amount, each.way});
    if (each.amount == NONE || each.way == NONE) continue;
    auto cells = [](const RewardTable& table, size_t at, size_t column) {
      return column == NONE ? Row() : Text::Split(table.Cell(at, column), ';');
    };
    auto here = [&](size_t column) { return cells(*this, row, Column(last.rows[0][column])); };
    Row kinds = here(each.kind), amounts = here(each.amount), ways = here(each.way);
    Row lastKinds = cells(last, lastRow, each.kind), lastAmounts = cells(last, lastRow, each.amount),
        lastWays = cells(last, lastRow, each.way);
    for (size_t i = 0; i < std::min({lastKinds.size(), lastAmounts.size(), lastWays.size()}); i++) {
      double count = Text::ToFloat(lastAmounts[i], true).value_or(0);
      if (count <= 0 || !Parse<ePrimitiveRewardType>(lastKinds[i], true)) continue;  // that gave nothing
      bool isHere = i < std::min({kinds.size(), amounts.size(), ways.size()}) && Text::Same(kinds[i], lastKinds[i]) &&
                    Text::Same(ways[i], lastWays[i]) && Text::ToFloat(amounts[i], true).value_or(0) >= count;
      if (!isHere) return false;
    }
  }
  for (size_t column = 0; column < last.rows[0].size(); column++) {
    const std::string& cell = last.Cell(lastRow, column);
    if (looked.contains(column) || cell.empty()) continue;
    size_t own = Column(last.rows[0][column]);
    if (own == NONE || Cell(row, own) != cell) return false;
  }
  return true;
}

bool RewardTable::OnlyAddsTo(const RewardTable& last) const {
  size_t row = 2;
  for (size_t lastRow = 2; lastRow < last.end; lastRow++, row++) {
    while (row < end && !IsRowOf(row, last, lastRow)) row++;
    if (row >= end) return false;
  }
  return true;
}
