#include "framework/util/ReadGoogleSheet.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/Http.h"
#include "framework/util/Utility.h"

static std::string SheetService() {
  return Text::Contains(Utility::sheetHost, "://") ? Utility::sheetHost : "https://" + Utility::sheetHost;
}

ReadGoogleSheet::Answer ReadGoogleSheet::LoadWebClient(const std::string& id, const std::string& gridId) {
  HttpReply reply = Http::Get(SheetService() + "/spreadsheet/ccc?key=" + id + "&usp=sharing&output=csv&id=KEY&gid=" + gridId);
  Log::Info(reply.body);
  return {reply.status, reply.body};
}

void ReadGoogleSheet::OpenUrl(const std::string& sheetId, const std::string& gridId) {
  DeviceInfo::OpenAddress(SheetService() + "/spreadsheets/d/" + sheetId + "/edit#gid=" + gridId);
}

void ReadGoogleSheet::GetTable(const std::string& id, const std::string& gridId,
                               const std::function<void(const SheetText::Table&)>& callBack) {
  GetTableCvs(LoadWebClient(id, gridId).text, callBack);
}

void ReadGoogleSheet::GetTableCvs(const std::string& csvString, const std::function<void(const SheetText::Table&)>& callBack) {
  callBack(SheetText::Split(csvString));
}
