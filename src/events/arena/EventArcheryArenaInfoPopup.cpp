// EventArcheryArenaInfoPopup.cpp: the popup of the archery arena.
#include "events/arena/EventArcheryArenaInfoPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "events/arena/PreserveStreakMultiplierPopup.h"
#include "framework/menus/BaseMenu.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/Home.h"

FIELDS_OF(EventArcheryArenaInfoPopup, play, btnShowTutorial)
METHODS_OF(EventArcheryArenaInfoPopup, OnShowTutorial, OnPlay)

BoardEvent& EventArcheryArenaInfoPopup::Board() const { return *EventArcheryArenaManager::I; }

void EventArcheryArenaInfoPopup::UpdateUI() {
  BoardPopup::UpdateUI();
  // The way to the tutorial page is only offered while the arena runs and the player has scored.
  btnShowTutorial->SetActive(!isOver && Board().Score() > 0);
  play->GetInChildren<Label>()->SetTerm(isOver ? ClaimTerm() : "Play_Name");
}

void EventArcheryArenaInfoPopup::OnPlay() {
  if (isOver) ClaimResult();
  else BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// ---- At home

// A row of wins has ended, and the player can save it for a video.
static bool CanSaveStreak() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  return arena.IsShowInMain() && arena.CanSaveStreak();
}

int EventArcheryArenaInfoPopup::PriorityAtHome() {
  // A row of wins that can be saved goes before the manager's own priority. CRShowAtHome makes the
  // same test again, so both must agree on what is shown.
  return CanSaveStreak() ? HomeTurn::NOW : EventArcheryArenaManager::I->PriorityAtHome();
}

Routine EventArcheryArenaInfoPopup::CRShowAtHome() {
  EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  if (!CanSaveStreak()) return Home::CRWaitToShowCounted(identifier);
  // The offer itself knows nothing of the arena's rules: it gets the event's type and two actions,
  // and the manager handles either outcome.
  const Action<> onKept(&arena, &EventArcheryArenaManager::OnStreakPreservedSucceed);
  const Action<> onLost(&arena, &EventArcheryArenaManager::OnStreakPreservedFailed);
  return Home::CRWaitToShowPopup(PreserveStreakMultiplierPopup::identifier, {arena.EventType(), onKept, onLost});
}
