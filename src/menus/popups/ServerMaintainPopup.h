// ServerMaintainPopup.h: tells that the servers are closed for a while, so that parts of the game which need them have to
// wait.
#pragma once
#include "framework/menus/BaseMenu.h"

class BaseButton;

class ServerMaintainPopup : public BaseUIMenu {
  FIELDS(ServerMaintainPopup)
  static constexpr const char* identifier = "Popup/ServerMaintainPopup";
  Ref<BaseButton> ButtonQuit, ButtonHelp, ButtonRetry;

  void Awake() override;
  static void Show(const Action<>& onClosed = {}) { BaseMenu::Show(identifier, {onClosed}); }
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override;

 private:
  Routine CRRetry();
  Action<> callback;
};
