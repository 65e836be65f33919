// PreserveStreakMultiplierPopup.cpp: saves a row of wins for a video.
#include "events/arena/PreserveStreakMultiplierPopup.h"

#include "events/arena/EventArcheryArenaManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/StreakNodeUIController.h"
#include "sales/GameAds.h"

FIELDS_OF(PreserveStreakMultiplierPopup, streakNodeController)
METHODS_OF(PreserveStreakMultiplierPopup, OnPreserveClicked)

void PreserveStreakMultiplierPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  succeedCallback = initParams.Get<Action<>>(1);
  failedCallback = initParams.Get<Action<>>(2);
  if (initParams.Get<eDynamicEventType>(0) != EventArcheryArenaManager::TYPE) return HandleSafeChoice();
  streakNodeController->UpdateStreakNodes(EventArcheryArenaManager::I->CachedStreak);
}

void PreserveStreakMultiplierPopup::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &PreserveStreakMultiplierPopup::CloseWhenOver);
}

void PreserveStreakMultiplierPopup::CloseWhenOver() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  if (!arena.IsAvailable() || arena.CachedStreak == 0) HandleSafeChoice();
}

void PreserveStreakMultiplierPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = failedCallback});
}

void PreserveStreakMultiplierPopup::OnPreserveClicked() {
  EventArcheryArenaManager::I->CheckEventAvailable();  // If the event has ended just now, this closes the popup.
  if (IsClosing()) return;
  auto onAnswer = [this](bool isWatched) {
    if (isWatched) succeedCallback();
    else failedCallback();
    BaseMenu::Hide(identifier);
  };
  GameAds::ShowReward(Action<bool>(Do(this, onAnswer)), identifier, "Streak Multiplier");
}
