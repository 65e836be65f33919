// OfferDontGiveUpPopup.cpp: sells the bundle, and joins what is shown at the end of a level.
#include "offers/dontgiveup/OfferDontGiveUpPopup.h"

#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/start/LevelPopup.h"
#include "liveops/EventTracking.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "offers/dontgiveup/OfferDontGiveUpManager.h"

FIELDS_OF(OfferDontGiveUpPopup)
eDynamicEventType OfferDontGiveUpPopup::eventType() const { return OfferDontGiveUpManager::TYPE; }

void OfferDontGiveUpPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  SoundExt::PlaySound(SoundController::I->HOPE_01);
  timeBoard->SetActive(false);  // The offer is there every month, so its end doesn't matter to the player.
  OfferDontGiveUpManager& offer = *OfferDontGiveUpManager::I;
  int level = LevelStatus::Now().LevelIndex;
  offer.SetNumShowOffer(level);
  auto track = [&offer, level] {
    EventTracking::TrackEventKeepItUpOffer("popup", offer.saveData.packageName, offer.GetNumShowOffer(level));
  };
  Sell(offer.Offer(identifier), LevelPopup::Difficulty(), Do(this, track));
}

static Task<bool> OfferHelp() {
  if (OfferDontGiveUpManager::I->CheckShowPopup()) co_await BaseMenu::ShowAndWait(OfferDontGiveUpPopup::identifier);
  co_return false;
}

void OfferDontGiveUpPopup::HandInShow() {
  auto isDue = [] { return OfferDontGiveUpManager::I->WouldShowPopup(); };
  ShowPopupController::SetShow(eLevelEnd::DontGiveUp, &OfferHelp, isDue);
}
