// TableReader.cpp: finds the field for each column, and reads cell by cell.
#include "liveops/tables/TableReader.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"
#include "engine/types/Fields.h"
#include "liveops/tables/RewardTable.h"
#include "liveops/tables/TableFaults.h"

namespace {
using Cells = Tables::Row;
using TableReader::eWithhold;
using TableReader::Findings;

// ---- One cell

// An empty cell gives 0, "" or none. Lists and pairs keep their default.
void Clear(const ValueType& type, void* value) {
  switch (type.kind) {
    case eKind::Optional: type.resize(value, 0); break;
    case eKind::Text: static_cast<std::string*>(value)->clear(); break;
    case eKind::Bool:
    case eKind::Enum:
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Float: std::memset(value, 0, type.size); break;
    default: break;
  }
}

// Reads a point such as "(1,2)", or a range such as "1-3". "5" is the range from 5 to 5.
bool ReadNumbers(std::string cell, const ValueType& type, void* value) {
  std::erase_if(cell, [](char c) { return c == '(' || c == ')'; });
  const bool isRange = type.kind != eKind::Vec3 && cell.find(',') == std::string::npos;
  if (!isRange) return FromText(cell, type, value);
  const Cells parts = Text::Split(cell, '-');
  const std::string& last = parts.size() > 1 ? parts[1] : parts[0];
  return FromText(parts[0] + "," + last, type, value);
}

bool ReadValue(std::string cell, const ValueType& type, void* value) {
  const bool isNumber = type.kind == eKind::Int || type.kind == eKind::Unsigned || type.kind == eKind::Float;
  if (isNumber && Text::ToFloat(cell, true)) std::erase(cell, ',');  // Spreadsheets may write "1,500".
  return FromText(cell, type, value);
}

// Entries that don't fit are 0, and those behind them are read all the same.
bool ReadList(const std::string& cell, const ValueType& type, void* value) {
  const Cells parts = Text::Split(cell, ';');
  type.resize(value, 0);
  type.resize(value, parts.size());
  bool doAllFit = true;
  for (size_t i = 0; i < parts.size(); i++)
    if (!ReadValue(std::string(Text::Trim(parts[i])), *type.item, type.at(value, i))) doAllFit = false;
  return doAllFit;
}

// False if the cell doesn't fit. The field then has its default, or the part that could be read.
bool FillField(const FieldInfo& field, void* record, const std::string& cell) {
  const ValueType& type = *field.type;
  void* value = field.In(record);
  if (cell.empty()) {
    Clear(type, value);
    return true;
  }
  switch (type.kind) {
    case eKind::Optional: {
      const bool isName = type.item->kind == eKind::Enum && type.item->names().Find(cell, true);
      type.resize(value, isName ? 1 : 0);
      return isName && FromText(cell, *type.item, type.at(value, 0));
    }
    case eKind::Enum:
      if (type.names().Find(cell, true)) return FromText(cell, type, value);
      Log::Warning("A table of events names \"" + cell + "\" as " + field.name + ", which there isn't");
      Clear(type, value);
      return false;
    case eKind::Vec2:
    case eKind::Vec3:
    case eKind::Int2: return ReadNumbers(cell, type, value);
    case eKind::List: return type.item->kind == eKind::Record || ReadList(cell, type, value);
    case eKind::Text:
    case eKind::Bool:
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Float: return ReadValue(cell, type, value);
    default: return true;
  }
}

// Lists and pairs must be read whole. A part of one would give something else than what the designer meant. Only lists of
// rewards can lack some: see WithholdPrizes.
bool MustBeWhole(const ValueType& type) {
  return type.kind == eKind::List || type.kind == eKind::Vec2 || type.kind == eKind::Vec3 || type.kind == eKind::Int2;
}

std::string AllNames(const EnumInfo& names) {
  std::vector<std::string> all;
  for (const EnumInfo::Member& member : names.members) all.push_back(member.name);
  return Text::Join(all, ", ");
}

// Tells designers what fits into a cell of this type.
std::string Fitting(const ValueType& type) {
  switch (type.kind) {
    case eKind::List: return Fitting(*type.item) + (type.item->kind == eKind::Enum ? "" : ", joined by semicolons");
    case eKind::Optional: return Fitting(*type.item);
    case eKind::Enum: return AllNames(type.names());
    case eKind::Bool: return "true, false";
    case eKind::Int:
    case eKind::Unsigned: return "a whole number";
    case eKind::Float: return "a number";
    default: return "numbers such as 1-3";
  }
}

// ---- Kinds of rewards

// Some columns with such a name hold plain text, or kinds of something else.
bool HoldsKinds(const ValueType& type) {
  if (type.kind == eKind::List || type.kind == eKind::Optional) return HoldsKinds(*type.item);
  return type.kind == eKind::Enum && &type.names() == &NamesOf(ePrimitiveRewardType());
}

// Reads a cell that names kinds of rewards. The game may be older than the table: a kind that it doesn't know becomes None.
// False if there is one.
bool FillKinds(const FieldInfo& field, void* record, const std::string& cell) {
  const bool mayBeMissing = field.type->kind == eKind::Optional;
  if (mayBeMissing) return FillField(field, record, cell);
  if (cell.empty()) return FillField(field, record, cell);
  Cells kinds = Text::Split(cell, ';');
  bool areKnown = true;
  for (std::string& kind : kinds) {
    kind = Text::Trim(kind);
    if (Parse<ePrimitiveRewardType>(kind, true)) continue;
    if (!kind.empty()) areKnown = false;
    kind = NameOf(ePrimitiveRewardType::None);
  }
  return FillField(field, record, Text::Join(kinds, ";")) && areKnown;
}

// ---- Prizes that can't be given whole

using Place = RewardTable::Place;

bool IsList(const FieldInfo& field) { return field.type->kind == eKind::List; }

void Withhold(const FieldInfo& amount, void* record) {
  void* value = amount.In(record);
  if (IsList(amount)) amount.type->resize(value, 0);
  else FromText(std::to_string(PrimitiveRewardInfo::WITHHELD), *amount.type, value);
}

// Sets the amounts to 0 of those rewards that can't be read. The cell lists others, which can still be given.
void LeaveOutFaulty(const std::vector<RewardTable::WrittenReward>& written, const FieldInfo& amounts, void* record) {
  void* list = amounts.In(record);
  for (size_t i = 0; i < std::min(written.size(), amounts.type->count(list)); i++)
    if (!written[i].GivesAnything()) FromText("0", *amounts.type->item, amounts.type->at(list, i));
}

void WithholdPrizes(const RewardTable& table, const std::vector<Place>& faulty, eWithhold withhold, const ValueType& list,
                    void* rows) {
  const size_t count = list.count(rows);
  for (const Place& fault : faulty)
    for (size_t i = 0; i < count; i++)
      for (const RewardTable::Goods& columns : table.goods) {
        const Place place{i + RewardTable::FIRST_ROW, columns};
        const bool isFaulty = place.row == fault.row && columns.kind == fault.columns.kind;
        const bool isOfPrize = withhold == eWithhold::WholePrize && table.AreOnePrize(place, fault);
        const FieldInfo* amount = columns.amount == RewardTable::NONE
                                      ? nullptr
                                      : list.item->record().FindField(table.rows[0][columns.amount], true);
        if (!amount || (!isFaulty && !isOfPrize)) continue;
        const bool hasGoodRest = withhold == eWithhold::FaultyReward && IsList(*amount);
        if (hasGoodRest) LeaveOutFaulty(table.RewardsIn(place.row, columns), *amount, list.at(rows, i));
        else Withhold(*amount, list.at(rows, i));
      }
}

const RewardTable::Goods* GoodsOf(const RewardTable& table, size_t column) {
  for (const RewardTable::Goods& columns : table.goods)
    if (column == columns.kind || column == columns.amount || column == columns.way) return &columns;
  return nullptr;
}
}  // namespace

// ---- The whole table

Findings TableReader::Read(std::string_view csv, const ValueType& list, void* rows, eWithhold withhold) {
  constexpr size_t FIRST_ROW = RewardTable::FIRST_ROW;
  const RewardTable table(csv);
  const size_t count = table.end < FIRST_ROW ? 0 : table.end - FIRST_ROW;
  list.resize(rows, count);
  if (count == 0) return {};

  Findings found;
  std::vector<Place> faulty;
  for (size_t column = 0; column < table.rows[0].size(); column++) {
    const std::string& name = table.rows[0][column];
    const FieldInfo* field = list.item->record().FindField(name, true);
    if (!field) continue;
    const RewardTable::Goods* goods = GoodsOf(table, column);
    const bool namesKinds = goods && goods->kind == column && HoldsKinds(*field->type);
    for (size_t i = 0; i < count; i++) {
      const std::string& cell = table.Cell(i + FIRST_ROW, column);
      const bool fits = namesKinds ? FillKinds(*field, list.at(rows, i), cell) : FillField(*field, list.at(rows, i), cell);
      if (fits) continue;
      const Fault fault{TableFaults::LineOfRow(i), "\"" + cell + "\" doesn't fit " + name + ": " + Fitting(*field->type)};
      (namesKinds ? found.unknownKinds : found.faults).push_back(fault);
      if (namesKinds) continue;
      const bool isListOfRewards = goods && field->type->kind == eKind::List;
      if (MustBeWhole(*field->type) && !isListOfRewards) {
        found.problem = "\"" + cell + "\" does not fit " + field->name;
        return found;
      }
      if (goods) faulty.push_back({i + FIRST_ROW, *goods});
    }
  }
  for (size_t row = FIRST_ROW; row < table.end; row++)
    for (const RewardTable::Goods& columns : table.goods) {
      const std::string slip = table.SlipOf(row, columns);
      if (slip.empty()) continue;
      found.faults.push_back({TableFaults::LineOfRow(row - FIRST_ROW), slip});
      faulty.push_back({row, columns});
    }
  if (withhold != eWithhold::Nothing) WithholdPrizes(table, faulty, withhold, list, rows);
  return found;
}

Findings TableReader::Check(std::string_view csv, const EventTable& table) {
  const ValueType& list = *table.rows;
  const NewValue rows = list.makeNew();
  Findings found = Read(csv, list, rows.get(), eWithhold::WholePrize);
  if (found.problem.empty() && list.count(rows.get()) == 0) found.problem = "it has no rows";
  const std::string column = MissingColumn(csv, list.item->record());
  if (!column.empty()) found.problem = "it lacks the column " + column;
  const bool lacksRow = !table.neededRow.empty() && !RewardTable(csv).HasRow(table.neededRow);
  if (lacksRow) found.faults.push_back({TableFaults::LineOfRow(list.count(rows.get())), "no row is called " + table.neededRow});
  return found;
}

std::string TableReader::MissingColumn(std::string_view csv, const TypeInfo& row) {
  const Cells names = Tables::Split(csv.substr(0, csv.find('\n')), {.isByLine = true})[0];
  for (const FieldInfo& field : row.fields)
    if (!field.optional && std::ranges::none_of(names, [&](const std::string& name) { return Text::Same(name, field.json); }))
      return field.json;
  return "";
}

std::string Findings::FirstFault() const {
  return faults.empty() ? "" : Text::Format("line {0}: {1}", faults[0].line, faults[0].text);
}
