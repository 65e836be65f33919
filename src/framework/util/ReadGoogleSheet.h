// ReadGoogleSheet.h: reads tables that designers keep in a shared online spreadsheet, as rows of cells or as records.
//
//   ReadGoogleSheet::FillData<DifficultData>(key, gridId, [](const std::vector<DifficultData>& rows) { … });
//
// For records, the first row has the names of the fields, the second one is a remark for people, and the records follow. The
// values of a list stand on lines of their own within the cell.
//
// These sheets are read as they have always been, with an oddity: a carriage return ends a line, so that the line feed behind it
// stands at the beginning of the next line's first cell. For all other tables use engine/data/Tables.h.
//
// The game stands still while a sheet is downloaded. Utility::sheetHost names the service.
#pragma once
#include <functional>

#include "engine/types/Fields.h"

namespace ReadGoogleSheet {
using Cell = std::optional<std::string>;  // Empty if the row is shorter than others.
using Table = std::vector<std::vector<Cell>>;

// ---- From the service
// Each function is called before these return. If the download fails, it gets what the service has answered: call LoadWebClient
// first if you need to know.
void GetTable(const std::string& id, const std::string& gridId, const std::function<void(const Table&)>& callBack);
template <class T>
void FillData(const std::string& id, const std::string& gridId, const std::function<void(const std::vector<T>&)>& calBack);

// What the service has answered. The text is the sheet only if the status is 200.
struct Answer {
  int status = 0;
  std::string text;
};
Answer LoadWebClient(const std::string& id, const std::string& gridId);

// Opens the sheet in the browser.
void OpenUrl(const std::string& sheetId, const std::string& gridId);

// ---- From a text that was downloaded already
void GetTableCvs(const std::string& csvString, const std::function<void(const Table&)>& callBack);
template <class T>
void FillDataCvs(const std::string& csvString, const std::function<void(const std::vector<T>&)>& calBack);

std::vector<std::string> SmartSplit(const std::string& csvString);  // into lines
std::vector<std::string> SplitCsvLine(const std::string& line);     // into cells

// ---- Records
constexpr char Determiner = '\n';  // between the values of a list

// Does the first row have this name?
bool HasColumn(const Table& table, std::string_view name);
// A row whose first cell is quite empty ends the records.
size_t CountRecords(const Table& table);
// Throws if a cell doesn't fit its field. Empty cells change nothing.
void FillRecord(const Table& table, size_t index, const TypeInfo& type, void* record);

template <class T>
void FillDataCvs(const std::string& csvString, const std::function<void(const std::vector<T>&)>& calBack) {
  GetTableCvs(csvString, [&calBack](const Table& table) {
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
