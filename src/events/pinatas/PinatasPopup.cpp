// PinatasPopup.cpp: fills the bar of candies before the player's eyes, then lets the piñata burst.
#include "events/pinatas/PinatasPopup.h"

#include "engine/ui/Label.h"
#include "events/pinatas/EventPinatasManager.h"
#include "events/pinatas/PinatasProgress.h"
#include "events/pinatas/PinatasRewardPopup.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"

// Claims the gifts that are ready as the popup opens, and keeps them in `given` until the player
// has seen them. Init starts a routine that fills the bar from the old count to the present one
// and then calls Burst. A player who leaves earlier gets the same burst through Leave. An empty
// `given` means that nothing is left to show, and both ways rely on that.
FIELDS_OF(PinatasPopup, timeBoard, pinatasProgress, text)
METHODS_OF(PinatasPopup, OnPlay)
FIELDS_OF(EventPinatasMain)
const eDynamicEventType PinatasPopup::TYPE = eDynamicEventType::Pinatas;

void PinatasPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  StopAllRoutines();
  callback = initParams.Get<Action<>>(0);
  EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatas.SetShowInit(false);
  // With 50 candies of which `cacheScore` says 20 are new, the bar starts at 30. The score is then
  // cleared, so that the next opening doesn't play the same candies again.
  const int candiesSeenBefore = std::max(0, pinatas.candy() - pinatas.cacheScore);
  pinatas.cacheScore = 0;
  pinatasProgress->SetGifts(pinatas);  // Before the claim: gifts that are about to open are still closed.
  given = pinatas.ClaimReady();
  ShowText();
  StartRoutine(CRShowProgress(candiesSeenBefore));
}

void PinatasPopup::ShowText() {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatas.ShowTimeOn(*timeBoard);
  const int missing = pinatas.GetHasCandy();
  const char* term = "PinatasText_Name";
  // Asked before HasEnded, so a player who has all the candies reads that even after the event is
  // over.
  if (missing == 0) term = "PinatasDone_Name";
  else if (pinatas.HasEnded()) term = "EventOver_Name";
  text->SetTerm(term, {{"Count", std::to_string(missing)}});
}

void PinatasPopup::OnEventChanged(bool isAvailable) {
  ShowText();
  // While gifts wait for their burst, a redraw would show them as claimed and make the bar jump to
  // its end.
  const bool isGiftAboutToOpen = !given.IsEmpty();
  if (!isAvailable || isGiftAboutToOpen) return;
  pinatasProgress->SetGifts(*EventPinatasManager::I);
  pinatasProgress->UpdateUI(float(EventPinatasManager::I->candy()));
}

Routine PinatasPopup::CRShowProgress(int shown) {
  constexpr float SECONDS_BEFORE_FILL = 0.4f, SECONDS_BEFORE_BURST = 0.4f;
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatasProgress->UpdateUI(float(shown));
  co_await Seconds(SECONDS_BEFORE_FILL);
  co_await pinatasProgress->CRFill(pinatas.candy());
  if (given.IsEmpty()) co_return;
  co_await Seconds(SECONDS_BEFORE_BURST);
  Burst({});
}

void PinatasPopup::Burst(Action<> onClosed) {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  const GivenRewards gifts = given;
  // Cleared before the popup shows, so that a later Leave closes this popup and doesn't show the
  // same gifts twice.
  given = {};
  BurstPopup::Show(PinatasRewardPopup::identifier, {.given = gifts, .onClosed = std::move(onClosed)});
  // Leave may have stopped the filling halfway, so the bar is set to its final count here, and the
  // marks now show the claimed gifts as open.
  pinatasProgress->UpdateUI(float(pinatas.candy()));
  pinatasProgress->SetGifts(pinatas);
}

// After the burst it is called again, and then finds nothing more to show.
void PinatasPopup::Leave(Action<> next) {
  // Otherwise CRShowProgress, once past its check of `given`, could still call Burst after this
  // one and show an empty burst.
  StopAllRoutines();
  if (given.IsEmpty()) BaseMenu::Hide(identifier, {.onComplete = std::move(next)});
  else Burst(Do(this, [this, next = std::move(next)] { Leave(next); }));
}

void PinatasPopup::HandleSafeChoice() { Leave(callback); }

void PinatasPopup::OnPlay() {
  Leave([] { Home::PlayNextLevel(); });
}

// Nothing is lost by this: ClaimReady has already claimed the gifts, and `given` serves only to
// show them.
void PinatasPopup::OnDisable() { given = {}; }

// ---- At home

int PinatasPopup::PriorityAtHome() {
  constexpr int INVITATION = 1;
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  const bool canShowGifts = !pinatas.listConfig.empty() && pinatas.HasDataDLC();
  const int readyGifts = canShowGifts ? pinatas.GetClaimableRewardCount() : 0;
  // More ready gifts give a higher priority: three give URGENT + 3. Without any, only the first
  // invitation is left.
  if (readyGifts > 0) return HomeStep::URGENT + readyGifts;
  return pinatas.IsShowInMain() && pinatas.saveData.isShowInit ? INVITATION : 0;
}

Routine PinatasPopup::CRShowAtHome() { return Home::CRWaitToShowPopup(identifier); }
