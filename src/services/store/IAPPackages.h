// IAPPackages.h: the table of the packs that the app store sells for money, and what each of them gives.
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
  std::string PackageName;           // The game's name for it.
  PlatformString PackageIdentifier;  // The store's name for it; see StoreId.
  Res<Sprite> Icon;
  std::vector<Res<Sprite>> CustomIcon;
  eProductType Type = eProductType::Consumable;
  std::string Title;                 // A term; if empty, PackageName with "_Name" is the term.
  std::string Description;
  double Price = 0;                 // In this currency:
  std::string Currency;             // A code such as "USD"; empty until the store tells it.
  std::vector<RewardInfo> Rewards;  // What it gives, unless an offer shows other rewards; see PackSale.h.
  std::string DisplayPrice;         // The text on buttons.

  const std::string& StoreId() const { return PackageIdentifier.getString(); }
  bool IsSubscription() const { return Type == eProductType::Subscription; }
};

class IAPPackages : public AssetConfig<IAPPackages> {
  FIELDS(IAPPackages)
  std::vector<PackageInfo> Data;
  const std::vector<PackageInfo>& CurrentData() const { return Data; }
  // How many coins the shop gives for this price. Between the prices of two packs of coins, the number grows evenly.
  double CoinsFor(double price) const;
  // The coins that the price of this pack would buy. 0 if there is no such pack.
  int PriceInCoins(const std::string& packageName) const;
};
