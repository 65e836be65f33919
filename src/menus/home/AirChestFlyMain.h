// AirChestFlyMain.h: the balloon as it flies across the home. A tap on it opens AirChestPopup.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;

class AirChestFlyMain : public BaseUIComp {
  FIELDS(AirChestFlyMain)
  Ref<BaseButton> btnAirChest;
  float durationFlyIn = 0.8f, durationMove = 11, durationFlyOut = 0.8f;  // seconds

  // Begins a flight.
  void UpdateUI();
  void Hide();
  void Awake() override;
  void OnDisable() override;

 private:
  Routine CRFly();
  Ref<ClipPlayer> animAirChest;
};
