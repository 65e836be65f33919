// RestartGamePopup.h: the player's progress has been replaced; the game has to start anew.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;

class RestartGamePopup : public BaseUIMenu {
  FIELDS(RestartGamePopup)
  static constexpr const char* identifier = "Popup/RestartGamePopup";
  Ref<BaseButton> btnRestart;
  void Awake() override;
};
