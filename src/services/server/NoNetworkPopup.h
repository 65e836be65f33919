// NoNetworkPopup.h: says that the player's wish needs the internet.
#pragma once
#include "framework/menus/BaseMenu.h"

class BaseButton;

class NoNetworkPopup : public BaseUIMenu {
  FIELDS(NoNetworkPopup)
  static constexpr const char* identifier = "Popup/NoNetworkPopup";
  Ref<BaseButton> ButtonOk, ButtonClose;
  Ref<class Label> text;

  void Awake() override;
  static void Show(const Action<>& onClosed = {}) { BaseMenu::Show(identifier, {onClosed}); }
  // For an edition of the game that can't go on without the internet: the player reads that, then `quit` is called.
  static void ShowEnd(const Action<>& quit) { BaseMenu::Show("Popup/OfflineEndPopup", {quit}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  Action<> callback;
};
