// PausePopup.h: freezes the level. Offers the sound switches, and to go on or to quit.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Button;
class Toggle;

class PausePopup : public BaseUIMenu {
  FIELDS(PausePopup)
  static constexpr const char* identifier = "Popup/PausePopup";
  // OnButtonGuideClick opens the guide; the button is shown only if that popup exists.
  Ref<Button> buttonClose, buttonQuit, buttonSetting_Guide;
  // Their onChanged leads to the handlers below that take a bool.
  Ref<Toggle> buttonMusic, buttonSound, buttonVibration, buttonColorblind;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void OnDisable() override;
  // The safe choice is to go on playing, not to quit.
  void HandleSafeChoice() override { OnButtonCloseClick(); }

  void OnButtonCloseClick();
  void OnButtonQuitClick();
  void OnButtonGuideClick();
  void OnButtonMusicClick(bool on);
  void OnButtonSoundClick(bool on);
  void OnButtonVibrationClick(bool on);
  void OnButtonColorBlindClick(bool on);

 private:
  // Called by Init, so that each opening starts from the stored settings.
  void UpdateToggleStatus();
};
