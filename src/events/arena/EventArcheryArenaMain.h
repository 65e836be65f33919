// EventArcheryArenaMain.h: the button of the archery arena on the home. The points of won levels fly into it.
#pragma once
#include "menus/eventbase/EventMain.h"

class EventArcheryArenaMain : public ScoreMain {
  FIELDS(EventArcheryArenaMain)
  eDynamicEventType eventType() const override;
  int Score() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
