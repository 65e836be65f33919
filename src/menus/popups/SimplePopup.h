// SimplePopup.h: the notes that only say something: coming soon, no video ready, bought, restored, what stars are for.
//
//   BaseMenu::Show("Popup/NotifyAdsPopup", {onClosed});
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;

class SimplePopup : public BaseUIMenu {
  FIELDS(SimplePopup)
  std::vector<Ref<BaseButton>> ListButtonOk;     // close it, then comes the callback
  std::vector<Ref<BaseButton>> ListButtonClose;  // close it without

  void SetForceHideBlackBackgroundWhenHide(bool force) { forceHideBlackBackground = force; }
  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { Close(callback); }

 private:
  void Close(const Action<>& then);
  bool forceHideBlackBackground = false;
  Action<> callback;
};
