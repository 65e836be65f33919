// SocialLogoutPopup.h: asks before the player's account leaves this device. His progress stays on it.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;

class SocialLogoutPopup : public BaseUIMenu {
  FIELDS(SocialLogoutPopup)
  static constexpr const char* identifier = "Popup/SocialLogoutPopup";
  Ref<BaseButton> ButtonQuit, ButtonDisconnect, ButtonCancel;

  void Awake() override;
  // With an action for its end when nothing was changed.
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override;

 private:
  static Task<> Disconnect();
  Action<> callback;
};
