// Tables.h: tables as text (CSV), as spreadsheets export them, to records and back.
//
//   struct PackRow { FIELDS(PackRow) std::string name; int price = 0; };     // with FIELDS_OF in a .cpp file
//   std::vector<PackRow> rows = Tables::Read<PackRow>("name,price\nSmall,99\nLarge,499");
//
// The first line names the columns. They find their fields by name, whatever their order and case. Columns without a field are
// left out. Code that has rules of its own for rows or cells uses Split and Columns instead of Read.
#pragma once
#include "engine/types/Fields.h"

namespace Tables {
using Row = std::vector<std::string>;

// A cell in quotes may hold separators and line breaks, and a quote that is written twice.
struct Dialect {
  char separator = ',';
  // For tables that come from a shared sheet: a line break always ends the row, even in quotes, and a comma at the end of a
  // line adds no empty cell.
  bool isByLine = false;
};
std::vector<Row> Split(std::string_view text, Dialect dialect = {});
// One line of a shared sheet. Quotes that are written twice stay so.
Row SplitLine(std::string_view line);
// The text of one cell, in quotes if it needs them.
std::string Quote(std::string_view cell, char separator = ',');

// Knows which field each column fills. `listMark` stands between the items of a list, as in FromText.
class Columns {
 public:
  Columns(const TypeInfo& type, const Row& names, char listMark = ';');
  // Cells that are empty or can't be read leave their field as it is.
  void Fill(void* record, const Row& cells) const;

 private:
  std::vector<const FieldInfo*> fields;  // by column; null for a column without a field
  char listMark;
};

// Leaves out empty lines.
template <class T>
std::vector<T> Read(std::string_view text, char listMark = ';') {
  std::vector<T> records;
  std::vector<Row> rows = Split(text);
  if (rows.empty()) return records;
  Columns columns(T::StaticType(), rows[0], listMark);
  for (size_t i = 1; i < rows.size(); i++) {
    const bool isEmptyLine = rows[i].size() == 1 && rows[i][0].empty();
    if (isEmptyLine) continue;
    columns.Fill(&records.emplace_back(), rows[i]);
  }
  return records;
}

std::string WriteNames(const TypeInfo& type);
std::string WriteRow(const TypeInfo& type, const void* record, char listMark = ';');
template <class T>
std::string Write(const std::vector<T>& records, char listMark = ';') {
  std::string text = WriteNames(T::StaticType());
  for (const T& record : records) text += WriteRow(T::StaticType(), &record, listMark);
  return text;
}
}  // namespace Tables
