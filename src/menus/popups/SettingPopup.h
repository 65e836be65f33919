// SettingPopup.h: the player's settings. Switches act at once, and are kept by SoundController. Below them are his account, a
// field for gift codes, and help. What opens from here comes back here.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class InputField;
class Label;
class Toggle;

class SettingPopup : public BaseUIMenu {
  FIELDS(SettingPopup)
  static constexpr const char* identifier = "Popup/SettingPopup";
  Ref<Toggle> ButtonSound, ButtonMusic, ButtonVibration, ButtonColorblind, ButtonNightMode;
  Ref<Object> nightModeRow;  // only when the game offers it
  Ref<BaseButton> ButtonLoginSocial, ButtonLogoutSocial, ButtonDelete, ButtonHelp;
  Ref<InputField> InputGiftCode;
  Ref<BaseButton> ButtonPasteGiftCode, ButtonRedeem;
  Ref<Label> inforText, TextInfoServerUser;  // who the player is for the servers; is he a tester?

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void OnDisable() override;
  void HandleSafeChoice() override;

 private:
  void UpdateAccount();
  void LeadTo(const char* popup);
  void Paste();
  Task<> Redeem();
};
