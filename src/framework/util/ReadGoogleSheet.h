// ReadGoogleSheet.h: reads tables that designers keep in a shared online spreadsheet, as rows of cells or as records.
//
//   ReadGoogleSheet::FillData<DifficultData>(key, gridId, [](const std::vector<DifficultData>& rows) { … });
//
// The first row has the names of the fields, the second one is a remark for people, and the records follow. The first row
// whose first cell is empty ends them. The values of a list stand on lines of their own within the cell.
//
// These sheets are read as they have always been, with some oddities: a line ends with a carriage return, and a comma
// separates cells even within quotes. For all other tables use engine/data/Tables.h.
//
// The game stands still while a sheet is downloaded. Utility::sheetHost names the service.
#pragma once
#include <functional>
#include <optional>

#include "engine/core/Fields.h"

namespace ReadGoogleSheet {
constexpr char Determiner = '\n';
using Cell = std::optional<std::string>;  // Empty if the row is shorter than others.
using Table = std::vector<std::vector<Cell>>;

void GetTable(const std::string& id, const std::string& gridId, const std::function<void(const Table&)>& callBack);
void GetTableCvs(const std::string& csvString, const std::function<void(const Table&)>& callBack);

// If a cell can't be read, these throw, and don't call the function.
template <class T>
void FillDataCvs(const std::string& csvString, const std::function<void(const std::vector<T>&)>& calBack);
template <class T>
void FillData(const std::string& id, const std::string& gridId, const std::function<void(const std::vector<T>&)>& calBack);

// Opens the sheet in the browser.
void OpenUrl(const std::string& sheetId, const std::string& gridId);

// What the service has answered. The text is the sheet only if the status is 200.
struct Answer {
  int status = 0;
  std::string text;
};
Answer LoadWebClient(const std::string& id, const std::string& gridId);

std::vector<std::string> SmartSplit(const std::string& csvString);
std::vector<std::string> SplitCsvLine(const std::string& line);

// Does the first row have this name?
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
