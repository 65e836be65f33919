// SocialLoginPopup.h: offers the player to sign in to an account, which keeps a copy of the progress.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class Label;

class SocialLoginPopup : public BaseUIMenu {
  FIELDS(SocialLoginPopup)
  static constexpr const char* identifier = "Popup/SocialLoginPopup";
  Ref<BaseButton> ButtonQuit, ButtonGoogle;
  Ref<Label> TextContent;

  void Awake() override;
  // The first parameter is called at the end, so that the menu that opened this one can come back.
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override;

 private:
  void OnButtonSocialClicked();
  Action<> callback;
};
