// ItemRewardFlyPopup.h: copies of rewards that leave the popup in which they were shown. It grants nothing.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class RewardItemBase;

class ItemRewardFlyPopup : public BaseUIMenu {
  FIELDS(ItemRewardFlyPopup)
  static constexpr const char* identifier = "Popup/ItemRewardFlyPopup";
  using Items = std::vector<Ref<RewardItemBase>>;

  // Where they stand. `isSpawnNew`: the originals stay to be seen. Then, after a while, `onComplete`. Nothing happens while
  // others are flying.
  static void ShowFly(const Items& flyItems, float delayTime = 0, bool isSpawnNew = true, Action<> onClaimReward = {},
                      Action<> onComplete = {});

 private:
  void Fly(const Items& items, float delayTime, bool isSpawnNew, Action<> onClaimReward, Action<> onComplete);
  void HidePopup(float delayTime, Action<> callback);
};
