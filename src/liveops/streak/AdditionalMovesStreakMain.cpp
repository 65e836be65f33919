// AdditionalMovesStreakMain.cpp: shows the number of extra shots on the home's button.
#include "liveops/streak/AdditionalMovesStreakMain.h"

#include "engine/ui/Label.h"
#include "liveops/streak/EventStreakManager.h"

FIELDS_OF(AdditionalMovesStreakMain, textNumber)

bool AdditionalMovesStreakMain::CanShow() const { return EventStreakManager::I->isMoveUnlocked(); }

void AdditionalMovesStreakMain::UpdateUI() {
  PopupMain::UpdateUI();
  int shots = EventStreakManager::I->GetCounterStage(eStreakType::Move);
  textNumber->SetText(shots > 0 ? "+" + std::to_string(shots) : "+");
}
