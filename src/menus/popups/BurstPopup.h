// BurstPopup.h: base of popups in which something bursts or opens, and shows what was in it. All of it is the player's already, and
// flies to its places when he taps.
//
//   BurstPopup::Show(PinatasRewardPopup::identifier, {.given = given});
#pragma once
#include "config/GivenRewards.h"
#include "config/PrimitiveRewardInfo.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/GlobalRewards.h"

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
  void HandleSafeChoice() override;  // also a tap anywhere
  void OnDisable() override;

 protected:
  // What was in it is seen: as the popup opens, unless something else comes first.
  virtual void Open();
  virtual void PlayOpenSound();

 private:
  GlobalRewards::Items arrayRewardItem;
  Action<> callback;
  std::shared_ptr<CoinsOnTheWay> coins;  // none once they fly
};
