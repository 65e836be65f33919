#include "engine/data/Tables.h"

#include "engine/data/SheetRows.h"

Tables::Row Tables::SplitLine(std::string_view line) { return SheetRows::SplitLine(line); }

// Adds a text in quotes to a cell. It begins at `start`, behind its first quote. Gives the place behind the last one.
static size_t TakeQuoted(std::string_view text, size_t start, std::string& cell) {
  for (size_t i = start; i < text.size(); i++) {
    const bool isQuote = text[i] == '"';
    const bool isDoubled = isQuote && text.substr(i + 1).starts_with('"');
    if (isDoubled) i++;
    else if (isQuote) return i + 1;
    cell += text[i];
  }
  return text.size();
}

std::vector<Tables::Row> Tables::Split(std::string_view text, Dialect dialect) {
  if (dialect.isByLine) return SheetRows::Split(text);
  constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";  // some editors put it before the text
  if (text.starts_with(BYTE_ORDER_MARK)) text.remove_prefix(BYTE_ORDER_MARK.size());

  std::vector<Row> rows;
  Row row;
  std::string cell;
  const auto endCell = [&] { row.push_back(std::exchange(cell, {})); };
  const auto endRow = [&] {
    endCell();
    rows.push_back(std::exchange(row, {}));
  };
  for (size_t i = 0; i < text.size();) {
    const char c = text[i++];
    const bool beginsQuotes = c == '"' && cell.empty();
    if (beginsQuotes) i = TakeQuoted(text, i, cell);
    else if (c == dialect.separator) endCell();
    else if (c == '\n') endRow();
    else if (c != '\r') cell += c;
  }
  const bool hasOpenRow = !cell.empty() || !row.empty();  // the last line needs no line break
  if (hasOpenRow) endRow();
  return rows;
}

std::string Tables::Quote(std::string_view cell, char separator) {
  const bool needsQuotes = cell.find_first_of("\"\r\n") != cell.npos || cell.find(separator) != cell.npos;
  if (!needsQuotes) return std::string(cell);
  std::string quoted = "\"";
  for (char c : cell) {
    if (c == '"') quoted += '"';
    quoted += c;
  }
  return quoted + '"';
}

Tables::Columns::Columns(const TypeInfo& type, const Row& names, char listMark) : listMark(listMark) {
  for (const std::string& name : names) fields.push_back(type.FindField(name, true));
}

void Tables::Columns::Fill(void* record, const Row& cells) const {
  for (size_t i = 0; i < fields.size() && i < cells.size(); i++)
    if (fields[i] && !cells[i].empty()) FromText(cells[i], *fields[i]->type, fields[i]->In(record), listMark);
}

std::string Tables::WriteNames(const TypeInfo& type) {
  std::string line;
  for (const FieldInfo& field : type.fields) line += (line.empty() ? "" : ",") + Quote(field.json);
  return line + "\n";
}

std::string Tables::WriteRow(const TypeInfo& type, const void* record, char listMark) {
  std::string line;
  for (const FieldInfo& field : type.fields) {
    if (&field != &type.fields.front()) line += ',';
    line += Quote(ToText(*field.type, field.In(record), listMark));
  }
  return line + "\n";
}
