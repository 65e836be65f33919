// PinatasRewardPopup.h: the piñata bursts, and shows what fell out. All of it is the player's already.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "startup/config/GlobalInfo.h"

class PinatasRewardPopup : public BaseUIMenu {
  FIELDS(PinatasRewardPopup)
  static constexpr const char* identifier = "Popup/PinatasRewardPopup";
  Ref<Object> rewards;

  // The rewards, and what is called once it has closed.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also a tap anywhere

 private:
  GlobalInfo::Items arrayRewardItem;
  Action<> _callback;
};
