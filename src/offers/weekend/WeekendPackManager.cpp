// WeekendPackManager.cpp: reads the weekend's pack, and says where the shop shows it.
#include "offers/weekend/WeekendPackManager.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "offers/starter/SingleBundlePopup.h"

// Reads the event's settings into saveData and ConfigPack, and answers the shop's questions about
// a single entry. The shop knows that entry by the fixed SHOP_NAME, while the name in the store
// comes from the settings.
ENUM_NAMES(eThemeWeekend)
FIELDS_OF(WeekendPackInfo, chinaAdsCount)
FIELDS_OF(WeekendPackManager::SaveData, hasBuyPack, watchedAdsCount, packageName, themeType)
FIELDS_OF(WeekendPackManager, saveData)
const eDynamicEventType WeekendPackManager::TYPE = eDynamicEventType::WeekendPack;

bool WeekendPackManager::HandleConfig() {
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  // A theme that can't be parsed leaves the saved one in place.
  saveData.themeType = Parse<eThemeWeekend>(KeyDict.Get(KEY_THEME_TYPE), true).value_or(saveData.themeType);
  std::vector<WeekendPackInfo> rows = GetConfig<WeekendPackInfo>(KEY_CONFIG_URL);
  // On failure ConfigPack keeps its former value, but name and theme have changed already.
  if (rows.empty() || rows[0].Rewards().empty()) return false;
  ConfigPack = rows[0];
  return true;
}

std::optional<PackOffer> WeekendPackManager::OfferInShop(const std::string& shopName) const {
  return shopName == SHOP_NAME ? std::optional(SingleBundlePopup::OfferOf(shopName)) : std::nullopt;
}
// Other packs pass, since this event decides only about its own.
bool WeekendPackManager::IsOfferedInShop(const std::string& shopName) const { return shopName != SHOP_NAME || IsAvailable(); }

eShopPlace WeekendPackManager::PlaceInShop(const std::string& packName) const {
  if (packName != SHOP_NAME) return eShopPlace::Usual;
  return IsAvailable() ? eShopPlace::Shown : eShopPlace::Hidden;
}
