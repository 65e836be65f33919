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
  streakNodeController->UpdateStreakNodes(EventArcheryArenaManager::I->StreakIfSaved());
}

void PreserveStreakMultiplierPopup::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &PreserveStreakMultiplierPopup::CloseWhenOver);
}

// The row isn't lost by that: if only the calendar has paused the event, the home offers it again.
void PreserveStreakMultiplierPopup::CloseWhenOver() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  if (!arena.IsAvailable() || !arena.CanSaveStreak()) BaseMenu::Hide(identifier);
}

void PreserveStreakMultiplierPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = failedCallback});
}

void PreserveStreakMultiplierPopup::OnPreserveClicked() {
  EventArcheryArenaManager::I->CheckEventAvailable();  // If the event has ended just now, this closes the popup.
  if (IsClosing()) return;
  auto onAnswer = [this](bool isWatched) {
    if (!isWatched) return;  // The player can try again.
    succeedCallback();
    BaseMenu::Hide(identifier);
  };
  GameAds::ShowReward(Action<bool>(Do(this, onAnswer)), identifier, "Streak Multiplier");
}
