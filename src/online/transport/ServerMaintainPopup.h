// ServerMaintainPopup.h: the servers are closed for a while. What needs them has to wait.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;

class ServerMaintainPopup : public BaseUIMenu {
  FIELDS(ServerMaintainPopup)
  static constexpr const char* identifier = "Popup/ServerMaintainPopup";
  Ref<BaseButton> ButtonQuit, ButtonHelp, ButtonRetry;

  void Awake() override;
  // With an action for its end.
  void Init(const MenuParams& initParams) override { _callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override;

 private:
  Routine CRRetry();
  Action<> _callback;
};
