// SettingPopup.h: the player's settings. Switches act at once, and are kept by SoundController. Below them are his account, a
// field for gift codes, and help. What opens from here comes back here.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class ButtonToggle;
class InputField;
class Label;

class SettingPopup : public BaseUIMenu {
  FIELDS(SettingPopup)
  static constexpr const char* identifier = "Popup/SettingPopup";
  Ref<ButtonToggle> ButtonSound, ButtonMusic, ButtonVibration, ButtonColorblind, ButtonNightMode;
  Ref<Object> nightModeRow;  // only when the game offers it
  // A hint at it, once, to those who play in the evening.
  Ref<Object> holderMask, masked;
  Ref<BaseButton> btnDisableTut, buttonTut;
  Ref<BaseButton> ButtonLanguage, ButtonRate, ButtonContact;
  Ref<BaseButton> ButtonLoginSocial, ButtonLogoutSocial, ButtonDelete, ButtonHelp, ButtonCheatRule;
  Ref<InputField> InputGiftCode;
  Ref<BaseButton> ButtonPasteGiftCode, ButtonRedeem;
  Ref<Label> inforText, TextInfoServerUser;  // who the player is for the servers; is he a tester?
  Ref<Label> levelPackText;                // shown by its taps alone
  // What to tap in turn: switches tester mode, and shows which levels are played.
  std::vector<std::string> CheatRule, CheatShowLevelPackRule;

  // For developers, and for accounts that the server knows as testers.
  static bool IsTestMode();
  // What the switch has changed: in a level nobody sees it.
  static void TellOfColourHelp();

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;

 private:
  void UpdateAccount();
  Task<> ShowNightHint();
  void LeadTo(const char* popup);
  void CheckCheatRules(const std::string& tapped);
  bool FollowCheatRules(const std::string& tapped);
  static Task<> SwitchTestMode();
  template <bool (*IS)(), void (*SET)(bool), Ref<ButtonToggle> SettingPopup::* TOGGLE>
  void OnToggle();
  void Paste();
  Task<> Redeem();
  size_t cheatBetaIndex = 0, cheatLevelPackIndex = 0;  // how far the taps have come
};
