// SocialLoginPopup.h: offers to sign in, so that the player's progress is safe.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class Label;

class SocialLoginPopup : public BaseUIMenu {
  FIELDS(SocialLoginPopup)
  static constexpr const char* identifier = "Popup/SocialLoginPopup";
  Ref<BaseButton> ButtonQuit, ButtonGoogle;
  Ref<Label> TextContent;

  void Awake() override;
  // With an action for its end: whoever opened it comes back.
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override;

 private:
  void OnButtonSocialClicked();
  Action<> callback;
};
