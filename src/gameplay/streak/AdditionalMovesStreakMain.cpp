/*
 * Shows the extra-shot streak on a button that opens its popup. The button can show while the
 * event's current kind is extra shots, and it takes both its time and its number from
 * EventStreakManager.
 */
#include "gameplay/streak/AdditionalMovesStreakMain.h"

#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/streak/AdditionalMovesStreakPopup.h"
#include "gameplay/streak/EventStreakManager.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(AdditionalMovesStreakMain, textNumber)
eDynamicEventType AdditionalMovesStreakMain::eventType() const { return EventStreakManager::TYPE; }

bool AdditionalMovesStreakMain::CanShow() const { return EventStreakManager::I->isMoveUnlocked(); }

void AdditionalMovesStreakMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(AdditionalMovesStreakPopup::identifier);
}

void AdditionalMovesStreakMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  const EventStreakManager& streak = *EventStreakManager::I;
  streak.ShowTimeOn(*timeBoard);
  // The stage stops at 5, so 8 wins in a row still read "+5".
  int shots = streak.GetCounterStage(eStreakType::Move);
  textNumber->SetText(shots > 0 ? "+" + std::to_string(shots) : "+");
}
