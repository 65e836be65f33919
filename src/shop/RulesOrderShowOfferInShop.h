// RulesOrderShowOfferInShop.h: puts the packs of the shop in order. Either the server names the order, or it depends on
// what the player has paid so far, and stands in the table Configs/RulesOrderShowOfferInShopConfig.json.
#pragma once
#include "shop/ShopItems.h"

namespace RulesOrderShowOfferInShop {
using Section = std::vector<Ref<ShopBaseItem>>;

// The sections of one list. The functions below only change the order within a section.
struct Sections {
  Section dynamicBundles, shopBundles, shopCoins;
};
// Orders all sections by what the player has paid. `totalPay` is in the reference currency.
void CheckShowBundleByTotalPay(const Sections& sections, float totalPay);
// Places the packs of one section in the order of these names, beginning where its first item stands. A name that the
// section lacks uses up a place.
void CheckBundleSibing(const Section& listBundle, const std::vector<std::string>& listSiblingPackageName);
// Sorts one section in the order that the server has named. Packs that the server doesn't name come first.
void SortAs(const Section& section, const std::vector<std::string>& wanted);
// The table has rows for groups of players (buckets). Returns 0, 5, 15, 20, 50 or 100: the smallest that is at least
// `totalPay`, and 100 for everything above 50.
int BucketOf(float totalPay);
}  // namespace RulesOrderShowOfferInShop
