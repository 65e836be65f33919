// BurstPopup.h: base of popups in which something bursts or opens, and shows the rewards that were in it. The player owns
// them already. At the next tap they fly to their counters.
//
//   BurstPopup::Show(PinatasRewardPopup::identifier, {.given = given});
#pragma once
#include "config/rewards/GivenRewards.h"
#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/menus/BaseUIMenu.h"
#include "menus/rewards/GlobalRewards.h"

class CoinsOnTheWay;

class BurstPopup : public BaseUIMenu {
  FIELDS(BurstPopup)
  Ref<Object> rewards;

  struct Burst {
    GivenRewards given;
    Action<> onClosed = {};
  };
  static void Show(const char* identifier, const Burst& burst);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // Called by the back key, and by a tap anywhere.
  void OnDisable() override;

 protected:
  // Shows the rewards. Called as the popup opens. A derived class that first shows something else calls it later.
  virtual void Open();
  virtual void PlayOpenSound();

 private:
  GlobalRewards::Items arrayRewardItem;
  Action<> callback;
  std::shared_ptr<CoinsOnTheWay> coins;  // The counter leaves these out. Empty as soon as they fly.
};
