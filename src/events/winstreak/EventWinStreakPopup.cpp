#include "events/winstreak/EventWinStreakPopup.h"

#include "engine/ui/ScrollView.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "events/winstreak/ScrollEventWinStreakController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/widgets/PopInObjects.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"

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
  streak.isPlayAnimInit = false;
  streak.ShowTimeOn(*timeBoard);
  avatarItem->UpdateUI(GameDataProfile::I->Avatar());
  scrollController->UpdateData();
}

void EventWinStreakPopup::OnEventChanged(bool isAvailable) {
  if (isAvailable) scrollController->UpdateSteps();
}

// Hints in the lower half open upward.
void EventWinStreakPopup::OnEnable() {
  EventPopup::OnEnable();
  EffectScaleObjButton::parent = object;
}
void EventWinStreakPopup::OnDisable() { EffectScaleObjButton::parent = nullptr; }

void EventWinStreakPopup::HandleSafeChoice() {
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] { Leave(); })});
}

// From the top, or after the end, the player takes all that is left with him.
void EventWinStreakPopup::Leave() {
  EventWinStreakManager& streak = *EventWinStreakManager::I;
  GivenRewards given;
  if (streak.IsReadyAllPack() || streak.CheckHandleAllReward()) given = streak.ClaimRest();
  if (given.IsEmpty()) return callback();
  BaseChestRewardPopup::ShowGiven(given, {.onEnd = callback});
}

void EventWinStreakPopup::OnInfo() {
  Action<> back = Do(this, [this] { BaseMenu::Show(identifier, {callback}); });
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [back] { BaseMenu::Show(EventWinStreakTutorialPopup::identifier, {back}); })});
}

// ---- How it works

void EventWinStreakTutorialPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  callback = initParams.Get<Action<>>(0);
}

void EventWinStreakTutorialPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

// ---- At home

static bool HasNews() {
  const EventWinStreakManager& streak = *EventWinStreakManager::I;
  return streak.IsShowInMain() ? streak.isPlayAnimInit : streak.CheckHandleAllReward();
}

int EventWinStreakPopup::PriorityAtHome() {
  const EventWinStreakManager& streak = *EventWinStreakManager::I;
  return HasNews() ? HomeStep::URGENT + streak.GetClaimableRewardCount() : streak.isShowInit();
}

Routine EventWinStreakPopup::CRShowAtHome() { return Home::CRWaitToShowPopup(identifier); }
