/*
 * Turns CSV text, downloaded or given, into a table of cells and copies its rows into records.
 * SmartSplit makes the lines, SplitCsvLine the cells, and GetTableCvs evens out the rows before it
 * hands the table to the callback. CountRecords then finds how many records there are, and
 * FillRecord matches column names to the fields that a TypeInfo describes. Each value passes
 * through FillField, which takes lists apart, and Convert, which reads a single piece.
 */
#include "framework/util/ReadGoogleSheet.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Tables.h"
#include "engine/net/Http.h"
#include "framework/util/Utility.h"

// ---- From the service

static std::string SheetService() {
  // A host that names its own scheme is used as it is; a bare one gets https.
  return Text::Contains(Utility::sheetHost, "://") ? Utility::sheetHost : "https://" + Utility::sheetHost;
}

ReadGoogleSheet::Answer ReadGoogleSheet::LoadWebClient(const std::string& id, const std::string& gridId) {
  HttpReply reply = Http::Get(SheetService() + "/spreadsheet/ccc?key=" + id + "&usp=sharing&output=csv&id=KEY&gid=" + gridId);
  Log::Info(reply.body);
  return {reply.status, reply.body};
}

void ReadGoogleSheet::OpenUrl(const std::string& sheetId, const std::string& gridId) {
  DeviceInfo::OpenAddress(SheetService() + "/spreadsheets/d/" + sheetId + "/edit#gid=" + gridId);
}

void ReadGoogleSheet::GetTable(const std::string& id, const std::string& gridId,
                               const std::function<void(const Table&)>& callBack) {
  GetTableCvs(LoadWebClient(id, gridId).text, callBack);
}

// ---- From a text to rows of cells

// The text in quotes that begins at `start`, behind the first quote. `end` becomes the place behind the last one.
static std::string QuotedText(const std::string& text, size_t start, size_t& end) {
  std::string quoted;
  for (end = start; end < text.size(); end++) {
    const bool isQuote = text[end] == '"';
    // Two quotes in a row stand for one quote in the text: the first is skipped and the second is
    // added below. A single quote ends the text. If none follows, everything up to the end of the
    // text is taken.
    const bool isDoubled = isQuote && end + 1 < text.size() && text[end + 1] == '"';
    if (isDoubled) {
      end++;
    } else if (isQuote) {
      end++;
      break;
    }
    quoted += text[end];
  }
  return quoted;
}

// Carriage returns and commas within quotes must not divide anything. QuotedText therefore takes a
// quoted part in one go, and only a carriage return outside quotes begins a new line. An empty
// text still gives one empty line.
std::vector<std::string> ReadGoogleSheet::SmartSplit(const std::string& text) {
  std::vector<std::string> lines(1);
  for (size_t i = 0; i < text.size();) {
    const char letter = text[i++];
    if (letter == '\r') {
      lines.emplace_back();
    } else if (letter != '"') {
      lines.back() += letter;
    } else {
      // The first i is copied as the start, the second is a reference that moves on, so the loop
      // continues behind the closing quote.
      const std::string quoted = QuotedText(text, i, i);
      std::string& line = lines.back();
      const bool hasComma = Text::Contains(quoted, ",");
      if (!hasComma) {
        line += quoted;
        continue;
      }
      // The cell keeps its quotes, so that SplitCsvLine doesn't divide it. The line feed of the line before belongs to the first cell.
      const std::string lineFeed = line == "\n" ? std::exchange(line, "") : "";
      // QuotedText has reduced doubled quotes to single ones, so they are doubled again inside the
      // new pair of quotes. A line that holds only a line feed, followed by the quoted text a,b,
      // becomes one quoted cell with the line feed in front.
      line += '"' + lineFeed + Text::Replace(quoted, "\"", "\"\"") + '"';
    }
  }
  return lines;
}

std::vector<std::string> ReadGoogleSheet::SplitCsvLine(const std::string& line) { return Tables::SplitLine(line); }

// All rows get as many cells as the longest one.
void ReadGoogleSheet::GetTableCvs(const std::string& csvString, const std::function<void(const Table&)>& callBack) {
  Table table;
  size_t width = 0;
  for (const std::string& line : SmartSplit(csvString)) {
    auto& row = table.emplace_back();
    for (const std::string& cell : SplitCsvLine(line)) row.push_back(Text::Replace(cell, "\"\"", "\""));
    width = std::max(width, row.size());
  }
  // The added cells hold no value, while a cell that was empty in the text holds an empty string.
  // FillRecord needs the equal width, since it reads each row at the columns of the first one.
  for (auto& row : table) row.resize(width);
  callBack(table);
}

// ---- From rows to records

static constexpr size_t NAME_ROW = 0, FIRST_RECORD = 2;

// Carriage returns within quotes don't end a line and so remain in the cell. A cell without a
// value reads as an empty text.
static std::string WithoutReturns(const ReadGoogleSheet::Cell& cell) { return Text::Replace(cell.value_or(""), "\r", ""); }

// "(1.5,2)" becomes "1.5,2". Further numbers are left out.
static std::string NumbersOfVector(const std::string& text, size_t count, const std::string& field) {
  std::vector<std::string> numbers = Text::Split(Text::Replace(Text::Replace(text, "(", ""), ")", ""), ',');
  if (numbers.size() < count) throw std::runtime_error("\"" + text + "\" is too short for " + field);
  numbers.resize(count);
  return Text::Join(numbers, ",");
}

// Brings a text into the form in which FromText reads it: vectors lose their brackets and surplus
// numbers, and "TRUE" becomes "true".
static std::string AsEngineText(const std::string& text, eKind kind, const std::string& field) {
  switch (kind) {
    case eKind::Vec2: return NumbersOfVector(text, 2, field);
    case eKind::Vec3: return NumbersOfVector(text, 3, field);
    case eKind::Bool: return Text::Lower(text);
    default: return text;
  }
}

// Reads one value from its text. Blanks around numbers and names don't matter. What is no colour becomes a transparent one;
// anything else that can't be read throws.
static void Convert(const std::string& text, const ValueType& type, void* value, const std::string& field) {
  // Texts are stored as they stand, with their blanks, and so must return before the trimming
  // below.
  if (type.kind == eKind::Text) {
    *static_cast<std::string*>(value) = text;
    return;
  }
  const std::string piece = AsEngineText(text, type.kind, field);
  const bool isRead = FromText(std::string(Text::Trim(piece)), type, value);
  if (isRead) return;
  if (type.kind != eKind::Color) throw std::runtime_error("\"" + text + "\" doesn't fit " + field);
  *static_cast<Color*>(value) = {0, 0, 0, 0};
}

static void FillField(const std::string& text, const FieldInfo& field, void* value) {
  const ValueType& type = *field.type;
  // Fields of these kinds keep their value without an error, even if the cell has a text. The same
  // goes for lists whose items aren't among the readable kinds below.
  if (type.kind == eKind::Resource || type.kind == eKind::Ref) return;
  if (type.kind != eKind::List && type.kind != eKind::Array) return Convert(text, type, value, field.name);
  const eKind item = type.item->kind;
  constexpr eKind READABLE[] = {eKind::Int, eKind::Float, eKind::Bool, eKind::Text, eKind::Enum};
  if (std::ranges::count(READABLE, item) == 0) return;
  std::vector<std::string> pieces = Text::Split(text, ReadGoogleSheet::Determiner);
  // A cell with a line feed, "red", a line feed and "blue" splits into an empty piece and two
  // words; only the words remain. Blank lines between texts vanish, too.
  if (item == eKind::Text) std::erase(pieces, "");
  // This has to come before the loop, which writes to the places made here. A type without resize
  // has a fixed size, so 2 values for 3 places throw.
  if (type.resize) type.resize(value, pieces.size());
  else if (type.count(value) != pieces.size()) throw std::runtime_error(field.name + " takes another number of values");
  for (size_t i = 0; i < pieces.size(); i++) Convert(pieces[i], *type.item, type.at(value, i), field.name);
}

bool ReadGoogleSheet::HasColumn(const ReadGoogleSheet::Table& table, std::string_view name) {
  return !table.empty() &&
         std::ranges::any_of(table[NAME_ROW], [&](const ReadGoogleSheet::Cell& cell) { return WithoutReturns(cell) == name; });
}

size_t ReadGoogleSheet::CountRecords(const ReadGoogleSheet::Table& table) {
  size_t row = FIRST_RECORD;
  while (row < table.size() && !table[row].empty() && table[row][0] && !table[row][0]->empty()) row++;
  return row - FIRST_RECORD;
}

// The index must be below CountRecords. When a cell throws, the fields of the columns before it
// are already filled.
void ReadGoogleSheet::FillRecord(const ReadGoogleSheet::Table& table, size_t index, const TypeInfo& type, void* record) {
  const auto& names = table[NAME_ROW];
  for (size_t column = 0; column < names.size(); column++) {
    const std::string name = WithoutReturns(names[column]), text = WithoutReturns(table[FIRST_RECORD + index][column]);
    const auto field = std::ranges::find(type.fields, name, &FieldInfo::name);
    // Columns that match no field are passed over, so a sheet may have more columns than the
    // record has fields.
    if (name.empty() || field == type.fields.end()) continue;
    // Each line begins with a line feed, which belongs to its first cell. That alone is no value.
    const bool isEmpty = field->type->kind == eKind::Text ? text.empty() : Text::Trim(text).empty();
    if (!isEmpty) FillField(text, *field, field->In(record));
  }
}
