// TableReader.cpp: finds the field for each column, and reads cell by cell.
#include "liveops/tables/TableReader.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"
#include "engine/types/Fields.h"
#include "liveops/tables/RewardTable.h"

namespace {
using Cells = Tables::Row;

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

bool MustBeWhole(const ValueType& type) {
  return type.kind == eKind::List || type.kind == eKind::Vec2 || type.kind == eKind::Vec3 || type.kind == eKind::Int2;
}

// ---- Kinds of rewards

// An optional kind is empty instead, if it isn't known.
bool HoldsKinds(const ValueType& type) {
  if (type.kind == eKind::List) return HoldsKinds(*type.item);
  return type.kind == eKind::Enum && &type.names() == &NamesOf(ePrimitiveRewardType());
}

// The same cell with None in place of kinds of rewards that this version of the game doesn't know.
std::string KnownKinds(const std::string& cell) {
  if (cell.empty()) return cell;
  Cells kinds = Text::Split(cell, ';');
  for (std::string& kind : kinds)
    if (!Parse<ePrimitiveRewardType>(Text::Trim(kind), true)) kind = NameOf(ePrimitiveRewardType::None);
  return Text::Join(kinds, ";");
}
}  // namespace

// ---- The whole table

void TableReader::Read(std::string_view csv, const ValueType& list, void* rows) {
  constexpr size_t FIRST_ROW = RewardTable::FIRST_ROW;
  const RewardTable table(csv);
  const size_t count = table.end < FIRST_ROW ? 0 : table.end - FIRST_ROW;
  list.resize(rows, count);
  for (size_t column = 0; count > 0 && column < table.rows[0].size(); column++) {
    const FieldInfo* field = list.item->record().FindField(table.rows[0][column], true);
    if (!field) continue;
    for (size_t i = 0; i < count; i++) {
      const std::string& cell = table.Cell(i + FIRST_ROW, column);
      const bool fits = FillField(*field, list.at(rows, i), HoldsKinds(*field->type) ? KnownKinds(cell) : cell);
      if (!fits && MustBeWhole(*field->type)) throw std::runtime_error("\"" + cell + "\" does not fit " + field->name);
    }
  }
}
