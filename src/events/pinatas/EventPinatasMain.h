// EventPinatasMain.h: the piñata's button on the home screen.
#pragma once
#include "menus/widgets/ButtonMainBase.h"

class EventPinatasMain : public ButtonMainBase {
  FIELDS(EventPinatasMain)
  eDynamicEventType eventType() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
