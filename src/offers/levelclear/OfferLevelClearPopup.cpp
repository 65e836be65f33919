#include "offers/levelclear/OfferLevelClearPopup.h"

#include "engine/ui/Label.h"
#include "gameplay/interface/LevelPopup.h"
#include "gameplay/interface/ShowPopupController.h"
#include "offers/levelclear/OfferLevelClearManager.h"
#include "services/analytics/GameTracking.h"
#include "startup/GameManager.h"
#include "startup/records/GameData.h"

FIELDS_OF(OfferLevelClearPopup, listTextTitle)
FIELDS_OF(OfferLevelClearMain)

void OfferLevelClearPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  OfferLevelClearManager& offer = *OfferLevelClearManager::I;
  int level = initParams.Get(0, offer.GetCurrentLevelClear());
  callback = initParams.Get<Action<>>(1);
  for (const Ref<Label>& text : listTextTitle) text->SetValue("LevelView", std::to_string(level));
  offer.SetNumShowOffer(level);
  auto track = [&offer, level] { GameTracking::TrackEventLevelClearOffer("popup", offer.saveData.packageName, offer.GetNumShowOffer(level)); };
  Sell(offer.Offer(identifier), LevelPopup::Difficulty(), Do(this, track));
}

// ---- Unasked: after the level, or at home when something else came first

static bool TakeTurn(int level) { return OfferLevelClearManager::I->CheckShowPopup(level) && OfferPopup::TakeTurn(OfferLevelClearPopup::TYPE); }

static Task<bool> ShowAfterResult() {
  int level = ShowPopupController::I->won.index + 1;
  MenuParams parameters = {level};
  if (TakeTurn(level)) co_await BaseMenu::ShowAndWait(OfferLevelClearPopup::identifier, parameters);
  co_return false;
}

static Routine CRShowAtHome() {
  int level = GameData::I->MaxLevelPlayed();
  if (OfferPopup::HasGreetedToday() || !TakeTurn(level)) co_return;
  OfferPopup::NoteGreeting();
  MenuParams parameters = {level};
  co_await AreaMenuMain::I->CRWaitToShowPopup(OfferLevelClearPopup::identifier, parameters);
}

void OfferLevelClearPopup::HandInSteps() {
  GameManager::OnStartPlayLevel.Add([] { isTurnTaken = false; });
  ShowPopupController::SetShow(eLevelEnd::LevelClear, &ShowAfterResult);
  AreaMenuMain::SetStep(eHomeStep::OfferLevelClear, {.run = &CRShowAtHome, .kind = eHomeKind::Offer});
}

// ---- At home

bool OfferLevelClearMain::CanShow() const { return OfferLevelClearManager::I->IsShowInMain(); }
