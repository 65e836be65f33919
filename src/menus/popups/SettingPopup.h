// SettingPopup.h: the player's settings. Each acts at once, and is kept by SoundController.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Toggle;

class SettingPopup : public BaseUIMenu {
  FIELDS(SettingPopup)
  static constexpr const char* identifier = "Popup/SettingPopup";
  Ref<Toggle> ButtonSound, ButtonMusic, ButtonVibration, ButtonColorblind, ButtonNightMode;
  Ref<Object> nightModeRow;  // only when the game offers it

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};
