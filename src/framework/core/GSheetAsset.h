// GSheetAsset.h: reads records from a table that was exported from a spreadsheet as CSV. One row has the names of the
// fields, and the records follow. The first row whose first cell is empty ends them.
//
//   std::vector<PackRow> rows = GSheetAsset::ParseCSV<PackRow>(text);
//
// In a cell, the values of a list are separated by ";", vectors stand in brackets, colours are written as "#FF8800", and
// enumerations as names or numbers. A cell that can't be read throws an error, which names its row and column.
#pragma once
#include "engine/data/Tables.h"

namespace GSheetAsset {
void ParseRows(const std::vector<Tables::Row>& rows, size_t nameIndex, size_t dataIndex, const TypeInfo& type,
               void* (*add)(void* list), void* list);

// `nameIndex` is the row with the names, `dataIndex` that of the first record; both count from 0.
template <class T>
std::vector<T> ParseCSV(std::string_view text, size_t nameIndex = 0, size_t dataIndex = 1) {
  std::vector<T> records;
  auto add = [](void* list) -> void* { return &static_cast<std::vector<T>*>(list)->emplace_back(); };
  ParseRows(Tables::Split(text), nameIndex, dataIndex, T::StaticType(), add, &records);
  return records;
}
}  // namespace GSheetAsset
