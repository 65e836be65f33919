// IAPPackages.h: the packs that the store sells.
#pragma once
#include "framework/core/AssetConfig.h"

struct PackageInfo {
  FIELDS(PackageInfo)
  std::string PackageName;
  std::string Currency;  // code, "USD"
  double Price = 0;      // in that currency
};

class IAPPackages : public AssetConfig<IAPPackages> {
  FIELDS(IAPPackages)
  std::vector<PackageInfo> Data;
  const std::vector<PackageInfo>& CurrentData() const { return Data; }
};
