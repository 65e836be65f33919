#include "framework/util/ReadGoogleSheet.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"
#include "engine/net/Http.h"
#include "framework/util/Utility.h"

namespace {
constexpr size_t NAME_ROW = 0, FIRST_RECORD = 2;

std::string Service() { return Text::Contains(Utility::sheetHost, "://") ? Utility::sheetHost : "https://" + Utility::sheetHost; }
std::string WithoutReturns(const ReadGoogleSheet::Cell& cell) { return Text::Replace(cell.value_or(""), "\r", ""); }

// Reads one value from its text. Blanks around numbers and names don't matter. What is no colour becomes a transparent one;
// anything else that can't be read throws.
void Convert(const std::string& text, const ValueType& type, void* value, const std::string& field) {
  std::string piece = text;
  if (type.kind == eKind::Vec2 || type.kind == eKind::Vec3) {
    piece = Text::Replace(Text::Replace(piece, "(", ""), ")", "");
    std::vector<std::string> parts = Text::Split(piece, ',');
    size_t count = type.kind == eKind::Vec2 ? 2 : 3;
    if (parts.size() < count) throw std::runtime_error("\"" + text + "\" is too short for " + field);
    parts.resize(count);
    piece = Text::Join(parts, ",");
  } else if (type.kind == eKind::Bool) {
    piece = Text::Lower(piece);
  }
  if (type.kind == eKind::Text) {
    *static_cast<std::string*>(value) = piece;
    return;
  }
  const bool isRead = FromText(std::string(Text::Trim(piece)), type, value);
  if (isRead) return;
  if (type.kind != eKind::Color) throw std::runtime_error("\"" + text + "\" doesn't fit " + field);
  *static_cast<Color*>(value) = {0, 0, 0, 0};
}

void FillField(const std::string& text, const FieldInfo& field, void* value) {
  const ValueType& type = *field.type;
  if (type.kind == eKind::Resource || type.kind == eKind::Ref) return;
  if (type.kind != eKind::List && type.kind != eKind::Array) return Convert(text, type, value, field.name);
  const eKind item = type.item->kind;
  constexpr eKind READABLE[] = {eKind::Int, eKind::Float, eKind::Bool, eKind::Text, eKind::Enum};
  if (std::ranges::count(READABLE, item) == 0) return;
  std::vector<std::string> pieces = Text::Split(text, ReadGoogleSheet::Determiner);
  if (item == eKind::Text) std::erase(pieces, "");
  if (type.resize) type.resize(value, pieces.size());
  else if (type.count(value) != pieces.size()) throw std::runtime_error(field.name + " takes another number of values");
  for (size_t i = 0; i < pieces.size(); i++) Convert(pieces[i], *type.item, type.at(value, i), field.name);
}
}  // namespace

// ---- Fetching

ReadGoogleSheet::Answer ReadGoogleSheet::LoadWebClient(const std::string& id, const std::string& gridId) {
  HttpReply reply = Http::Get(Service() + "/spreadsheet/ccc?key=" + id + "&usp=sharing&output=csv&id=KEY&gid=" + gridId);
  Log::Info(reply.body);
  return {reply.status, reply.body};
}

void ReadGoogleSheet::GetTable(const std::string& id, const std::string& gridId,
                               const std::function<void(const Table&)>& callBack) {
  GetTableCvs(LoadWebClient(id, gridId).text, callBack);
}

void ReadGoogleSheet::OpenUrl(const std::string& sheetId, const std::string& gridId) {
  DeviceInfo::OpenAddress(Service() + "/spreadsheets/d/" + sheetId + "/edit#gid=" + gridId);
}

// ---- Splitting

std::vector<std::string> ReadGoogleSheet::SmartSplit(const std::string& csvString) {
  std::vector<std::string> lines(1);
  bool quoted = false;
  for (size_t i = 0; i < csvString.size(); i++) {
    char letter = csvString[i];
    if (letter == '"' && quoted && i + 1 < csvString.size() && csvString[i + 1] == '"') {
      lines.back() += '"';
      i++;
    } else if (letter == '"') {
      quoted = !quoted;
    } else if (letter == '\r' && !quoted) {
      lines.emplace_back();
    } else {
      lines.back() += letter;
    }
  }
  return lines;
}

std::vector<std::string> ReadGoogleSheet::SplitCsvLine(const std::string& line) { return Tables::SplitLine(line); }

void ReadGoogleSheet::GetTableCvs(const std::string& csvString, const std::function<void(const Table&)>& callBack) {
  Table table;
  size_t width = 0;
  for (const std::string& line : SmartSplit(csvString)) {
    auto& row = table.emplace_back();
    for (const std::string& cell : SplitCsvLine(line)) row.push_back(Text::Replace(cell, "\"\"", "\""));
    width = std::max(width, row.size());
  }
  for (auto& row : table) row.resize(width);
  callBack(table);
}

// ---- Records

bool ReadGoogleSheet::HasColumn(const Table& table, std::string_view name) {
  return !table.empty() && std::ranges::any_of(table[NAME_ROW], [&](const Cell& cell) { return WithoutReturns(cell) == name; });
}

size_t ReadGoogleSheet::CountRecords(const Table& table) {
  size_t row = FIRST_RECORD;
  while (row < table.size() && !table[row].empty() && table[row][0] && !table[row][0]->empty()) row++;
  return row - FIRST_RECORD;
}

void ReadGoogleSheet::FillRecord(const Table& table, size_t index, const TypeInfo& type, void* record) {
  const auto& names = table[NAME_ROW];
  for (size_t column = 0; column < names.size(); column++) {
    const std::string name = WithoutReturns(names[column]), text = WithoutReturns(table[FIRST_RECORD + index][column]);
    const auto field = std::ranges::find(type.fields, name, &FieldInfo::name);
    if (name.empty() || field == type.fields.end()) continue;
    // Each line begins with a line feed, which belongs to its first cell. That alone is no value.
    const bool isEmpty = field->type->kind == eKind::Text ? text.empty() : Text::Trim(text).empty();
    if (!isEmpty) FillField(text, *field, field->In(record));
  }
}
