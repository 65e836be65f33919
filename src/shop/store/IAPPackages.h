// IAPPackages.h: the packs that the store sells.
#pragma once
#include "framework/core/AssetConfig.h"
#include "framework/util/Utility.h"

class Sprite;

ENUM(eProductType, Consumable, NonConsumable, Subscription)

// One line of what a pack gives: "Coin", "Thunder", "RemoveAds" …
struct RewardInfo {
  FIELDS(RewardInfo)
  std::string Name;
  int Amount = 0;
};

struct PackageInfo {
  FIELDS(PackageInfo)
  std::string PackageName;           // by which the game buys it
  PlatformString PackageIdentifier;
  Res<Sprite> Icon;
  std::vector<Res<Sprite>> CustomIcon;
  eProductType Type = eProductType::Consumable;
  std::string Title;                 // a term; PackageName with "_Name" when empty
  std::string Description;
  double Price = 0;                  // in that currency
  std::string Currency;              // code, "USD"; empty until the store tells it
  std::vector<RewardInfo> Rewards;   // offers give what they showed instead, see PackSale.h
  std::string DisplayPrice;          // on buttons

  const std::string& StoreId() const { return PackageIdentifier.getString(); }
  bool IsSubscription() const { return Type == eProductType::Subscription; }
};

class IAPPackages : public AssetConfig<IAPPackages> {
  FIELDS(IAPPackages)
  std::vector<PackageInfo> Data;
  const std::vector<PackageInfo>& CurrentData() const { return Data; }
  double CoinsFor(double price) const;  // as many as the shop gives for it; between two packs evenly
};
