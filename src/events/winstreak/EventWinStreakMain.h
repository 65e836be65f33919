// EventWinStreakMain.h: the button of the win streak ladder on the home. It shows how many levels the player has won in a
// row.
#pragma once
#include "menus/eventbase/EventMain.h"

class EventWinStreakMain : public ScoreMain {
  FIELDS(EventWinStreakMain)
  Ref<Label> textLevelName;  // The number of wins.

  eDynamicEventType eventType() const override;
  int Score() const override;
  void ShowProgress(eGain gain) override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void UpdateUIForShowLock() override;
};
