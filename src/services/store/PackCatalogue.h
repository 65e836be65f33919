// PackCatalogue.h: the packs that the app store sells, with the store's own prices. A pack has a name, by which the game
// knows it, and a store id, by which the store knows it.
#pragma once
#include "engine/core/Map.h"
#include "services/store/IAPPackages.h"

using PackageRef = std::shared_ptr<PackageInfo>;

// The variants of a pack, of which one is sold at a time. Packs with the same store id count as variants. In the table of
// today each pack has an id of its own, and so is its only variant.
struct ActivePackageInfo {
  PackageRef currentActivePackage;           // The one that is sold now.
  std::string defaultPackage;                // Its store id, until another one is chosen.
  Map<std::string, PackageRef> packageList;  // By store id.

  void SetPackageList(const std::string& defaultPackageIdentifier, const std::vector<PackageRef>& newList);
  // Sells the variant with this store id. An unknown id changes nothing.
  void SetActivePackage(const std::string& id);
};

// The last price that the store has told, kept on the device for the next start.
struct IAPSimplePrice {
  FIELDS(IAPSimplePrice)
  double p = 0;   // The price.
  std::string c;  // The currency.
};

class PackCatalogue {
 public:
  // Builds the catalogue. Until the store tells its prices, those hold that it told in an earlier run.
  void Read(const IAPPackages& config);

  // The pack with this store id, or null. `defaultPackage`: with the price from the game's tables instead of the store's.
  const PackageInfo* PackageIdentifierToPackageInfo(const std::string& id, bool defaultPackage) const;
  const ActivePackageInfo* PackageIdentifierToActivePackage(const std::string& id) const;
  // Both by the names of the packs; the second one holds prices from the game's tables.
  const Map<std::string, ActivePackageInfo>& ActivePackages() const { return activePackages; }
  const Map<std::string, PackageRef>& DefaultPackages() const { return defaultPackages; }
  // The name by which statistics know the pack. All variants share it.
  std::string GroupName(const PackageInfo& pack) const;

  // The store has told a price.
  void UpdatePrice(const std::string& identifier, double newPrice, const std::string& newCurrency);
  // Sells the variant with this store id from now on, if the id contains the name of its pack.
  void SellVariant(const std::string& id);

 private:
  Map<std::string, std::string> packageIdToPackageNameMapping;  // By store id.
  Map<std::string, PackageRef> defaultPackages;                 // By name, with prices from the game's tables.
  Map<std::string, PackageRef> currentPackages;                 // By name, with the store's prices.
  Map<std::string, ActivePackageInfo> activePackages;           // By name.
};
