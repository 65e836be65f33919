// WelcomeBackRewardPopup.h: shows the gift for a player who has come back. It is given when the player taps.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/rewards/GlobalRewards.h"

class WelcomeBackRewardPopup : public BaseUIMenu {
  FIELDS(WelcomeBackRewardPopup)
  static constexpr const char* identifier = "Popup/WelcomeBackRewardPopup";
  Ref<Object> rewards;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnContinue(); }
  void OnContinue();

 private:
  GlobalRewards::Items items;
};
