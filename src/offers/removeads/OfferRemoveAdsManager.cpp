// OfferRemoveAdsManager.cpp: decides which players can buy the packs that remove ads.
#include "offers/removeads/OfferRemoveAdsManager.h"

#include "config/remote/RemoteGates.h"
#include "engine/core/Text.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/home/Home.h"
#include "offers/removeads/OfferRemoveAdsPopup.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/ads/AdsManager.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

// Keeps the rules for who may still buy ad removal, and the store names and rows that the popups
// read. Awake registers the greeting at home and listens for each way home, where the note about
// an ad is taken over from GameAds. HandleConfig fills the names and the rows from the event's
// keys.
FIELDS_OF(ConfigOfferRemoveAdsRecord, content, rewardType, amount, addType, packageName)
FIELDS_OF(OfferRemoveAdsManager::SaveData, packageNamePopupAds, packageNamePopupAdsSale)
FIELDS_OF(OfferRemoveAdsManager, saveData)
const eDynamicEventType OfferRemoveAdsManager::TYPE = eDynamicEventType::RemoveAds;

void OfferRemoveAdsManager::Awake() {
  OfferRemoveAdsPopup::HandInStep();
  Home::OnStartPass.Add(this, &OfferRemoveAdsManager::OnStartPass);
}
// Moves the note instead of copying it, so one ad counts for one way home. The next pass without
// an ad sets hasJustMetAd back to false.
void OfferRemoveAdsManager::OnStartPass() {
  hasJustMetAd = GameAds::CanShowRemoveAdsPopup;
  GameAds::CanShowRemoveAdsPopup = false;
}

// CheckEndCondition depends on CanBuy, so a change in ad removal has to be looked at while the
// event runs.
void OfferRemoveAdsManager::RegisterCallback() {
  ListenUntilOver(GameAds::OnRemoveAdsChanged, &OfferRemoveAdsManager::CheckEventAvailable);
}

bool OfferRemoveAdsManager::IsOffered() { return CanBuy() && GameAds::IsUnlockedAdsIntern(); }

// Only the pack that just removes ads is held back here; other shop names pass.
bool OfferRemoveAdsManager::IsOfferedInShop(const std::string& shopName) const {
  return shopName != GameIAP::RemovePopupAds || IsOffered();
}

bool OfferRemoveAdsManager::CanBuy() { return !SubScriptionManager::I->IsHaveSubScription() && !GameAds::IsAdsRemovedSaveData(); }

bool OfferRemoveAdsManager::CheckUnlockCondition() const {
  return !GameManager::IsChina && IsOpenFrom(RemoteGates::Now().Unlock_Remove_Ads_Offer);
}

bool OfferRemoveAdsManager::HandleConfig() {
  // An empty key leaves the saved name as it was, which at first is the default from SaveData.
  if (!KeyDict.Get(KEY_POPUP).empty()) saveData.packageNamePopupAds = KeyDict.Get(KEY_POPUP);
  if (!KeyDict.Get(KEY_POPUP_SALE).empty()) saveData.packageNamePopupAdsSale = KeyDict.Get(KEY_POPUP_SALE);
  // A duration that can't be read as a number becomes 0.
  SetDuration(Text::ToInt(KeyDict.Get(KEY_DURATION)).value_or(0));
  listConfig = GetConfig<ConfigOfferRemoveAdsRecord>(KEY_CONFIG_URL);
  // Without rows there is nothing to sell, so the config counts as failed.
  return !listConfig.empty();
}
