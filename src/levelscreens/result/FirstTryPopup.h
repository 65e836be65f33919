// FirstTryPopup.h: the stamp for a level that was won at the first try. It flies to its level on the map, when the player has
// come home and the map is free for it.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class LevelItem;

class FirstTryPopup : public BaseUIMenu {
  FIELDS(FirstTryPopup)
  static constexpr const char* identifier = "Popup/FirstTryPopup";
  Ref<Object> firsTryTagFake;  // the stamp that flies
  Ref<Object> targetPosY;  // The stamp first rises to this height.

  static void HandIn();  // tells the home about this step of its greeting
  void Init(const MenuParams& initParams) override;  // The parameter is the LevelItem.
  void OnEnable() override;
  static void HideAndForceStopAnimFly();  // ends the flight: the level has its stamp at once

 private:
  void OnChangeArea() { HideAndForceStopAnimFly(); }
  void PlayAnim();
  Routine CRLeave();
  Ref<LevelItem> targetLevelItem;
};
