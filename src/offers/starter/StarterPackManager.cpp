// StarterPackManager.cpp: decides where the starter pack is sold.
#include "offers/starter/StarterPackManager.h"

#include "config/eButtonMainType.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/DeviceInfo.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/home/Home.h"
#include "offers/starter/SingleBundlePopup.h"
#include "offers/weekend/WeekendPackManager.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

// Decides whether the starter pack may be sold at home and in the shop, and holds the event's pack
// name and rows. Both places go through CheckShowOffer, where the weekend's pack takes precedence,
// and then through CanShowOffer. A purchase sets a flag in GameData that IsBought reads, so it
// ends the offers and the event together.
FIELDS_OF(StarterPackConfig, rewardType, amount, addType, adsChina)
FIELDS_OF(StarterPackManager::SaveData, packageName, watchedAdsCount)
FIELDS_OF(StarterPackManager, saveData)
const eDynamicEventType StarterPackManager::TYPE = eDynamicEventType::StarterPack;

void StarterPackManager::Awake() {
  BaseDynamicEvent::OnAvailableChanged.Add(this, &StarterPackManager::OnOtherChanged);
  SingleBundlePopup::HandInSteps();
}

// The buttons of the starter pack and of the weekend's pack share a place at home.
void StarterPackManager::OnOtherChanged(eDynamicEventType type, bool) {
  if (type == eDynamicEventType::WeekendPack) Home::UpdateButton(eButtonMainType::StarterPack);
}

bool StarterPackManager::IsBought() { return GameData::I->Data.IsStarterPackBought; }

bool StarterPackManager::CanShowOffer() const {
  return DeviceInfo::Online() && !IsBought() && HasReached(RemoteGates::Now().Unlock_Level_StartWeekendPack);
}

bool StarterPackManager::IsOfferedAtHome() const {
  // At home the starter pack gives way only while the weekend's pack is shown there. In the shop
  // it already gives way when that pack is available.
  return !GameManager::I->lockOfferStarterPackage && CheckShowOffer(WeekendPackManager::I->IsShowInMain());
}

bool StarterPackManager::HandleConfig() {
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  ConfigPack = GetConfig<StarterPackConfig>(KEY_CONFIG_URL);
  return !ConfigPack.empty();
}

eShopPlace StarterPackManager::PlaceInShop(const std::string& packName) const {
  // The shop may ask about packs of other events. They get Usual, so this event doesn't change
  // their place.
  if (packName != SHOP_NAME) return eShopPlace::Usual;
  return IsBought() ? eShopPlace::Hidden : eShopPlace::Shown;
}

std::optional<PackOffer> StarterPackManager::OfferInShop(const std::string& shopName) const {
  return shopName == SHOP_NAME ? std::optional(SingleBundlePopup::OfferOf(shopName)) : std::nullopt;
}
bool StarterPackManager::IsOfferedInShop(const std::string& shopName) const {
  // True for other packs, because false would hold back goods that this event doesn't manage.
  if (shopName != SHOP_NAME) return true;
  return !GameManager::I->lockOfferStarterPackage && CheckShowOffer(WeekendPackManager::I->IsAvailable());
}

void StarterPackManager::OnPackBought(const PackSale&) {
  GameData::I->SetIsStarterPackBought();
  Home::UpdateButton(eButtonMainType::StarterPack);
}
