// DiscountPackManager.cpp: which pack stands in which place of the shop.
#include "offers/discount/DiscountPackManager.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "offers/discount/DiscountBundlePopup.h"
#include "services/store/PackSale.h"

ENUM_NAMES(eThemeDiscount)
FIELDS_OF(DiscountPackInfo, packName, chinaAdsCount)
FIELDS_OF(DiscountPackManager::SaveData, buyPackList, watchedAdsCount, themeType)
FIELDS_OF(DiscountPackManager, saveData)
const eDynamicEventType DiscountPackManager::TYPE = eDynamicEventType::DiscountPack;

void DiscountPackManager::Awake() { DiscountBundlePopup::HandInStep(); }

const DiscountPackInfo* DiscountPackManager::PackAt(const std::string& place) const {
  // Rows and places are paired by index, up to the shorter of the two. With one row, "Dynamic
  // Bundle" has no pack, and a third row would be ignored.
  for (size_t i = 0; i < std::min(ConfigPack.size(), std::size(PackListToCheck)); i++) {
    if (place != PackListToCheck[i]) continue;
    // A row without rewards counts as no pack, so callers get null for it just as for an unknown
    // place. The pointer leads into ConfigPack, so don't keep it beyond the next HandleConfig.
    const bool isEmpty = ConfigPack[i].Rewards().empty();
    return isEmpty ? nullptr : &ConfigPack[i];
  }
  return nullptr;
}

std::string DiscountPackManager::PackOf(const std::string& shopName) const {
  const DiscountPackInfo* pack = PackAt(shopName);
  return pack ? pack->packName : "";
}

bool DiscountPackManager::HandleConfig() {
  // If the theme can't be read, the one saved before stays.
  saveData.themeType = Parse<eThemeDiscount>(KeyDict.Get(KEY_THEME_TYPE), true).value_or(saveData.themeType);
  ConfigPack = GetConfig<DiscountPackInfo>(KEY_CONFIG_URL);
  return !ConfigPack.empty();
}

void DiscountPackManager::OnPackBought(const PackSale& sale) {
  // The sale's content is the place, not the store's name of the pack. Each place is listed once,
  // even if the purchase is reported twice.
  if (!HasBuyPack(sale.content)) saveData.buyPackList.push_back(sale.content);
}

static bool IsPlace(const std::string& shopName) { return std::ranges::count(DiscountPackManager::PackListToCheck, shopName) > 0; }

std::optional<PackOffer> DiscountPackManager::OfferInShop(const std::string& shopName) const {
  return IsPlace(shopName) ? std::optional(DiscountBundlePopup::OfferOf(shopName)) : std::nullopt;
}
bool DiscountPackManager::IsOfferedInShop(const std::string& shopName) const {
  // Names that aren't places of this event give true, so this check doesn't hide the shop's other
  // packs.
  return !IsPlace(shopName) || (IsAvailable() && PackAt(shopName) && !HasBuyPack(shopName));
}
