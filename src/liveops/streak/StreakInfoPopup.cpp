// StreakInfoPopup.cpp: explains the crowns, and closes when their event ends.
#include "liveops/streak/StreakInfoPopup.h"

#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/streak/EventStreakManager.h"
#include "menus/eventbase/TimeBoardItem.h"

// Init keeps two actions, and the way in which the popup closes decides which of them runs after
// it is hidden. The end of the event takes the same way as HandleSafeChoice, so it never runs the
// action for "Got it".
FIELDS_OF(StreakInfoPopup, timeBoard)
METHODS_OF(StreakInfoPopup, OnButtonGotItClick)
const eDynamicEventType StreakInfoPopup::TYPE = eDynamicEventType::Streak;

void StreakInfoPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  EventStreakManager::I->ShowTimeOn(*timeBoard);
  callback = initParams.Get<Action<>>(0);
  gotItCallBack = initParams.Get<Action<>>(1);
}

void StreakInfoPopup::OnEventChanged(bool isAvailable) {
  if (!isAvailable) HandleSafeChoice();
}

void StreakInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

// If the second action is empty, the first one runs, so the caller still learns that the popup has
// closed.
void StreakInfoPopup::OnButtonGotItClick() { BaseMenu::Hide(identifier, {.onComplete = gotItCallBack ? gotItCallBack : callback}); }
