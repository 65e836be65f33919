#include "engine/data/Tables.h"

#include "engine/core/Text.h"

Tables::Row Tables::SplitLine(std::string_view line) {
  Row cells;
  for (size_t at = 0; at < line.size();) {
    std::string_view cell;
    size_t end = at;
    // A cell in quotes reaches to the last one that closes it: pairs belong to it.
    if (line[at] == '"') {
      size_t next = at + 1, closed = std::string_view::npos;
      while (next < line.size()) {
        if (line[next] != '"') {
          next++;
        } else if (next + 1 < line.size() && line[next + 1] == '"') {
          if (next > at + 1) closed = next;  // it may also be the end
          next += 2;
        } else {
          if (next > at + 1) closed = next;
          break;
        }
      }
      if (closed != std::string_view::npos) {
        cell = line.substr(at + 1, closed - at - 1);
        end = closed + 1;
      }
    }
    if (end == at && line[at] != ',') {
      end = std::min(line.find(',', at), line.size());
      cell = line.substr(at, end - at);
    }
    cells.emplace_back(cell);
    at = end < line.size() && line[end] == ',' ? end + 1 : end;
  }
  return cells;
}

std::vector<Tables::Row> Tables::Split(std::string_view text, Dialect dialect) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  std::vector<Row> rows;
  if (dialect.isByLine) {
    for (const std::string& line : Text::Split(Text::Replace(std::string(text), "\r", ""), '\n'))
      for (std::string& cell : rows.emplace_back(SplitLine(line))) cell = Text::Replace(cell, "\"\"", "\"");
    return rows;
  }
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
