// PackCatalogue.cpp: builds the catalogue from the table of packs, and keeps the store's prices in it.
#include "services/store/PackCatalogue.h"

#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Preferences.h"

// Read makes two separate objects for each pack: one with the table's price, one with the last
// price from the store. A search by store id takes two steps, from the id to a name and from the
// name to the pack. The active packages point to the same objects as currentPackages, so a price
// that UpdatePrice writes there shows in both at once. It is also stored under the store id, where
// the next Read finds it.
FIELDS_OF(IAPSimplePrice, p, c)

// ---- Variants

void ActivePackageInfo::SetPackageList(const std::string& defaultPackageIdentifier, const std::vector<PackageRef>& newList) {
  defaultPackage = defaultPackageIdentifier;
  packageList.Clear();
  for (const PackageRef& pack : newList) packageList.Set(pack->StoreId(), pack);
  // Comes last, because SetActivePackage looks the id up in the list that has just been filled.
  SetActivePackage(defaultPackageIdentifier);
}

void ActivePackageInfo::SetActivePackage(const std::string& id) {
  if (PackageRef pack = packageList.Get(id)) currentActivePackage = pack;
}

// ---- The catalogue

static PackageInfo WithLastPrice(PackageInfo pack) {
  IAPSimplePrice last;
  Guarded("a stored price", [&] { Json::Read(Preferences::GetText(pack.StoreId()), last); });
  // The currency shows whether a price was stored, since a fresh IAPSimplePrice has an empty one.
  // A price stored without a currency is ignored as well.
  const bool isKnown = !last.c.empty();
  if (!isKnown) return pack;
  pack.Price = last.p;
  pack.Currency = last.c;
  pack.DisplayPrice = Text::Format("{0} {1}", last.p, last.c);
  return pack;
}

void PackCatalogue::Read(const IAPPackages& config) {
  Map<std::string, std::vector<PackageRef>> groups;  // By store id.
  for (PackageInfo configured : config.Data) {
    const std::string &name = configured.PackageName, &storeId = configured.StoreId();
    configured.DisplayPrice = Text::Format("{0} {1}", configured.Price, configured.Currency);
    auto current = std::make_shared<PackageInfo>(WithLastPrice(configured));
    // A copy of its own, made from the table's values, so that later changes to the current pack
    // don't reach it.
    defaultPackages.Set(name, std::make_shared<PackageInfo>(configured));
    currentPackages.Set(name, current);
    packageIdToPackageNameMapping.Set(storeId, name);
    groups[storeId].push_back(current);
  }
  // A second pass, because a group is complete only when all packs have been read. It is filed
  // under the name that the mapping holds for its store id, the same one that GroupName returns.
  for (const auto& [storeId, packs] : groups) {
    const std::string name = packageIdToPackageNameMapping.Get(storeId);
    activePackages[name].SetPackageList(storeId, packs);
  }
}

const PackageInfo* PackCatalogue::PackageIdentifierToPackageInfo(const std::string& id, bool defaultPackage) const {
  const std::string* name = packageIdToPackageNameMapping.Find(id);
  if (!name) return nullptr;
  const Map<std::string, PackageRef>& packages = defaultPackage ? defaultPackages : currentPackages;
  return packages.Get(*name).get();
}

const ActivePackageInfo* PackCatalogue::PackageIdentifierToActivePackage(const std::string& id) const {
  const std::string* name = packageIdToPackageNameMapping.Find(id);
  return name ? activePackages.Find(*name) : nullptr;
}

std::string PackCatalogue::GroupName(const PackageInfo& pack) const {
  return packageIdToPackageNameMapping.Get(pack.StoreId(), pack.PackageName);
}

static std::string StorePrice(const PackageInfo& pack) {
  // 4.99 in "USD" gives "$4.99"; other currencies put the code behind the number.
  return pack.Currency == "USD" ? Text::Format("${0}", pack.Price) : Text::Format("{0} {1}", pack.Price, pack.Currency);
}

void PackCatalogue::UpdatePrice(const std::string& identifier, double newPrice, const std::string& newCurrency) {
  const std::string* name = packageIdToPackageNameMapping.Find(identifier);
  // For an unknown id nothing is changed and nothing is stored.
  if (!name) return;
  PackageInfo& pack = *currentPackages.At(*name);
  pack.Price = newPrice;
  pack.Currency = newCurrency;
  pack.DisplayPrice = StorePrice(pack);
  IAPSimplePrice price;
  price.p = newPrice;
  price.c = newCurrency;
  Preferences::SetText(identifier, Json::Write(price));
}

// Finds the pack whose name is a part of the store id. No store id in the table of today contains such a name, so this changes
// nothing yet.
void PackCatalogue::SellVariant(const std::string& id) {
  const auto pack = std::ranges::find_if(activePackages, [&id](const auto& each) { return Text::Contains(id, each.first); });
  // A matching name isn't enough: SetActivePackage also needs the id in that pack's list, or the
  // present variant stays.
  if (pack != activePackages.end()) pack->second.SetActivePackage(id);
}
