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

  struct Burst {
    std::vector<PrimitiveRewardInfo> rewards;
    std::shared_ptr<CoinsOnTheWay> coins = {};  // theirs, which the counter does not show yet
    Action<> onClosed = {};
  };
  static void Show(const Burst& burst);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also a tap anywhere
  void OnDisable() override;

 private:
  GlobalInfo::Items arrayRewardItem;
  Action<> _callback;
  std::shared_ptr<CoinsOnTheWay> coins;  // none once they fly
};
