// SyncDataPopup.h: the cloud and this device tell different stories: which one shall go on? Both are shown, then once more, with
// the one that will be lost in grey.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class Label;
struct Belongings;

// What the player owns in one progress.
class ProfileColumn : public BaseUIComp {
  FIELDS(ProfileColumn)
  Ref<Label> title, TextLevel, TextStar, TextCoin, TextGun, TextCard, TextBomb, TextClock, TextHammer, TextTnt;
  Ref<Object> Tag;  // it is the newer one
  void Show(const Belongings& belongings, bool isNewer);
  void SetLost(bool isLost);
};

class SyncDataPopup : public BaseUIMenu {
  FIELDS(SyncDataPopup)
  static constexpr const char* identifier = "Popup/SyncDataPopup";
  Ref<BaseButton> ButtonQuit, ButtonCloud, ButtonDevice, ButtonCancel, ButtonConfirm;
  Ref<Object> BoardSync, BoardConfirm;
  Ref<ProfileColumn> Cloud, Device;
  Ref<Label> TextContent, TextContentConfirm;

  enum class eChoice { None, Cloud, Device };
  static Task<eChoice> Ask();  // None: he has left his account, or something else has closed the window

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  // Back to the choice; from there the player goes on as a guest, and is asked nothing.
  void HandleSafeChoice() override;

 private:
  void Choose(bool cloud);
  void AskAgain(bool again);
  Routine CRWaitForSecondLook();
  static Task<> Quit();
  bool isChooseCloud = false, isOtherAccount = false;
  static inline eChoice choice;
};
