// ReadGoogleSheet.h: reads tables that designers keep in a shared online spreadsheet, as rows of cells or as records.
//
//   ReadGoogleSheet::FillData<DifficultData>(key, gridId, [](const std::vector<DifficultData>& rows) { … });
//
// SheetText.h and SheetRecords.h explain how such a table must look. The game stands still while a sheet is downloaded.
// Utility::sheetHost names the service.
#pragma once
#include <functional>

#include "framework/util/SheetRecords.h"

namespace ReadGoogleSheet {
// Each function is called before these return. If the download fails, it gets what the service has answered: call LoadWebClient
// first if you need to know.
void GetTable(const std::string& id, const std::string& gridId, const std::function<void(const SheetText::Table&)>& callBack);
template <class T>
void FillData(const std::string& id, const std::string& gridId, const std::function<void(const std::vector<T>&)>& calBack);

// The same for a text that was downloaded already.
void GetTableCvs(const std::string& csvString, const std::function<void(const SheetText::Table&)>& callBack);
template <class T>
void FillDataCvs(const std::string& csvString, const std::function<void(const std::vector<T>&)>& calBack) {
  calBack(SheetRecords::Read<T>(SheetText::Split(csvString)));
}

// What the service has answered. The text is the sheet only if the status is 200.
struct Answer {
  int status = 0;
  std::string text;
};
Answer LoadWebClient(const std::string& id, const std::string& gridId);

// Opens the sheet in the browser.
void OpenUrl(const std::string& sheetId, const std::string& gridId);

inline std::vector<std::string> SmartSplit(const std::string& csvString) { return SheetText::Lines(csvString); }
inline std::vector<std::string> SplitCsvLine(const std::string& line) { return SheetText::Cells(line); }

template <class T>
void FillData(const std::string& id, const std::string& gridId, const std::function<void(const std::vector<T>&)>& calBack) {
  FillDataCvs<T>(LoadWebClient(id, gridId).text, calBack);
}
}  // namespace ReadGoogleSheet
