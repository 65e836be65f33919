// SyncDataPopup.h: asks the player which progress goes on: that of the account's copy in the cloud, or this device's. Both
// are shown side by side. After the choice they are shown once more, with the one that will be lost in grey, and the player
// confirms.
//
//   const eChoice choice = co_await SyncDataPopup::Ask();
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "framework/ui/BaseUIComp.h"
#include "online/accounts/Belongings.h"

class BaseButton;
class Label;
enum class eChoice;

// What the player owns in one progress.
class ProfileColumn : public BaseUIComp {
  FIELDS(ProfileColumn)
  Ref<Label> title, TextLevel, TextStar, TextCoin, TextGun, TextCard, TextBomb, TextClock, TextHammer, TextTnt;
  Ref<Object> Tag;  // says that this progress has got further
  void Show(const Belongings::Amounts& owned, bool isFurther);
  void SetLost(bool isLost);
};

class SyncDataPopup : public BaseUIMenu {
  FIELDS(SyncDataPopup)
  static constexpr const char* identifier = "Popup/SyncDataPopup";
  Ref<BaseButton> ButtonQuit, ButtonCloud, ButtonDevice, ButtonCancel, ButtonConfirm;
  Ref<Object> BoardSync, BoardConfirm;  // the two questions
  Ref<ProfileColumn> Cloud, Device;
  Ref<Label> TextContent, TextContentConfirm;

  // None if the player has signed out instead, or if something else has closed the window.
  static Task<eChoice> Ask();
  // What the player will own with the account's copy, or with this device's progress.
  static Belongings::Amounts ChoiceOf(eChoice choice);

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  // From the confirmation back to the choice, and from there out of the account: the player goes on as a guest.
  void HandleSafeChoice() override;

 private:
  void Choose(eChoice choice);
  void Confirm();
  void ShowChoice();
  void ShowConfirmation();
  Routine CRMuteConfirmation();
  static Task<> Quit();

  eChoice chosen{};             // while the player is asked to confirm it
  bool isOtherAccount = false;  // This device's progress was last another account's.
  static inline eChoice answer{};
};
