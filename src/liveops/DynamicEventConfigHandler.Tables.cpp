// DynamicEventConfigHandler.Tables.cpp: reads tables as a spreadsheet exports them, and fills records with them.
#include "liveops/DynamicEventConfigHandler.h"

#include "config/PrimitiveRewardInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"
#include "liveops/RewardTable.h"
#include "liveops/TableFaults.h"

namespace {
using Cells = Tables::Row;

[[noreturn]] void Fail(const FieldInfo& field, const std::string& cell) {
  throw std::runtime_error("\"" + cell + "\" does not fit " + field.name);
}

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
  if (type.kind != eKind::Vec3 && cell.find(',') == std::string::npos) {
    const Cells parts = Text::Split(cell, '-');
    const std::string& last = parts.size() > 1 ? parts[1] : parts[0];
    cell = parts[0] + "," + last;
  }
  return FromText(cell, type, value);
}

bool Read(std::string cell, const ValueType& type, void* value) {
  const bool isNumber = type.kind == eKind::Int || type.kind == eKind::Unsigned || type.kind == eKind::Float;
  if (isNumber && Text::ToFloat(cell, true)) std::erase(cell, ',');  // Spreadsheets may write "1,500".
  return FromText(cell, type, value);
}

bool ReadList(const std::string& cell, const ValueType& type, void* value) {
  Cells parts = Text::Split(cell, ';');
  type.resize(value, parts.size());
  for (size_t i = 0; i < parts.size(); i++)
    if (!Read(std::string(Text::Trim(parts[i])), *type.item, type.at(value, i))) return false;
  return true;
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

// False if the cell doesn't fit. The field then has its default, or the part that could be read.
bool Fill(const FieldInfo& field, void* record, const std::string& cell) {
  const ValueType& type = *field.type;
  void* value = field.In(record);
  if (cell.empty()) {
    Clear(type, value);
    return true;
  }
  switch (type.kind) {
    case eKind::Optional:
      if (type.item->kind != eKind::Enum) return false;
      type.resize(value, 1);
      if (type.item->names().Find(cell, true)) return FromText(cell, *type.item, type.at(value, 0));
      type.resize(value, 0);
      return false;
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
    case eKind::Float: return Read(cell, type, value);
    default: return true;
  }
}

// Lists and pairs must be read whole. A part of one would give something else than what the designer meant.
bool MustBeWhole(const ValueType& type) {
  return type.kind == eKind::List || type.kind == eKind::Vec2 || type.kind == eKind::Vec3 || type.kind == eKind::Int2;
}
}  // namespace

// While this object exists, only `listener` hears of bad cells. It may be empty.
namespace {
struct FaultListener {
  explicit FaultListener(std::function<void(size_t, const std::string&)> listener) : usualListener(TableFaults::onFault) {
    TableFaults::onFault = std::move(listener);
  }
  ~FaultListener() { TableFaults::onFault = usualListener; }
  FaultListener(const FaultListener&) = delete;
  std::function<void(size_t, const std::string&)> usualListener;
};
}  // namespace

// Reads a table for a trial, as players would, and forgets its rows. Returns why it can't be used, or "". Bad cells are
// told only to `onFault`, which may be empty.
static std::string TryTable(std::string_view csv, const ValueType& list, std::function<void(size_t, const std::string&)> onFault) {
  struct Trial {
    std::string_view csv;
    const ValueType& list;
    std::string problem;
  } trial{csv, list, {}};
  const FaultListener listener(std::move(onFault));
  list.withNew([](void* rows, void* context) {
    Trial& trial = *static_cast<Trial*>(context);
    try {
      DynamicEventConfigHandler::ConvertCsvToData(trial.csv, trial.list, rows);
      if (trial.list.count(rows) == 0) trial.problem = "it has no rows";
    } catch (const std::exception& error) {
      trial.problem = error.what();
    }
  }, &trial);
  return trial.problem;
}

std::string DynamicEventConfigHandler::ProblemOf(std::string_view csv, const ValueType& list) {
  std::string column = MissingColumn(csv, list.item->record());
  return column.empty() ? TryTable(csv, list, {}) : "it lacks the column " + column;
}

std::string DynamicEventConfigHandler::BadCellOf(std::string_view csv, const ValueType& list) {
  std::string first;
  TryTable(csv, list, [&first](size_t line, const std::string& problem) {
    if (first.empty()) first = Text::Format("line {0}: {1}", line, problem);
  });
  return first;
}

std::string DynamicEventConfigHandler::MissingColumn(std::string_view csv, const TypeInfo& row) {
  const Cells names = Tables::Split(csv.substr(0, csv.find('\n')), {.isByLine = true})[0];
  for (const FieldInfo& field : row.fields)
    if (!field.optional && std::ranges::none_of(names, [&](const std::string& name) { return Text::Same(name, field.json); }))
      return field.json;
  return "";
}

static void Withhold(const RewardTable& table, const ValueType& list, void* record) {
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

// Withholds all prizes in which a row is faulty, so that no player gets a part of one.
static void WithholdPrizes(const RewardTable& table, const std::vector<bool>& isFaulty, const ValueType& list, void* records) {
  for (size_t faulty = 0; faulty < isFaulty.size(); faulty++) {
    if (!isFaulty[faulty]) continue;
    for (size_t i = 0; i < isFaulty.size(); i++)
      if (table.AreOnePrize(faulty + RewardTable::FIRST_ROW, i + RewardTable::FIRST_ROW))
        Withhold(table, list, list.at(records, i));
  }
}

static bool IsOfGoods(const RewardTable& table, size_t column) {
  return std::ranges::any_of(table.goods, [column](const RewardTable::Goods& columns) {
    return column == columns.kind || column == columns.amount || column == columns.way;
  });
}

void DynamicEventConfigHandler::ConvertCsvToData(std::string_view csv, const ValueType& list, void* records) {
  constexpr size_t FIRST_ROW = RewardTable::FIRST_ROW;
  const RewardTable table(csv);
  const size_t count = table.end < FIRST_ROW ? 0 : table.end - FIRST_ROW;
  list.resize(records, count);
  if (count == 0) return;

  std::vector<bool> isFaulty(count);
  for (size_t column = 0; column < table.rows[0].size(); column++) {
    const std::string& name = table.rows[0][column];
    const FieldInfo* field = list.item->record().FindField(name, true);
    if (!field) continue;
    for (size_t i = 0; i < count; i++) {
      const std::string& cell = table.Cell(i + FIRST_ROW, column);
      if (Fill(*field, list.at(records, i), cell)) continue;
      TableFaults::Tell(TableFaults::LineOfRow(i), "\"" + cell + "\" doesn't fit " + name + ": " + Fitting(*field->type));
      if (MustBeWhole(*field->type)) Fail(*field, cell);
      if (IsOfGoods(table, column)) isFaulty[i] = true;
    }
  }
  for (size_t i = 0; i < count; i++) {
    const std::string slip = table.SlipOf(i + FIRST_ROW);
    if (slip.empty()) continue;
    TableFaults::Tell(TableFaults::LineOfRow(i), slip);
    isFaulty[i] = true;
  }
  const bool isReadForDesigners = bool(TableFaults::onTable);  // Designers get to see each row as it is.
  if (!isReadForDesigners) WithholdPrizes(table, isFaulty, list, records);
}
