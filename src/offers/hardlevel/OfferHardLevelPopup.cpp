// OfferHardLevelPopup.cpp: decides between the popup and the board, and sells the bundle on both.
#include "offers/hardlevel/OfferHardLevelPopup.h"

#include "config/GlobalLooks.h"
#include "framework/menus/BaseMenu.h"
#include "levelscreens/start/PrePlayPopup.h"
#include "liveops/EventTracking.h"
#include "menus/greeting/OfferTurn.h"
#include "offers/hardlevel/OfferHardLevelManager.h"
#include "player/GameData.h"

FIELDS_OF(OfferHardLevelPopup)
FIELDS_OF(OfferHardLevelBanner, pack)
eDynamicEventType OfferHardLevelPopup::eventType() const { return OfferHardLevelManager::TYPE; }

static void OnPaid(const char* location) {
  OfferHardLevelManager& offer = *OfferHardLevelManager::I;
  offer.BoughtForLevel();
  EventTracking::TrackEventHardOffer(location, offer.saveData.packageName,
                                     offer.GetNumShowOffer(GameData::I->MaxLevelPlayed() + 1));
}

void OfferHardLevelPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(1);
  OfferPopup::Init(initParams);
  OfferHardLevelManager& offer = *OfferHardLevelManager::I;
  offer.SetNumShowOffer(GameData::I->MaxLevelPlayed() + 1);
  Sell(offer.Offer(identifier), initParams.Get(0, 1), Action<>([] { OnPaid("popup"); }));
}

// Will the popup come before the level? It doesn't come on two days in a row. On the days between, the board has the
// bundle.
static bool IsPopupDue() {
  const OfferHardLevelManager& offer = *OfferHardLevelManager::I;
  const bool isOnSale = offer.IsOffered() && offer.HasRewardConfig() && !offer.hasBuyInBoardOfPreplayPopup;
  return isOnSale && !OfferTurn::HasComeLately(OfferHardLevelManager::TYPE) &&
         OfferTurn::MayTakeAtLevel(OfferHardLevelManager::TYPE);
}

bool OfferHardLevelPopup::ShowBefore(int difficulty, const Action<>& start) {
  const bool isDue = GlobalLooks::GetLevelHard(difficulty) && IsPopupDue();
  if (!isDue || !OfferTurn::TakeAtLevel(OfferHardLevelManager::TYPE)) return false;
  return BaseMenu::Show(identifier, {difficulty, start});
}

// ---- The board

bool OfferHardLevelBanner::CanShow(const std::string& popup, bool isHardLevel) const {
  const OfferHardLevelManager& offer = *OfferHardLevelManager::I;
  // The player mustn't see the bundle twice in a row.
  const bool isFollowedByPopup = popup == PrePlayPopup::identifier && IsPopupDue();
  return isHardLevel && offer.IsOffered() && !offer.listConfig.empty() && !isFollowedByPopup;
}

void OfferHardLevelBanner::UpdateUI() {
  OfferHardLevelManager& offer = *OfferHardLevelManager::I;
  PackOffer sold = offer.Offer(GetInParents<BaseUIMenu>()->UIIdentifier);
  if (offer.hasBuyInBoardOfPreplayPopup) sold.state = ePackState::Sold;
  pack->onPaid = Action<>([] { OnPaid("bottom"); });
  pack->SetOffer(sold);
}
