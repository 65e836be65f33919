// OfferLevelClearPopup.cpp: sells the bundle, and opens by itself after a level or at home.
#include "offers/levelclear/OfferLevelClearPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/result/WonLevel.h"
#include "levelscreens/start/LevelPopup.h"
#include "liveops/EventTracking.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "offers/levelclear/OfferLevelClearManager.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

// Fills the popup for one celebrated level and hands in the two ways in which it opens by itself.
// HandInSteps pairs a show with a check for the end of a level, and a routine with a priority for
// the home. In both pairs the check asks WouldShowPopup, which changes nothing, while the show
// calls CheckShowPopup, which may begin the sale.
FIELDS_OF(OfferLevelClearPopup, listTextTitle)
FIELDS_OF(OfferLevelClearMain)
const eDynamicEventType OfferLevelClearPopup::TYPE = eDynamicEventType::OfferLevelClear;

void OfferLevelClearPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  OfferLevelClearManager& offer = *OfferLevelClearManager::I;
  // Without a first parameter, this falls back to the last level to celebrate that the player has
  // won.
  int level = initParams.Get(0, offer.GetCurrentLevelClear());
  callback = initParams.Get<Action<>>(1);
  for (const Ref<Label>& text : listTextTitle) text->SetValue("LevelView", std::to_string(level));
  offer.SetNumShowOffer(level);
  auto track = [&offer, level] {
    EventTracking::TrackEventLevelClearOffer("popup", offer.saveData.packageName, offer.GetNumShowOffer(level));
  };
  Sell(offer.Offer(identifier), LevelPopup::Difficulty(), Do(this, track));
}

// ---- Opening by itself: after the level, or at home if another offer came first

static Task<bool> ShowAfterResult() {
  // `index` counts from 0, levels from 1: index 19 is level 20, a multiple of the step 20.
  int level = WonLevel::Latest().index + 1;
  MenuParams parameters = {level};
  // The order matters. The sale begins even if the turn is then refused, so the offer can still
  // come at home, and no turn is taken for a level without a sale.
  if (OfferLevelClearManager::I->CheckShowPopup(level) && OfferTurn::TakeAtLevel(OfferLevelClearPopup::TYPE))
    co_await BaseMenu::ShowAndWait(OfferLevelClearPopup::identifier, parameters);
  co_return false;
}

static bool IsDueAfterResult() {
  const int level = WonLevel::Latest().index + 1;
  return OfferLevelClearManager::I->WouldShowPopup(level) && OfferTurn::MayTakeAtLevel(OfferLevelClearPopup::TYPE);
}

static int PriorityAtHome() {
  const bool isOnSale = OfferLevelClearManager::I->WouldShowPopup(GameData::I->MaxLevelPlayed());
  const bool isDue = isOnSale && !OfferTurn::HasComeToday(OfferLevelClearPopup::TYPE);
  return isDue ? OfferTurn::NEW : 0;
}

static Routine CRShowAtHome() {
  int level = GameData::I->MaxLevelPlayed();
  // The result isn't needed, since PriorityAtHome has asked already. The call begins the sale if
  // the level's end didn't.
  OfferLevelClearManager::I->CheckShowPopup(level);
  return Home::CRWaitToShowPopup(OfferLevelClearPopup::identifier, {level});
}

void OfferLevelClearPopup::HandInSteps() {
  GameManager::OnStartPlayLevel.Add(&OfferTurn::BeginLevel);
  ShowPopupController::SetShow(eLevelEnd::LevelClear, &ShowAfterResult, &IsDueAfterResult);
  Home::SetStep(eHomeStep::OfferLevelClear,
                {.run = &CRShowAtHome, .priority = &PriorityAtHome, .kind = eHomeKind::Offer, .offer = TYPE});
}
