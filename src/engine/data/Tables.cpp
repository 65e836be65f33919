#include "engine/data/Tables.h"

#include "engine/data/SheetRows.h"

Tables::Row Tables::SplitLine(std::string_view line) { return SheetRows::SplitLine(line); }

std::vector<Tables::Row> Tables::Split(std::string_view text, Dialect dialect) {
  if (dialect.isByLine) return SheetRows::Split(text);
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  std::vector<Row> rows;
  Row row;
  std::string cell;
  bool quoted = false;
  auto endRow = [&] {
    row.push_back(std::move(cell));
    rows.push_back(std::move(row));
    row.clear();
    cell.clear();
  };
  for (size_t i = 0; i < text.size(); i++) {
    char c = text[i];
    if (quoted) {
      if (c != '"') cell += c;
      else if (i + 1 < text.size() && text[i + 1] == '"') cell += text[++i];
      else quoted = false;
    } else if (c == '"' && cell.empty()) {
      quoted = true;
    } else if (c == dialect.separator) {
      row.push_back(std::move(cell));
      cell.clear();
    } else if (c == '\n') {
      endRow();
    } else if (c != '\r') {
      cell += c;
    }
  }
  if (!cell.empty() || !row.empty()) endRow();
  return rows;
}

std::string Tables::Quote(std::string_view cell, char separator) {
  if (cell.find_first_of("\"\r\n") == std::string_view::npos && cell.find(separator) == std::string_view::npos)
    return std::string(cell);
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
