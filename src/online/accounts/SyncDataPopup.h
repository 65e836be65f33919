// SyncDataPopup.h: the cloud and this device tell different stories: which one shall go on? Both are shown, then the chosen
// one once more.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class Image;
class Label;
struct ProfileFullInfo;

// One progress: the level reached, coins and boosters.
class ProfileColumn : public BaseUIComp {
  FIELDS(ProfileColumn)
  Ref<Image> picture;
  Ref<Label> title, TextLevel, TextCoin, TextBomb, TextClock, TextHammer, TextTnt;
  Ref<Object> Tag;  // it is the newer one
  void Show(const ProfileFullInfo& profile, bool isNewer);
};

class SyncDataPopup : public BaseUIMenu {
  FIELDS(SyncDataPopup)
  static constexpr const char* identifier = "Popup/SyncDataPopup";
  Ref<BaseButton> ButtonQuit, ButtonCloud, ButtonDevice, ButtonCancel, ButtonConfirm;
  Ref<Object> BoardSync, BoardConfirm;
  Ref<ProfileColumn> Cloud, Device, Chosen;
  Ref<Label> TextContentConfirm;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  // Back to the choice; from there the player goes on as a guest.
  void HandleSafeChoice() override;

 private:
  void Choose(bool cloud);
  void ShowBoards(bool sync);
  void Quit();
  bool isChooseCloud = false;
};
