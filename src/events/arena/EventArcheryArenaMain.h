// EventArcheryArenaMain.h: the arena's button on the home screen.
#pragma once
#include "menus/widgets/ButtonMainBase.h"

class EventArcheryArenaMain : public ButtonMainBase {
  FIELDS(EventArcheryArenaMain)
  eDynamicEventType eventType() const override { return eDynamicEventType::ArcheryArena; }
  void OnButtonClicked() override;
  void UpdateUI() override;
};
