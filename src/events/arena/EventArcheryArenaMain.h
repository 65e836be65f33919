// EventArcheryArenaMain.h: the arena's button on the home screen. The points of won levels fly into it.
#pragma once
#include "menus/widgets/EventMain.h"

class EventArcheryArenaMain : public EventMain {
  FIELDS(EventArcheryArenaMain)
  eDynamicEventType eventType() const override { return eDynamicEventType::ArcheryArena; }
  int Gained() const override;
  void OnShown() override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void Awake() override;

 private:
  int shownScore = 0;
};
