// PinatasRewardPopup.h: the piñata bursts, and shows what fell out. All of it is the player's already, and flies to its places
// when he taps.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "startup/config/GlobalInfo.h"

class CoinsOnTheWay;

class PinatasRewardPopup : public BaseUIMenu {
  FIELDS(PinatasRewardPopup)
  static constexpr const char* identifier = "Popup/PinatasRewardPopup";
  Ref<Object> rewards;

  // The rewards, what is called once it has closed, and their coins, which the counter does not show yet.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also a tap anywhere
  void OnDisable() override;

 private:
  GlobalInfo::Items arrayRewardItem;
  Action<> _callback;
  std::shared_ptr<CoinsOnTheWay> coins;  // none once they fly
};
