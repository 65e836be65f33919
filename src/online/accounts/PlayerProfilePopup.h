// PlayerProfilePopup.h: how others see the player: his name and picture.
#pragma once
#include "config/ProfileConfig.h"
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/MenuAgain.h"

class AvatarItem;
class BaseButton;
class InputField;

class PlayerProfilePopup : public BaseUIMenu, public IInitAgain {
  FIELDS(PlayerProfilePopup)
  static constexpr const char* identifier = "Popup/PlayerProfilePopup";
  Ref<BaseButton> ButtonClose, ButtonSave;
  Ref<AvatarItem> Avatar;
  Ref<InputField> InputUserName;

  // With a picture that was just chosen the name stays as it was typed.
  static void Show(const AvatarConfigItem& chosen);
  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void InitAgain() override {}  // from the pictures, without another one: all is as he has left it
  void HandleSafeChoice() override;

 private:
  void TrimInput();
  void OnSave();
  AvatarConfigItem currentAvatarConfig;
  std::string originInputName;
};
