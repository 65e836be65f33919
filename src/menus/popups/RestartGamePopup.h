// RestartGamePopup.h: another progress of the player is there; the game has to start anew with it. It ends with this window still
// open: if something else closes that, he plays on with what he has.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;

class RestartGamePopup : public BaseUIMenu {
  FIELDS(RestartGamePopup)
  static constexpr const char* identifier = "Popup/RestartGamePopup";
  Ref<BaseButton> btnRestart;
  void Awake() override;
};
