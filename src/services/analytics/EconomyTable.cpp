// EconomyTable.cpp: books amounts, sums up old days, and reads and writes the tables.
#include "services/analytics/EconomyTable.h"

#include "config/BoosterType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Tables.h"
#include "engine/files/Compression.h"
#include "player/Saturated.h"

// ReadRows finds columns by these names, so a renamed field loses its values from tables that were
// saved before. A new field may stand at any position.
FIELDS_OF(EconomySituation, playId, levelType, level, challengeId, maxLevel, playOrder, winStatus, day)
FIELDS_OF(EconomyAmounts, coin, bomb, rainbow, thunder, laser, thunderBolt, colorBrush, rocket, thunderBoltTime, colorBrushTime,
          rocketTime, card)
FIELDS_OF(ExportSourceDataItem, situation, resourceType, resourceReason, price, amounts)
FIELDS_OF(ExportSinkDataItem, situation, location, amounts)

// ---- Rows

bool EconomySituation::IsSame(const EconomySituation& other) const {
  // std::tie compares the fields without copying them. A new field that should separate rows must
  // be added here, or Book goes on adding to the old row.
  auto facts = [](const EconomySituation& s) {
    return std::tie(s.levelType, s.level, s.challengeId, s.maxLevel, s.playOrder, s.winStatus, s.day);
  };
  return facts(*this) == facts(other);
}

void EconomyAmounts::Add(ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType) {
  // The sum is made in 64 bits, so it can't overflow before Saturated limits it.
  auto add = [amount](auto& to) { to = Saturated(int64_t(to) + amount); };
  if (IsCoinType(rewardType)) return add(coin);
  if (IsCollectionPackType(rewardType)) return add(card);
  if (!IsBoosterType(rewardType)) return;
  bool isItem = IsAddItem(addType);
  // Here game names meet the older column names: a Hammer is counted under rainbow, a TNT under
  // thunder. Boosters that share a case share a column. For the last three pairs, addType decides
  // between a number of pieces and a time. The first four have one column for both.
  switch (ConvertToBoosterType(rewardType)) {
    case BoosterType::ColorBomb: return add(bomb);
    case BoosterType::Hammer: return add(rainbow);
    case BoosterType::TNT: return add(thunder);
    case BoosterType::Clock: return add(laser);
    case BoosterType::ThunderBolt:
    case BoosterType::Boomerang: return isItem ? add(thunderBolt) : add(thunderBoltTime);
    case BoosterType::Rocket:
    case BoosterType::RocketBall: return isItem ? add(rocket) : add(rocketTime);
    case BoosterType::ColorBrush:
    case BoosterType::ColourBall: return isItem ? add(colorBrush) : add(colorBrushTime);
    default: return;
  }
}

void EconomyAmounts::Add(const EconomyAmounts& other) {
  using A = EconomyAmounts;
  // The times are int64_t, and pointers to them have another type, so they need a loop of their
  // own. A new amount must join one of the two lists, or Total and SumUpBefore lose it.
  for (auto field :
       {&A::coin, &A::bomb, &A::rainbow, &A::thunder, &A::laser, &A::thunderBolt, &A::colorBrush, &A::rocket, &A::card})
    this->*field = Saturated(int64_t(this->*field) + other.*field);
  for (auto field : {&A::thunderBoltTime, &A::colorBrushTime, &A::rocketTime}) this->*field += other.*field;
}

bool ExportSourceDataItem::IsSamePlace(const ExportSourceDataItem& other) const {
  return resourceType == other.resourceType && resourceReason == other.resourceReason && price == other.price;
}

template <class Item>
EconomyAmounts& EconomyTable<Item>::Book(const Item& place, const EconomySituation& now) {
  // Only the last row is compared. Booking place A, then B, then A again in one play makes three
  // rows. The returned reference points into the vector, so use it before another row is added.
  const bool fitsLastRow = !rows.empty() && rows.back().IsSamePlace(place) && rows.back().situation.IsSame(now);
  if (!fitsLastRow) {
    rows.push_back(place);
    rows.back().situation = now;
    // The new row is already counted, so the first one gets 1.
    rows.back().situation.playId = int(rows.size());
  }
  return rows.back().amounts;
}

template <class Item>
EconomyAmounts EconomyTable<Item>::Total() const {
  EconomyAmounts total;
  for (const Item& row : rows) total.Add(row.amounts);
  return total;
}

// Rows must be in the order of their days, as only neighbours are recognized as the same day. With
// 10 as the first full day, two rows of day 9 from one place become one with the sum of their
// amounts, while two rows of day 10 both stay. A day that is no number counts as 0.
template <class Item>
void EconomyTable<Item>::SumUpBefore(int firstDayInFull) {
  std::vector<Item> kept;
  size_t startOfDay = 0;  // the first row in `kept` of the day that is being read
  for (Item& row : rows) {
    const std::string day = row.situation.day;
    const bool isNewDay = kept.empty() || kept.back().situation.day != day;
    if (isNewDay) startOfDay = kept.size();
    const bool isOld = Text::ToInt(day).value_or(0) < firstDayInFull;
    if (isOld) {
      // The search starts at this day's first row, so the same place on an earlier day keeps its
      // own sum.
      auto sum = std::find_if(kept.begin() + std::ptrdiff_t(startOfDay), kept.end(),
                              [&](const Item& other) { return other.IsSamePlace(row); });
      if (sum != kept.end()) {
        sum->amounts.Add(row.amounts);
        continue;
      }
      row.situation = {};  // The level doesn't matter any more.
      // The line above has cleared the day, too, so it comes back from the copy.
      row.situation.day = day;
    }
    // Merged rows leave gaps in the numbers, so they are given anew.
    row.situation.playId = int(kept.size()) + 1;
    kept.push_back(std::move(row));
  }
  rows = std::move(kept);
  packed.reset();
}

// ---- As text

namespace {
// A column is a field of the row, or a field of a record in the row.
struct Column {
  const FieldInfo* record;  // null for a field of the row itself
  const FieldInfo* field;
  void* In(void* row) const { return field->In(record ? record->In(row) : row); }
  const void* In(const void* row) const { return field->In(record ? record->In(row) : row); }
};
}  // namespace

static std::vector<Column> ColumnsOf(const TypeInfo& row) {
  std::vector<Column> columns;
  for (const FieldInfo& field : row.fields) {
    if (!field.type->record) {
      columns.push_back({nullptr, &field});
      continue;
    }
    // The record's own name is not part of the column's name. So a field's name must be unique in
    // the whole row, or ReadRows fills the first field of that name twice.
    for (const FieldInfo& inner : field.type->record().fields) columns.push_back({&field, &inner});
  }
  return columns;
}

// The text of a cell. A number that is 0 has an empty one.
static std::string CellText(const FieldInfo& field, const void* value) {
  const std::string text = ToText(*field.type, value);
  if (field.type->kind == eKind::Text) return Tables::Quote(text);
  return text == "0" ? "" : text;
}

// The rows from `from` up to, but not including, `to`, below a line with the names of the columns.
template <class Item>
static std::string WriteToCSV(const std::vector<Item>& rows, size_t from, size_t to) {
  const std::vector<Column> columns = ColumnsOf(Item::StaticType());
  std::string text;
  for (const Column& column : columns) text += column.field->name + ",";
  // This replaces the comma behind the last name.
  text.back() = '\n';
  for (size_t i = from; i < to; i++) {
    for (const Column& column : columns) text += CellText(*column.field, column.In(&rows[i])) + ",";
    text.back() = '\n';
  }
  return text;
}

template <class Item>
static void ReadRows(const std::string& text, std::vector<Item>& rows) {
  const std::vector<Tables::Row> lines = Tables::Split(text);
  if (lines.empty()) return;
  // The first line names the columns. An older game may have had other ones, which are passed over.
  const std::vector<Column> known = ColumnsOf(Item::StaticType());
  std::vector<const Column*> columns;
  for (const std::string& name : lines[0]) {
    const auto column = std::ranges::find(known, name, [](const Column& each) { return each.field->name; });
    columns.push_back(column == known.end() ? nullptr : &*column);
  }
  for (size_t i = 1; i < lines.size(); i++) {
    // A line with more or fewer cells than the first one can't be matched to the names, and is
    // left out.
    if (lines[i].size() != columns.size()) continue;
    Item& row = rows.emplace_back();
    // An empty cell leaves the field at its default, which is how a number written as "" becomes 0
    // again.
    for (size_t j = 0; j < columns.size(); j++)
      if (columns[j] && !lines[i][j].empty()) FromText(lines[i][j], *columns[j]->field->type, columns[j]->In(&row));
  }
}

template <class Item>
std::string EconomyTable<Item>::Write() const {
  return WriteToCSV(rows, 0, rows.size());
}

template <class Item>
typename EconomyTable<Item>::Saved EconomyTable<Item>::Save(const std::string& today) {
  if (!packed) {
    // Today's rows are at the end, so counting backwards finds where they begin. With rows of the
    // days 8, 9, 10, 10 and today "10", oldRows is 2.
    size_t oldRows = rows.size();
    while (oldRows > 0 && rows[oldRows - 1].situation.day == today) oldRows--;
    packed = PackedDays{Encoding::ToBase64(Gzip::Pack(WriteToCSV(rows, 0, oldRows))), oldRows};
  }
  // Everything behind the packed rows is written in full, including rows that were added since the
  // packing.
  return {packed->text, WriteToCSV(rows, packed->rows, rows.size())};
}

template <class Item>
void EconomyTable<Item>::Load(const Saved& saved) {
  // If the old days can't be decoded or unpacked, only today's rows are read. The old ones go
  // first, to keep the order of days that Save and SumUpBefore rely on.
  const std::optional<std::string> bytes = saved.oldDays.empty() ? std::nullopt : Encoding::FromBase64(saved.oldDays);
  const std::optional<std::string> oldDays = bytes ? Gzip::Unpack(*bytes) : std::nullopt;
  if (oldDays) ReadRows(*oldDays, rows);
  ReadRows(saved.today, rows);
  packed.reset();
}

// The templates are defined in this .cpp file, so another kind of row needs its own line here.
template class EconomyTable<ExportSourceDataItem>;
template class EconomyTable<ExportSinkDataItem>;
