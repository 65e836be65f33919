// PriceConvertConfig.h: turns prices of the store into one reference currency, so that they can be added up.
#pragma once
#include "framework/core/AssetConfig.h"

struct PackageInfo;

struct PriceConvertData {
  FIELDS(PriceConvertData)
  std::string currencyCode;  // upper case
  float rate = 0;            // units for one unit of a common base
};

class PriceConvertConfig : public AssetConfig<PriceConvertConfig> {
  FIELDS(PriceConvertConfig)

  // Rates from the server in place of the built-in ones. Those at or below 0 are left out.
  void UpdateOnlineConfig(const std::vector<PriceConvertData>& newData);
  const std::vector<PriceConvertData>& CurrentData() const { return currentData ? *currentData : data; }

  const PriceConvertData& GetDefaultPriceConvertData() const { return defaultData; }
  // The reference currency when the code is empty or unknown.
  const PriceConvertData& GetLocalPriceConvertData(const std::string& currencyCode) const;
  double GetPriceConvert(const std::string& currencyCode, double price) const;
  double GetPriceConvert(const PackageInfo& packageInfo) const;

 private:
  PriceConvertData defaultData;  // the reference currency
  std::vector<PriceConvertData> data;
  std::optional<std::vector<PriceConvertData>> currentData;
};
