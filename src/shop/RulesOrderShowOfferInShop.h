// RulesOrderShowOfferInShop.h: in which order the shop shows its packs: by what the player has paid so far, from the table
// Configs/RulesOrderShowOfferInShopConfig.json; or else as the server wants it.
#pragma once
#include "shop/ShopItems.h"

namespace RulesOrderShowOfferInShop {
using Section = std::vector<Ref<ShopBaseItem>>;

// The sections of one list. Each keeps its place among its siblings.
struct Sections {
  Section dynamicBundles, shopBundles, shopCoins;
};
void CheckShowBundleByTotalPay(const Sections& sections, float totalPay);
// The packs of this section in this order, from the place where its first item stands. A name that the section lacks leaves a gap.
void CheckBundleSibing(const Section& listBundle, const std::vector<std::string>& listSiblingPackageName);
// As the server wants it: packs that it doesn't name come first.
void SortAs(const Section& section, const std::vector<std::string>& wanted);
int BucketOf(float totalPay);  // 0, 5, 15, 20, 50 or 100
}  // namespace RulesOrderShowOfferInShop
