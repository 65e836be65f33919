// GSheetAsset.h: records from a sheet as it is exported from a spreadsheet: one row has the fields' names, the records
// follow, and the first row with an empty first cell ends them.
//
//   std::vector<PackRow> rows = GSheetAsset::ParseCSV<PackRow>(text);
//
// In cells, lists are parted by ";", vectors stand in brackets, colours are "#FF8800", enumerations names or numbers. What
// can't be read throws, with its row and column.
#pragma once
#include "engine/data/Tables.h"

namespace GSheetAsset {
void ParseRows(const std::vector<Tables::Row>& rows, size_t nameIndex, size_t dataIndex, const TypeInfo& type,
               void* (*add)(void* list), void* list);

// Rows count from 0.
template <class T>
std::vector<T> ParseCSV(std::string_view text, size_t nameIndex = 0, size_t dataIndex = 1) {
  std::vector<T> records;
  auto add = [](void* list) -> void* { return &static_cast<std::vector<T>*>(list)->emplace_back(); };
  ParseRows(Tables::Split(text), nameIndex, dataIndex, T::StaticType(), add, &records);
  return records;
}
}  // namespace GSheetAsset
