// ExchangeRates.cpp: downloads the table of rates, and keeps it on the device.
#include "online/api/ExchangeRates.h"

#include "config/PriceConvertConfig.h"
#include "engine/files/Preferences.h"
#include "framework/core/GSheetAsset.h"
#include "online/api/OnlineManager.h"
#include "services/server/OnlineConfig.h"
#include "services/server/TimeOnline.h"

static constexpr const char* PriceConvertKey = "ConvertPrice";  // a preference that keeps the last table

static void ApplyPriceConvertFromSave() {
  const auto rates = ReadReply<std::vector<PriceConvertData>>(Preferences::GetText(PriceConvertKey));
  if (rates && !rates->empty()) PriceConvertConfig::I->UpdateOnlineConfig(*rates);
}

static bool IsTableNew() {
  const int64_t lastUpdate = OnlineManager::I->Data.LastTimeUpdatePriceConvert;
  const bool hasTable = lastUpdate != -1;
  return hasTable && std::abs(TimeLocal::Now() - lastUpdate) <= DateTime::SECONDS_PER_DAY;
}

Task<> ExchangeRates::UpdatePriceConvert() {
  ApplyPriceConvertFromSave();
  if (IsTableNew()) co_return;
  UWRReply reply = co_await UWRManager::I->Send("GET", OnlineConfig::GetFolderURL(eOnlineFolderKey::CONVERT_PRICE));
  std::vector<PriceConvertData> rates;
  if (reply) Guarded("the table of prices", [&] { rates = GSheetAsset::ParseCSV<PriceConvertData>(reply.text, 0, 2); });
  // A web page that was sent in place of the table gives rows without a rate.
  std::erase_if(rates, [](const PriceConvertData& row) { return row.rate <= 0; });
  if (rates.empty()) co_return;
  PriceConvertConfig::I->UpdateOnlineConfig(rates);
  Preferences::SetText(PriceConvertKey, Json::Write(rates));
  OnlineManager::I->Data.LastTimeUpdatePriceConvert = TimeLocal::Now();
  OnlineManager::I->SetDataChanged();
}
