// Tables.h: rows of CSV text to records and back. Columns find their fields by name, in any case.
//
//   std::vector<PackRow> rows = Tables::Read<PackRow>(text);
//
// Readers with rules of their own take Split and Columns instead.
#pragma once
#include "engine/core/Fields.h"

namespace Tables {
using Row = std::vector<std::string>;

// Cells may stand in quotes, which then hold separators, line breaks and doubled quotes.
struct Dialect {
  char separator = ',';
  bool isByLine = false;  // as shared sheets are exported: a line break always ends the row, and a comma at its end adds no cell
};
std::vector<Row> Split(std::string_view text, Dialect dialect = {});
// One line of a shared sheet. Doubled quotes stay as they are.
Row SplitLine(std::string_view line);
// One cell, in quotes where it needs them.
std::string Quote(std::string_view cell, char separator = ',');

// Which field each column fills; columns without a field are skipped.
class Columns {
 public:
  Columns(const TypeInfo& type, const Row& names, char listMark = ';');
  // An empty cell, and one that can't be read, leave the field as it is.
  void Fill(void* record, const Row& cells) const;

 private:
  std::vector<const FieldInfo*> fields;
  char listMark;
};

// The first row names the fields; empty rows are skipped.
template <class T>
std::vector<T> Read(std::string_view text, char listMark = ';') {
  std::vector<T> records;
  std::vector<Row> rows = Split(text);
  if (rows.empty()) return records;
  Columns columns(T::StaticType(), rows[0], listMark);
  for (size_t i = 1; i < rows.size(); i++) {
    if (rows[i].size() == 1 && rows[i][0].empty()) continue;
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
