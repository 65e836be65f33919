/*
 * Shows the number of moves that the move streak currently grants on a button, next to the event's
 * remaining time. A tap opens the popup of this streak.
 */
#include "events/streak/AdditionalMovesStreakMain.h"

#include "engine/ui/Label.h"
#include "events/streak/AdditionalMovesStreakPopup.h"
#include "events/streak/EventStreakManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(AdditionalMovesStreakMain, textNumber)

bool AdditionalMovesStreakMain::CanShow() const { return EventStreakManager::I->isMoveUnlocked(); }

void AdditionalMovesStreakMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(AdditionalMovesStreakPopup::identifier);
}

void AdditionalMovesStreakMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  const EventStreakManager& streak = *EventStreakManager::I;
  streak.ShowTimeOn(*timeBoard);
  // At stage 0 the label keeps a bare "+"; stage 2 gives "+2".
  int shots = streak.GetCounterStage(eStreakType::Move);
  textNumber->SetText(shots > 0 ? "+" + std::to_string(shots) : "+");
}
