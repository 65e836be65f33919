// ReadGoogleSheet.h: tables that designers keep in a shared online spreadsheet, as rows of cells or as records.
//
//   ReadGoogleSheet::FillData<DifficultData>(key, gridId, [](const std::vector<DifficultData>& rows) { … });
//
// The first row names the fields, the second is for people, the records follow up to the first row without a first cell. Lists
// are parted by line breaks inside their cell. It reads what those sheets have always held, faults included: lines end with a
// carriage return, and a comma parts cells even in quotes. For all other tables take engine/data/Tables.h.
//
// The frame stands still while a sheet is fetched. Utility::sheetHost is the service.
#pragma once
#include <functional>
#include <optional>

#include "engine/core/Fields.h"

namespace ReadGoogleSheet {
constexpr char Determiner = '\n';
using Cell = std::optional<std::string>;  // none beyond the end of a short row
using Table = std::vector<std::vector<Cell>>;

void GetTable(const std::string& id, const std::string& gridId, const std::function<void(const Table&)>& callBack);
void GetTableCvs(const std::string& csvString, const std::function<void(const Table&)>& callBack);

// A cell that can't be read throws, and nothing is handed over.
template <class T>
void FillDataCvs(const std::string& csvString, const std::function<void(const std::vector<T>&)>& calBack);
template <class T>
void FillData(const std::string& id, const std::string& gridId, const std::function<void(const std::vector<T>&)>& calBack);

// The tab's page, in the browser.
void OpenUrl(const std::string& sheetId, const std::string& gridId);

// The text that arrived; its status tells whether that is the sheet.
struct Answer {
  int status = 0;
  std::string text;
};
Answer LoadWebClient(const std::string& id, const std::string& gridId);

std::vector<std::string> SmartSplit(const std::string& csvString);
std::vector<std::string> SplitCsvLine(const std::string& line);

// Does the first row name this field?
bool HasColumn(const Table& table, std::string_view name);
size_t CountRecords(const Table& table);
void FillRecord(const Table& table, size_t index, const TypeInfo& type, void* record);

template <class T>
void FillDataCvs(const std::string& csvString, const std::function<void(const std::vector<T>&)>& calBack) {
  GetTableCvs(csvString, [&](const Table& table) {
    std::vector<T> records(CountRecords(table));
    for (size_t i = 0; i < records.size(); i++) FillRecord(table, i, T::StaticType(), &records[i]);
    calBack(records);
  });
}
template <class T>
void FillData(const std::string& id, const std::string& gridId, const std::function<void(const std::vector<T>&)>& calBack) {
  FillDataCvs<T>(LoadWebClient(id, gridId).text, calBack);
}
}  // namespace ReadGoogleSheet
