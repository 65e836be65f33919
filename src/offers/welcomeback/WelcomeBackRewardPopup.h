// WelcomeBackRewardPopup.h: Pip waves, and what he has kept for the player lies ready. It is given as he claims it.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/GlobalRewards.h"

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
