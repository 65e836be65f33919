// EventArcheryArenaMain.h: the arena's button on the home screen. The points of won levels fly into it.
#pragma once
#include "menus/widgets/EventMain.h"

class EventArcheryArenaMain : public ScoreMain {
  FIELDS(EventArcheryArenaMain)
  eDynamicEventType eventType() const override;
  int Score() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
