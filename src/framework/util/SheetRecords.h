// SheetRecords.h: fills records from the rows of a designers' sheet. The first row has the names of the fields, the second one is a
// remark for people, and the records follow. The values of a list stand on lines of their own within the cell.
#pragma once
#include "engine/types/Fields.h"
#include "framework/util/SheetText.h"

namespace SheetRecords {
constexpr char Determiner = '\n';  // between the values of a list

// Does the first row have this name?
bool HasColumn(const SheetText::Table& table, std::string_view name);
// A row whose first cell is quite empty ends the records.
size_t Count(const SheetText::Table& table);
// Throws if a cell doesn't fit its field. Empty cells change nothing.
void Fill(const SheetText::Table& table, size_t index, const TypeInfo& type, void* record);

template <class T>
std::vector<T> Read(const SheetText::Table& table) {
  std::vector<T> records(Count(table));
  for (size_t i = 0; i < records.size(); i++) Fill(table, i, T::StaticType(), &records[i]);
  return records;
}
}  // namespace SheetRecords
