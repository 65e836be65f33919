// PriceConvertConfig.h: converts prices of the store into one reference currency, so that they can be added up.
#pragma once
#include "framework/core/AssetConfig.h"

struct PackageInfo;

struct PriceConvertData {
  FIELDS(PriceConvertData)
  std::string currencyCode;  // upper case
  float rate = 0;            // how much of this currency one unit of a common base is worth
};

class PriceConvertConfig : public AssetConfig<PriceConvertConfig> {
  FIELDS(PriceConvertConfig)

  // Takes rates from the server in place of the built-in ones. Rates of 0 or less are left out.
  void UpdateOnlineConfig(const std::vector<PriceConvertData>& newData);
  const std::vector<PriceConvertData>& CurrentData() const { return currentData ? *currentData : data; }

  const PriceConvertData& GetDefaultPriceConvertData() const { return defaultData; }
  // The rate of this currency. If the code is empty or unknown, that of the reference currency.
  const PriceConvertData& GetLocalPriceConvertData(const std::string& currencyCode) const;
  // The price in the reference currency.
  double GetPriceConvert(const std::string& currencyCode, double price) const;
  double GetPriceConvert(const PackageInfo& packageInfo) const;

 private:
  PriceConvertData defaultData;  // the reference currency
  std::vector<PriceConvertData> data;
  std::optional<std::vector<PriceConvertData>> currentData;
};
