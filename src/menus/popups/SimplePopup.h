// SimplePopup.h: popups that only tell the player something, for example that no video is ready, or that a purchase was
// restored. Each is a layout of this class. The parameter is an action that runs when the popup has closed.
//
//   BaseMenu::Show("Popup/NotifyAdsPopup", {onClosed});
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;

class SimplePopup : public BaseUIMenu {
  FIELDS(SimplePopup)
  std::vector<Ref<BaseButton>> ListButtonOk;     // close the popup, then run the action
  std::vector<Ref<BaseButton>> ListButtonClose;  // only close the popup

  void SetForceHideBlackBackgroundWhenHide(bool force) { forceHideBlackBackground = force; }
  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { Close(callback); }

 private:
  void Close(const Action<>& then);
  bool forceHideBlackBackground = false;
  Action<> callback;
};
