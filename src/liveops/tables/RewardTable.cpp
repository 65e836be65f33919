// RewardTable.cpp: finds the columns that give something. The home server uses this file, too.
#include "liveops/tables/RewardTable.h"

#include <algorithm>
#include <cassert>

#include "engine/core/Text.h"
#include "engine/data/SheetRows.h"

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

// The column of this stem whose name contains `part`, or NONE.
static size_t FindPartner(const RewardTable::Row& names, const std::string& stem, const std::string& part) {
  for (size_t i = 0; i < names.size(); i++)
    if (Text::Lower(names[i]).find(part) != std::string::npos && StemOf(names[i], part) == stem) return i;
  return RewardTable::NONE;
}

static std::vector<RewardTable::Goods> FindGoods(const std::vector<RewardTable::Row>& rows) {
  if (rows.empty()) return {};
  const RewardTable::Row& names = rows[0];
  std::vector<RewardTable::Goods> all;
  for (size_t i = 0; i < names.size(); i++) {
    if (!IsKindOfReward(names[i])) continue;
    const std::string stem = StemOf(names[i], "type");
    all.push_back({.kind = i, .amount = FindPartner(names, stem, "amount"), .way = FindPartner(names, stem, "addtype")});
  }
  return all;
}

static size_t FindEnd(const std::vector<RewardTable::Row>& rows) {
  size_t end = std::min(RewardTable::FIRST_ROW, rows.size());
  while (end < rows.size() && !rows[end].empty() && !rows[end][0].empty()) end++;
  return end;
}

RewardTable::RewardTable(std::string_view csv) : rows(SheetRows::Split(csv)), end(FindEnd(rows)), goods(FindGoods(rows)) {}

const std::string& RewardTable::Cell(size_t row, size_t column) const {
  assert(row < rows.size());
  static const std::string EMPTY;
  return column < rows[row].size() ? rows[row][column] : EMPTY;
}

size_t RewardTable::Column(std::string_view name) const {
  for (size_t i = 0; i < rows[0].size(); i++)
    if (Text::Same(rows[0][i], name)) return i;
  return NONE;
}

bool RewardTable::HasRow(std::string_view name) const {
  for (size_t row = FIRST_ROW; row < end; row++)
    if (Cell(row, 0) == name) return true;
  return false;
}

// ---- Rewards

// If one of the cells is shorter, the rest of the others counts for nothing. Only tables that TableCheck refuses have such cells.
std::vector<RewardTable::WrittenReward> RewardTable::RewardsIn(size_t row, const Goods& columns) const {
  if (columns.kind == NONE || !columns.AreComplete()) return {};
  const auto entriesIn = [&](size_t column) {
    Row entries = Text::Split(Cell(row, column), ';');
    for (std::string& entry : entries) entry = Text::Trim(entry);  // As TableReader does: "Coin; Bomb" has a blank.
    return entries;
  };
  const Row kinds = entriesIn(columns.kind), amounts = entriesIn(columns.amount), ways = entriesIn(columns.way);
  std::vector<WrittenReward> rewards;
  for (size_t i = 0; i < std::min({kinds.size(), amounts.size(), ways.size()}); i++)
    rewards.push_back({kinds[i], amounts[i], ways[i]});
  return rewards;
}

double RewardTable::WrittenReward::Count() const { return Text::ToFloat(amount, true).value_or(0); }

bool RewardTable::WrittenReward::GivesAnything() const { return Count() > 0 && !kind.empty() && !Text::Same(kind, "None"); }

// A chest in the column ChestFree stands in place of the reward in rewardFreeType.
bool RewardTable::NamesChest(size_t row, const Goods& columns) const {
  const std::string side = Text::Replace(StemOf(rows[0][columns.kind], "type"), "reward", "");
  const size_t chest = Column("chest" + side);
  return !side.empty() && chest != NONE && !Cell(row, chest).empty();
}
