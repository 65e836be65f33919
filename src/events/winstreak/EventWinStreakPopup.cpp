// EventWinStreakPopup.cpp: opens and closes the win streak ladder.
#include "events/winstreak/EventWinStreakPopup.h"

#include "engine/lists/ScrollView.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "events/winstreak/ScrollEventWinStreakController.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/widgets/PopInObjects.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"

// Opening the ladder fills it from the manager and lets the balloon fly from its last seen place.
// On closing, the popup hides first, then claims whatever is due, and runs the caller's action
// after the rewards, or at once if there are none. The info button swaps the ladder for the
// explanation and back, handing the same action along, so it isn't lost on the way. The static
// functions tell the home screen how pressing the ladder is.
FIELDS_OF(EventWinStreakPopup, timeBoard, avatarItem, scrollController)
FIELDS_OF(EventWinStreakTutorialPopup)
METHODS_OF(EventWinStreakPopup, OnInfo)
METHODS_OF(EventWinStreakTutorialPopup, HandleSafeChoice)
eDynamicEventType EventWinStreakPopup::eventType() const { return EventWinStreakManager::TYPE; }

// ---- The ladder

void EventWinStreakPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  EventWinStreakManager& streak = *EventWinStreakManager::I;
  // Cleared on opening, or HasNews would go on reporting a change that the player is now looking
  // at.
  streak.isPlayAnimInit = false;
  streak.ShowTimeOn(*timeBoard);
  avatarItem->UpdateUI(GameDataProfile::I->Avatar());
  scrollController->UpdateData();
}

void EventWinStreakPopup::OnEventChanged(bool isAvailable) {
  // UpdateSteps leaves a flight under way alone, unless the wins between the steps have changed.
  if (isAvailable) scrollController->UpdateSteps();
}

// EffectScaleObjButton looks at its `parent` to see which hints stand in the lower half: these open upward.
void EventWinStreakPopup::OnEnable() {
  EventPopup::OnEnable();
  EffectScaleObjButton::parent = object;
}
void EventWinStreakPopup::OnDisable() { EffectScaleObjButton::parent = nullptr; }

void EventWinStreakPopup::HandleSafeChoice() {
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] { GiveRest(); })});
}

// When the balloon is at the top, or the event is over, the player gets all rewards that weren't claimed.
void EventWinStreakPopup::GiveRest() {
  EventWinStreakManager& streak = *EventWinStreakManager::I;
  GivenRewards given;
  // In all other cases `given` stays empty, and unclaimed steps wait for the player's tap.
  if (streak.IsReadyAllPack() || streak.CheckHandleAllReward()) given = streak.ClaimRest();
  if (given.IsEmpty()) callback();
  else BaseChestRewardPopup::ShowGiven(given, {.onEnd = callback});
}

void EventWinStreakPopup::OnInfo() {
  // This opens a fresh ladder with the same callback as its first parameter. GiveRest is left out
  // on this path, since the player is coming back.
  const Action<> showLadder = Do(this, [this] { BaseMenu::Show(identifier, {callback}); });
  const Action<> explain = Do(this, [showLadder] { BaseMenu::Show(EventWinStreakTutorialPopup::identifier, {showLadder}); });
  BaseMenu::Hide(identifier, {.onComplete = explain});
}

// ---- The explanation

void EventWinStreakTutorialPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  callback = initParams.Get<Action<>>(0);
}

void EventWinStreakTutorialPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

// ---- At home

static bool HasNews() {
  const EventWinStreakManager& streak = *EventWinStreakManager::I;
  // While the event is on show, only a change on the ladder counts; afterwards, only rewards left
  // to claim.
  return streak.IsShowInMain() ? streak.isPlayAnimInit : streak.CheckHandleAllReward();
}

int EventWinStreakPopup::PriorityAtHome() {
  const EventWinStreakManager& streak = *EventWinStreakManager::I;
  // With two claimable rewards this is URGENT + 2. Without news, an event that the player hasn't
  // seen yet gets 1, and any other 0.
  if (HasNews()) return HomeStep::URGENT + streak.GetClaimableRewardCount();
  return streak.isShowInit() ? 1 : 0;
}

Routine EventWinStreakPopup::CRShowAtHome() { return Home::CRWaitToShowPopup(identifier); }
