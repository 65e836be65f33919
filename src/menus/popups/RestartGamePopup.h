// RestartGamePopup.h: tells that another progress of the player was loaded, with which the game must start anew. Its button
// ends the game. If something else closes the popup, the player goes on with the old progress.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;

class RestartGamePopup : public BaseUIMenu {
  FIELDS(RestartGamePopup)
  static constexpr const char* identifier = "Popup/RestartGamePopup";
  Ref<BaseButton> btnRestart;
  void Awake() override;
};
