// PriceConvertConfig.cpp: converts prices by the rates of their currencies.
#include "config/PriceConvertConfig.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "services/store/IAPPackages.h"

FIELDS_OF(PriceConvertData, currencyCode, rate)
FIELDS_OF(PriceConvertConfig, defaultData, data)

void PriceConvertConfig::UpdateOnlineConfig(const std::vector<PriceConvertData>& newData) {
  currentData = newData;
  // The test is negated so that a rate that is NaN goes, too. If nothing is left, the empty list
  // still hides the built-in rates, and lookups end at defaultData.
  std::erase_if(*currentData, [](const PriceConvertData& record) { return !(record.rate > 0); });
}

const PriceConvertData& PriceConvertConfig::GetLocalPriceConvertData(const std::string& currencyCode) const {
  if (currencyCode.empty()) return defaultData;
  for (const PriceConvertData& record : CurrentData()) {
    // Upper case is applied to the argument alone, so a record stored as "usd" would never match.
    if (record.currencyCode != Text::Upper(currencyCode)) continue;
    Log::Info("LocalPriceConvertData: " + record.currencyCode);
    return record;
  }
  Log::Info("GetLocalPriceConvertData fail! Use default currency: " + defaultData.currencyCode);
  return defaultData;
}

double PriceConvertConfig::GetPriceConvert(const std::string& currencyCode, double price) const {
  // With a reference rate of 2 and a local rate of 4, a price of 10 becomes 2 * 10 / 4 = 5.
  return double(defaultData.rate) * price / double(GetLocalPriceConvertData(currencyCode).rate);
}
double PriceConvertConfig::GetPriceConvert(const PackageInfo& packageInfo) const {
  return GetPriceConvert(packageInfo.Currency, packageInfo.Price);
}
