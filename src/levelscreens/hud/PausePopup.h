// PausePopup.h: the pause of a level. Time and sounds stand still. The player can go on or quit, switch sounds, and open the
// book of lessons.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Button;
class ButtonToggle;

class PausePopup : public BaseUIMenu {
  FIELDS(PausePopup)
  static constexpr const char* identifier = "Popup/PausePopup";
  Ref<Button> buttonClose, buttonQuit, buttonSetting_Guide;
  Ref<ButtonToggle> buttonMusic, buttonSound, buttonVibration, buttonColorblind;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void OnDisable() override;
  void HandleSafeChoice() override { OnButtonCloseClick(); }

  void OnButtonCloseClick();
  void OnButtonQuitClick();
  void OnButtonGuideClick();
  void OnButtonMusicClick();
  void OnButtonSoundClick();
  void OnButtonVibrationClick();
  void OnButtonColorBlindClick();

 private:
  void Flip(bool isOn, void (*set)(bool));  // `set` switches a setting, which is on or off now.
  void UpdateToggleStatus();
};
