#include "shop/RulesOrderShowOfferInShop.h"

#include "config/GameConfig.h"
#include "shop/store/IAPPackages.h"
#include "shop/store/RulesOrderShowOfferInShopConfig.h"

int RulesOrderShowOfferInShop::BucketOf(float totalPay) {
  for (int bucket : {0, 5, 15, 20, 50})
    if (totalPay <= float(bucket)) return bucket;
  return 100;
}

static int PlaceOf(const Ref<ShopBaseItem>& item) { return item->object->SiblingIndex(); }

void RulesOrderShowOfferInShop::SortAs(const Section& section, const std::vector<std::string>& wanted) {
  Section sorted = section;
  std::ranges::sort(sorted, {}, &PlaceOf);
  int start = sorted.empty() ? 0 : PlaceOf(sorted[0]);
  std::ranges::stable_sort(sorted, {}, [&](const Ref<ShopBaseItem>& item) {
    auto place = std::ranges::find(wanted, item->PackageName);
    return place == wanted.end() ? -1 : int(place - wanted.begin());
  });
  for (const Ref<ShopBaseItem>& item : sorted) item->object->SetSiblingIndex(start++);
}

void RulesOrderShowOfferInShop::CheckBundleSibing(const Section& listBundle,
                                                  const std::vector<std::string>& listSiblingPackageName) {
  if (listBundle.empty()) return;
  int start = std::ranges::min(listBundle, {}, &PlaceOf)->object->SiblingIndex();
  for (size_t i = 0; i < listSiblingPackageName.size(); i++) {
    auto item = std::ranges::find(listBundle, listSiblingPackageName[i], [](const auto& each) { return each->PackageName; });
    if (item != listBundle.end()) (*item)->object->SetSiblingIndex(start + int(i));
  }
}

// The dearest first.
static std::vector<std::string> ByPrice(const RulesOrderShowOfferInShop::Section& section) {
  std::vector<std::pair<double, std::string>> packs;
  for (const Ref<ShopBaseItem>& item : section) {
    const PackageInfo* pack = item->Card()->Offer().pack;
    packs.emplace_back(pack ? -pack->Price : 0, item->PackageName);
  }
  std::ranges::stable_sort(packs, {}, &std::pair<double, std::string>::first);
  std::vector<std::string> names;
  for (const auto& [price, name] : packs) names.push_back(name);
  return names;
}

void RulesOrderShowOfferInShop::CheckShowBundleByTotalPay(const Sections& sections, float totalPay) {
  const auto& table = GameConfig::I->rulesOrderShowOfferInShopConfig;
  if (!table) return;
  int bucket = BucketOf(totalPay);
  auto rowOf = [&](eZoneType zone) -> const RulesOrderShowOfferInShopConfigRecord* {
    for (const RulesOrderShowOfferInShopConfigRecord& row : table->records)
      if (row.zoneType == zone && row.totalPay == bucket) return &row;
    return nullptr;
  };
  if (rowOf(eZoneType::Zone_2)) CheckBundleSibing(sections.dynamicBundles, ByPrice(sections.dynamicBundles));
  if (auto* row = rowOf(eZoneType::Zone_3)) CheckBundleSibing(sections.shopBundles, row->listSiblingPackageName);
  if (auto* row = rowOf(eZoneType::Zone_5)) CheckBundleSibing(sections.shopCoins, row->listSiblingPackageName);
}
