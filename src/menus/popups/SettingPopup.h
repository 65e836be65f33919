// SettingPopup.h: the player's settings. Each switch acts at once, and SoundController keeps its state. Below the switches
// are the player's account, a field for gift codes, and help. Popups that open from here lead back here.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/popups/TapCode.h"

class BaseButton;
class ButtonToggle;
class InputField;
class Label;

class SettingPopup : public BaseUIMenu {
  FIELDS(SettingPopup)
  static constexpr const char* identifier = "Popup/SettingPopup";
  Ref<ButtonToggle> ButtonSound, ButtonMusic, ButtonVibration, ButtonColorblind, ButtonNightMode;
  Ref<Object> nightModeRow;  // hidden if this edition has no night mode
  // A hint at the night mode, which is shown once, in the evening:
  Ref<Object> holderMask, masked;            // a dark cover, and the hole in it through which the switch is seen
  Ref<BaseButton> btnDisableTut, buttonTut;  // close the hint; the second one also flips the switch
  Ref<BaseButton> ButtonLanguage, ButtonRate, ButtonContact;
  Ref<BaseButton> ButtonLoginSocial, ButtonLogoutSocial, ButtonDelete, ButtonHelp, ButtonCheatRule;
  Ref<InputField> InputGiftCode;
  Ref<BaseButton> ButtonPasteGiftCode, ButtonRedeem;
  Ref<Label> inforText;           // the player's id on the server
  Ref<Label> TextInfoServerUser;  // tells that the player is a tester
  Ref<Label> levelPackText;       // tells which pack of levels is played
  // Names of buttons that testers tap one after another: the first list switches the tester mode, the second one shows
  // `levelPackText`.
  std::vector<std::string> CheatRule, CheatShowLevelPackRule;

  // See TesterMode.h.
  static bool IsTestMode();
  // Tells the player what the help for the colour-blind does, if it is on.
  static void TellOfColourHelp();

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;

 private:
  void FitHeight();
  void ListenToSwitches();
  void FlipSound();
  void FlipMusic();
  void FlipVibration();
  void FlipColorblind();
  void FlipNightMode();
  void Flip(const ButtonToggle& button, bool isOn, void (*set)(bool));
  void ShowSwitches();
  Task<> ShowNightHint();

  void ListenToAccount();
  void UpdateAccount();
  void Redeem();
  void ListenToHelp();
  // Closes the settings and opens this popup, which leads back.
  void LeadTo(const char* popup);
  void CheckCheatRules(const std::string& tapped);
  TapCode codeForTesterMode, codeForLevelPack;
};
