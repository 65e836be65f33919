// GameoverPopup.h: the level is lost: what it asked for, and the way to try it again or to leave.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;

class GameoverPopup : public BaseUIMenu {
  FIELDS(GameoverPopup)
  static constexpr const char* identifier = "Popup/GameoverPopup";
  Ref<Label> titleText, levelContentText;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnButtonQuitClick(); }

  void OnButtonRetryClick();
  void OnButtonQuitClick();
};
