#include "services/store/IAPPackages.h"

#include "engine/pictures/Sprite.h"

ENUM_NAMES(eProductType)
FIELDS_OF(RewardInfo, Name, Amount)
FIELDS_OF(PackageInfo, PackageName, PackageIdentifier, Icon, CustomIcon, Type, Title, Description, Price, Currency, Rewards,
          DisplayPrice)
FIELDS_OF(IAPPackages, Data)

int IAPPackages::PriceInCoins(const std::string& packageName) const {
  const auto pack = std::ranges::find(Data, packageName, &PackageInfo::PackageName);
  return pack == Data.end() ? 0 : int(CoinsFor(pack->Price));
}

// The packs of coins stand in the table from the cheapest to the dearest. A price above the dearest one counts as if the
// number of coins went on growing as it does between the last two packs.
double IAPPackages::CoinsFor(double price) const {
  double lowerPrice = 0, lowerCoins = 0, worth = 0;
  for (const PackageInfo& pack : Data) {
    const bool isCoinPack = pack.PackageName.starts_with("Coin Pack ");
    if (!isCoinPack) continue;
    const double coins = pack.Rewards.empty() ? 0 : pack.Rewards[0].Amount;
    const bool isDearer = pack.Price > lowerPrice;
    const double coinsPerMoney = isDearer ? (coins - lowerCoins) / (pack.Price - lowerPrice) : 0;
    worth = coins + (price - pack.Price) * coinsPerMoney;
    if (price <= pack.Price) return worth;
    lowerPrice = pack.Price;
    lowerCoins = coins;
  }
  return worth;
}
