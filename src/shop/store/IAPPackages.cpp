/*
 * Estimates how many coins a price is worth by drawing straight lines between the coin packs of
 * the catalogue.
 */
#include "shop/store/IAPPackages.h"

#include "engine/render/Sprite.h"

ENUM_NAMES(eProductType)
FIELDS_OF(RewardInfo, Name, Amount)
FIELDS_OF(PackageInfo, PackageName, PackageIdentifier, Icon, CustomIcon, Type, Title, Description, Price, Currency, Rewards,
          DisplayPrice)
FIELDS_OF(IAPPackages, Data)

double IAPPackages::CoinsFor(double price) const {
  double lowerPrice = 0, lowerCoins = 0, worth = 0;
  for (const PackageInfo& pack : Data) {  // they stand from the smallest on
    if (!pack.PackageName.starts_with("Coin Pack ")) continue;
    double coins = pack.Rewards.empty() ? 0 : pack.Rewards[0].Amount;
    // Starts from this pack and goes back along the slope to the one below: with 1000 coins for 2
    // and 4000 for 5, a price of 3 gives 4000 - 2 * 1000 = 2000. Equal prices get slope 0, not a
    // division by zero.
    worth = coins + (price - pack.Price) * (pack.Price > lowerPrice ? (coins - lowerCoins) / (pack.Price - lowerPrice) : 0);
    if (price <= pack.Price) return worth;
    lowerPrice = pack.Price, lowerCoins = coins;
  }
  return worth;  // beyond the largest one, as from the one below it
}
