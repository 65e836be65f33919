#include "events/pinatas/PinatasPopup.h"

#include "engine/ui/Label.h"
#include "events/pinatas/EventPinatasManager.h"
#include "events/pinatas/PinatasProgress.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/Home.h"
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
  given = pinatas.ClaimReady();
  int missing = pinatas.GetHasCandy();
  text->SetTerm(missing ? "PinatasText_Name" : "PinatasDone_Name", {{"Count", std::to_string(missing)}});
  StartRoutine(CRShowProgress(std::max(0, shown)));
}

Routine PinatasPopup::CRShowProgress(int shown) {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatasProgress->UpdateUI(float(shown));
  co_await Seconds(0.4f);
  co_await pinatasProgress->CRFill(pinatas.candy());
  if (given.IsEmpty()) co_return;
  BurstPopup::Show(PinatasRewardPopup::identifier, {.given = std::exchange(given, {})});
  pinatasProgress->SetGifts(pinatas);
}

void PinatasRewardPopup::PlayOpenSound() { CoreGameSoundExt::PlaySound("PinataBurst"); }

void PinatasPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

void PinatasPopup::OnDisable() { given = {}; }

int PinatasPopup::PriorityAtHome() {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  return pinatas.IsShowInMain() && pinatas.saveData.isShowInit;
}

Routine PinatasPopup::CRShowAtHome() {
  if (PriorityAtHome() > 0) co_await Home::CRWaitToShowPopup(identifier);
}

void PinatasPopup::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}
