// CasinoButtonMain.h: the button on the home that leads to the wheel of fortune.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"

class CasinoButtonMain : public ButtonMainBase {
  FIELDS(CasinoButtonMain)
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void OnEnable() override;

 private:
  void OnUseCasino();
};
