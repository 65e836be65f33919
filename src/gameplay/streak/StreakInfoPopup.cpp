/*
 * Explains the crowns in a popup that runs one of two actions from its parameters once it is
 * hidden.
 */
#include "gameplay/streak/StreakInfoPopup.h"

#include "framework/ui/BaseMenu.h"

FIELDS_OF(StreakInfoPopup)
METHODS_OF(StreakInfoPopup, OnButtonGotItClick)

void StreakInfoPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  gotItCallBack = initParams.Get<Action<>>(1);
}

void StreakInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }
// Without an action of its own, "Got it" does the same as closing.
void StreakInfoPopup::OnButtonGotItClick() { BaseMenu::Hide(identifier, {.onComplete = gotItCallBack ? gotItCallBack : callback}); }
