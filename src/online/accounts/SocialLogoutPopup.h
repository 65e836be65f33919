// SocialLogoutPopup.h: asks the player before signing out of the account. The progress stays on this device.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
enum class eBackup;

class SocialLogoutPopup : public BaseUIMenu {
  FIELDS(SocialLogoutPopup)
  static constexpr const char* identifier = "Popup/SocialLogoutPopup";
  Ref<BaseButton> ButtonQuit, ButtonDisconnect, ButtonCancel;

  void Awake() override;
  // The first parameter is called if the player stays signed in.
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override;

 private:
  static Task<> Disconnect();
  static Task<eBackup> SendProgress();
  Action<> callback;
};
