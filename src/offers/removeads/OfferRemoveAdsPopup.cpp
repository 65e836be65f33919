// OfferRemoveAdsPopup.cpp: fills the cards of the packs, and greets at home.
#include "offers/removeads/OfferRemoveAdsPopup.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/tables/EventItemInfo.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "menus/popups/RemoveAdsPopup.h"
#include "offers/removeads/FreeAdsPopup.h"
#include "offers/removeads/OfferRemoveAdsManager.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

// Turns the rows of OfferRemoveAdsManager into one card for each pack, and hands the home screen a
// step that greets after an ad. The two parts are separate: the greeting opens RemoveAdsPopup or
// FreeAdsPopup, not the popup filled here, though it depends on this event being shown.
FIELDS_OF(OfferRemoveAdsPopup, listPackItem)
FIELDS_OF(OfferRemoveAdsMain)
const eDynamicEventType OfferRemoveAdsPopup::TYPE = eDynamicEventType::RemoveAds;

void OfferRemoveAdsPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  const std::vector<ConfigOfferRemoveAdsRecord>& rows = OfferRemoveAdsManager::I->listConfig;
  std::vector<std::string> packs = ConfigEventItemManager::GetContents(rows);
  for (size_t i = 0; i < listPackItem.size(); i++) {
    // Cards beyond the number of packs are hidden, and the loop ends at the last card, so further
    // packs are not shown.
    listPackItem[i]->SetActive(i < packs.size());
    if (i >= packs.size()) continue;
    std::vector<ConfigOfferRemoveAdsRecord> own;
    // Rows with an amount of 0 or less are dropped. The store name below comes from the first row
    // that is left, and there may be none.
    std::ranges::copy_if(rows, std::back_inserter(own), [&](const auto& row) { return row.content == packs[i] && row.amount > 0; });
    PackOffer offer = OfferOf(packs[i], GetRewards(own), eTEarnLocation::remove_ads_combo);
    offer.pack = GameIAP::GetPackOr(own.empty() ? "" : own[0].packageName,
                                    packs[i] == "special" ? GameIAP::RemoveAdsSpecial : GameIAP::RemoveAdsNormal);
    listPackItem[i]->onPaid = Do(this, [this] { Close(); });
    listPackItem[i]->SetOffer(offer);
  }
}

// ---- At home, on the way from a level that an ad has followed

static int PriorityAtHome() {
  constexpr int LEVELS_BETWEEN_OFFERS = 8;
  const int lastLevel = GameData::I->Data.lastMaxLevelPlayShowRemoveAdsPopup;
  const int newestLevel = GameData::I->MaxLevelPlayed();
  // If the offer was last noted at level 12, it is due again at 20 but not at 19. A last level of
  // 0 makes it due at once.
  const bool isDue = lastLevel == 0 || newestLevel - lastLevel >= LEVELS_BETWEEN_OFFERS;
  const OfferRemoveAdsManager& offer = *OfferRemoveAdsManager::I;
  return offer.hasJustMetAd && isDue && offer.IsShowInMain() ? OfferTurn::NEW : 0;
}

static Routine CRShowAtHome() {
  GameData& player = *GameData::I;
  // Noted before the popup opens, so the offer is recorded no matter how the player leaves it.
  player.NoteRemoveAdsOffer();
  std::string popup = player.CanShowRemoveAdsByAdsPopup() ? RemoveAdsPopup::identifier : FreeAdsPopup::identifier;
  co_await Home::CRWaitToShowPopup(popup);
  // Reached only after the wait for the popup is over.
  DynamicLiveOpsManager::I->OnLiveOpsEventShowStartup(OfferRemoveAdsPopup::TYPE);
}

void OfferRemoveAdsPopup::HandInStep() {
  Home::SetStep(eHomeStep::OfferRemoveAds,
                {.run = &CRShowAtHome, .priority = &PriorityAtHome, .kind = eHomeKind::Offer, .offer = TYPE, .byRules = true});
}
