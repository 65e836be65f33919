#include "events/pinatas/PinatasPopup.h"

#include "engine/ui/Label.h"
#include "events/pinatas/EventPinatasManager.h"
#include "events/pinatas/PinatasProgress.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/popups/CoinsOnTheWay.h"
#include "menus/widgets/TimeBoardItem.h"
#include "startup/records/GameData.h"

FIELDS_OF(PinatasPopup, timeBoard, pinatasProgress, text)
FIELDS_OF(PinatasRewardPopup)
METHODS_OF(PinatasPopup, OnPlay)

void PinatasPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatas.SetShowInit(false);
  pinatas.ShowTimeOn(*timeBoard);
  int shown = pinatas.candy() - std::exchange(pinatas.cacheScore, 0);
  pinatasProgress->SetGifts(pinatas);
  listRewardInfo = pinatas.ClaimReady();
  coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(listRewardInfo));  // the counter has not moved yet
  int missing = pinatas.GetHasCandy();
  text->SetTerm(missing ? "PinatasText_Name" : "PinatasDone_Name", {{"Count", std::to_string(missing)}});
  StartRoutine(CRShowProgress(std::max(0, shown)));
}

Routine PinatasPopup::CRShowProgress(int shown) {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatasProgress->UpdateUI(shown, pinatas.maxCandy());
  co_await Seconds(0.4f);
  co_await pinatasProgress->CRFill(pinatas.candy(), pinatas.maxCandy());
  if (listRewardInfo.empty()) co_return;
  BurstPopup::Show(PinatasRewardPopup::identifier, {.rewards = std::exchange(listRewardInfo, {}), .coins = std::exchange(coins, {})});
  pinatasProgress->SetGifts(pinatas);
}

void PinatasRewardPopup::PlayOpenSound() { CoreGameSoundExt::PlaySound("PinataBurst"); }

void PinatasPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

void PinatasPopup::OnDisable() { coins = nullptr; }

void PinatasPopup::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = [] { AreaMenuMain::OnLevelItemClick(GameData::I->MaxLevelPlayed()); }});
}
