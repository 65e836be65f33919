// TableReader.cpp: finds the field for each column, and reads cell by cell.
#include "liveops/tables/TableReader.h"

#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"
#include "engine/types/Fields.h"
#include "liveops/tables/RewardTable.h"
#include "liveops/tables/TableFaults.h"

namespace {
using Cells = Tables::Row;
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

bool ReadList(const std::string& cell, const ValueType& type, void* value) {
  const Cells parts = Text::Split(cell, ';');
  type.resize(value, parts.size());
  for (size_t i = 0; i < parts.size(); i++)
    if (!ReadValue(std::string(Text::Trim(parts[i])), *type.item, type.at(value, i))) return false;
  return true;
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

// Lists and pairs must be read whole. A part of one would give something else than what the designer meant.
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

// ---- Prizes that can't be given whole

void Withhold(const RewardTable& table, const ValueType& list, void* record) {
  for (const RewardTable::Goods& columns : table.goods) {
    if (columns.amount == RewardTable::NONE) continue;
    const FieldInfo* amount = list.item->record().FindField(table.rows[0][columns.amount], true);
    if (!amount) continue;
    void* value = amount->In(record);
    const bool isList = amount->type->kind == eKind::List;
    if (isList) amount->type->resize(value, 0);
    else FromText(std::to_string(PrimitiveRewardInfo::WITHHELD), *amount->type, value);
  }
}

void WithholdPrizes(const RewardTable& table, const std::vector<bool>& isFaulty, const ValueType& list, void* rows) {
  for (size_t faulty = 0; faulty < isFaulty.size(); faulty++) {
    if (!isFaulty[faulty]) continue;
    for (size_t i = 0; i < isFaulty.size(); i++)
      if (table.AreOnePrize(faulty + RewardTable::FIRST_ROW, i + RewardTable::FIRST_ROW)) Withhold(table, list, list.at(rows, i));
  }
}

bool IsOfGoods(const RewardTable& table, size_t column) {
  return std::ranges::any_of(table.goods, [column](const RewardTable::Goods& columns) {
    return column == columns.kind || column == columns.amount || column == columns.way;
  });
}
}  // namespace

// ---- The whole table

Findings TableReader::Read(std::string_view csv, const ValueType& list, void* rows, eFaultyPrizes faultyPrizes) {
  constexpr size_t FIRST_ROW = RewardTable::FIRST_ROW;
  const RewardTable table(csv);
  const size_t count = table.end < FIRST_ROW ? 0 : table.end - FIRST_ROW;
  list.resize(rows, count);
  if (count == 0) return {};

  Findings found;
  std::vector<bool> isFaulty(count);
  for (size_t column = 0; column < table.rows[0].size(); column++) {
    const std::string& name = table.rows[0][column];
    const FieldInfo* field = list.item->record().FindField(name, true);
    if (!field) continue;
    for (size_t i = 0; i < count; i++) {
      const std::string& cell = table.Cell(i + FIRST_ROW, column);
      if (FillField(*field, list.at(rows, i), cell)) continue;
      found.faults.push_back({TableFaults::LineOfRow(i), "\"" + cell + "\" doesn't fit " + name + ": " + Fitting(*field->type)});
      if (MustBeWhole(*field->type)) {
        found.problem = "\"" + cell + "\" does not fit " + field->name;
        return found;
      }
      if (IsOfGoods(table, column)) isFaulty[i] = true;
    }
  }
  for (size_t i = 0; i < count; i++) {
    const std::string slip = table.SlipOf(i + FIRST_ROW);
    if (slip.empty()) continue;
    found.faults.push_back({TableFaults::LineOfRow(i), slip});
    isFaulty[i] = true;
  }
  if (faultyPrizes == eFaultyPrizes::Withheld) WithholdPrizes(table, isFaulty, list, rows);
  return found;
}

Findings TableReader::Check(std::string_view csv, const ValueType& list) {
  const NewValue rows = list.makeNew();
  Findings found = Read(csv, list, rows.get(), eFaultyPrizes::Withheld);
  if (found.problem.empty() && list.count(rows.get()) == 0) found.problem = "it has no rows";
  const std::string column = MissingColumn(csv, list.item->record());
  if (!column.empty()) found.problem = "it lacks the column " + column;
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
