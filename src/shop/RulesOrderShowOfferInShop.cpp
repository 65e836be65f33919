// RulesOrderShowOfferInShop.cpp: sorts the sections of the shop.
#include "shop/RulesOrderShowOfferInShop.h"

#include "config/GameConfig.h"
#include "services/store/IAPPackages.h"
#include "services/store/RulesOrderShowOfferInShopConfig.h"

int RulesOrderShowOfferInShop::BucketOf(float totalPay) {
  constexpr int ALL_ABOVE = 100;
  // The bounds are inclusive and tried in rising order: 5 gives 5, 5.5 gives 15, and 0 or less
  // gives 0.
  for (int bucket : {0, 5, 15, 20, 50})
    if (totalPay <= float(bucket)) return bucket;
  return ALL_ABOVE;
}

// This is a place among siblings, so two places compare well only under the same parent.
static int PlaceOf(const Ref<ShopBaseItem>& item) { return item->object->SiblingIndex(); }

void RulesOrderShowOfferInShop::SortAs(const Section& section, const std::vector<std::string>& wanted) {
  if (section.empty()) return;
  Section sorted = section;
  // Sorted by place first, because the list may be in another order than the screen. The stable
  // sort below then leaves packs with equal rank as they stand now, and the first element gives
  // the starting place.
  std::ranges::sort(sorted, {}, &PlaceOf);
  const int firstPlace = PlaceOf(sorted[0]);
  constexpr int NOT_NAMED = -1;  // Such packs come first, and keep their present order.
  const auto wantedPlaceOf = [&](const Ref<ShopBaseItem>& item) {
    const auto place = std::ranges::find(wanted, item->PackageName);
    return place == wanted.end() ? NOT_NAMED : int(place - wanted.begin());
  };
  std::ranges::stable_sort(sorted, {}, wantedPlaceOf);
  // With A, B, C at 4, 5, 6 and the wanted names C, A, the ranks are 1, -1, 0, so B goes to 4, C
  // to 5 and A to 6.
  for (size_t i = 0; i < sorted.size(); i++) sorted[i]->object->SetSiblingIndex(firstPlace + int(i));
}

void RulesOrderShowOfferInShop::CheckBundleSibing(const Section& listBundle,
                                                  const std::vector<std::string>& listSiblingPackageName) {
  if (listBundle.empty()) return;
  // Read once before the loop, since the moves change the very places that it is taken from.
  int start = std::ranges::min(listBundle, {}, &PlaceOf)->object->SiblingIndex();
  for (size_t i = 0; i < listSiblingPackageName.size(); i++) {
    auto item = std::ranges::find(listBundle, listSiblingPackageName[i], [](const auto& each) { return each->PackageName; });
    // If the list starts at 3 and the second of three names is missing, the others go to 3 and 5.
    if (item != listBundle.end()) (*item)->object->SetSiblingIndex(start + int(i));
  }
}

// The names of the section's packs, the dearest first.
static std::vector<std::string> NamesByPrice(RulesOrderShowOfferInShop::Section section) {
  // The price comes from the offer that the card holds, so the cards must be updated before
  // sorting. An offer without a pack counts as 0 and goes last.
  const auto priceOf = [](const Ref<ShopBaseItem>& item) {
    const PackageInfo* pack = item->Card()->Offer().pack;
    return pack ? pack->Price : 0;
  };
  // This sorts a copy, so the caller's list keeps its order. Packs of equal price stay in list
  // order.
  std::ranges::stable_sort(section, std::ranges::greater(), priceOf);
  std::vector<std::string> names;
  for (const Ref<ShopBaseItem>& item : section) names.push_back(item->PackageName);
  return names;
}

void RulesOrderShowOfferInShop::CheckShowBundleByTotalPay(const Sections& sections, float totalPay) {
  const auto& table = GameConfig::I->rulesOrderShowOfferInShopConfig;
  if (!table) return;
  const int bucket = BucketOf(totalPay);
  // The bucket must match exactly, and the first matching row wins. Without a row, the section
  // stays as it is.
  const auto rowOf = [&](eZoneType zone) -> const RulesOrderShowOfferInShopConfigRecord* {
    for (const RulesOrderShowOfferInShopConfigRecord& row : table->records)
      if (row.zoneType == zone && row.totalPay == bucket) return &row;
    return nullptr;
  };
  const auto* rowOfDynamicBundles = rowOf(eZoneType::Zone_2);  // It only says that these are sorted, by their prices.
  const auto* rowOfBundles = rowOf(eZoneType::Zone_3);
  const auto* rowOfCoins = rowOf(eZoneType::Zone_5);
  if (rowOfDynamicBundles) CheckBundleSibing(sections.dynamicBundles, NamesByPrice(sections.dynamicBundles));
  if (rowOfBundles) CheckBundleSibing(sections.shopBundles, rowOfBundles->listSiblingPackageName);
  if (rowOfCoins) CheckBundleSibing(sections.shopCoins, rowOfCoins->listSiblingPackageName);
}
