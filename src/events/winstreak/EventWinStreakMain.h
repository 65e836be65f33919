// EventWinStreakMain.h: the ladder's button on the home screen, with the wins in a row. New ones fly into it.
#pragma once
#include "menus/widgets/EventMain.h"

class EventWinStreakMain : public ScoreMain {
  FIELDS(EventWinStreakMain)
  Ref<Label> textLevelName;  // the wins

  eDynamicEventType eventType() const override;
  int Score() const override;
  void ShowProgress(bool withGained, bool tweened) override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void UpdateUIForShowLock() override;
};
