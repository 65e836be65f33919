// PlayerProfilePopup.h: the player changes the name and picture that others see.
#pragma once
#include "config/players/ProfileConfig.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/MenuAgain.h"

class AvatarItem;
class BaseButton;
class InputField;
class Label;

class PlayerProfilePopup : public BaseUIMenu, public IInitAgain {
  FIELDS(PlayerProfilePopup)
  static constexpr const char* identifier = "Popup/PlayerProfilePopup";
  Ref<BaseButton> ButtonClose, ButtonSave;
  Ref<AvatarItem> Avatar;
  Ref<InputField> InputUserName;
  Ref<Label> TextSeenName;  // the name as others see it, if that differs

  // Comes back from the choice of pictures with the chosen one. The name stays as the player has typed it.
  static void Show(const AvatarConfigItem& chosen);
  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void InitAgain() override {}  // The player comes back without having chosen another picture: nothing changes.
  void HandleSafeChoice() override;

 private:
  void TrimInput();
  void OnSave();
  AvatarConfigItem currentAvatarConfig;  // the picture that is shown, and taken when the player saves
};
