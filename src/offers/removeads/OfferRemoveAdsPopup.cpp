#include "offers/removeads/OfferRemoveAdsPopup.h"

#include "liveops/DynamicLiveOpsManager.h"
#include "liveops/EventItemInfo.h"
#include "offers/removeads/FreeAdsPopup.h"
#include "offers/removeads/OfferRemoveAdsManager.h"
#include "menus/popups/Notices.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/GameAds.h"
#include "shop/GameIAP.h"
#include "shop/PackCard.h"
#include "startup/records/GameData.h"

FIELDS_OF(OfferRemoveAdsPopup, listPackItem)
FIELDS_OF(OfferRemoveAdsMain)

void OfferRemoveAdsPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  const std::vector<ConfigOfferRemoveAdsRecord>& rows = OfferRemoveAdsManager::I->listConfig;
  std::vector<std::string> packs = ConfigEventItemManager::GetContents(rows);
  for (size_t i = 0; i < listPackItem.size(); i++) {
    listPackItem[i]->SetActive(i < packs.size());
    if (i >= packs.size()) continue;
    std::vector<ConfigOfferRemoveAdsRecord> own;
    std::ranges::copy_if(rows, std::back_inserter(own), [&](const auto& row) { return row.content == packs[i] && row.amount > 0; });
    PackOffer offer = OfferOf(packs[i], GetRewards(own), eTEarnLocation::remove_ads_combo);
    offer.pack = GameIAP::GetPackOr(own.empty() ? "" : own[0].packageName, packs[i] == "special" ? GameIAP::RemoveAdsSpecial : GameIAP::RemoveAdsNormal);
    listPackItem[i]->onPaid = Do(this, [this] { Close(); });
    listPackItem[i]->SetOffer(offer);
  }
}

bool OfferRemoveAdsMain::CanShow() const { return OfferRemoveAdsManager::I->IsShowInMain(); }

// ---- At home, after an ad that has followed a won level: not before eight more are won

static Routine CRShowAtHome() {
  constexpr int LEVELS = 8;
  if (!std::exchange(GameAds::CanShowRemoveAdsPopup, false) || !OfferRemoveAdsManager::I->IsShowInMain()) co_return;
  GameData& player = *GameData::I;
  int last = player.Data.lastMaxLevelPlayShowRemoveAdsPopup, now = player.MaxLevelPlayed();
  if ((last && (now - last) % LEVELS != 0) || OfferPopup::HasGreetedToday()) co_return;
  OfferPopup::NoteGreeting();
  player.Data.lastMaxLevelPlayShowRemoveAdsPopup = now;
  player.SetDataChanged();
  std::string popup = player.CanShowRemoveAdsByAdsPopup() ? RemoveAdsPopup::identifier : FreeAdsPopup::identifier;
  MenuParams none = MenuParams::Empty();
  co_await AreaMenuMain::I->CRWaitToShowPopup(popup);
  DynamicLiveOpsManager::I->OnLiveOpsEventShowStartup(OfferRemoveAdsPopup::TYPE);
}

void OfferRemoveAdsPopup::HandInStep() {
  AreaMenuMain::SetStep(eHomeStep::OfferRemoveAds, {.run = &CRShowAtHome, .kind = eHomeKind::Offer, .trigger = TYPE});
}
