// ItemRewardFlyPopup.h: copies of rewards that leave the popup in which they were shown, for where they belong. They are the
// player's already: the actions of each kind only let the counters follow.
#pragma once
#include "menus/popups/FlyPopup.h"

class RewardItemBase;

struct ItemFlyAction {
  Action<> onClaimCoin = {}, onClaimStar = {}, onClaimBooster = {}, onClaimDoubleFestival = {}, onComplete = {};
  bool isForceDisableBg = false;
};

class ItemRewardFlyPopup : public FlyPopup {
  FIELDS(ItemRewardFlyPopup)
  static constexpr const char* identifier = "Popup/ItemRewardFlyPopup";
  using Items = std::vector<Ref<RewardItemBase>>;
  Ref<Object> vfx;  // where one lands

  // Where they stand. `isSpawnNew`: the originals stay to be seen, else they are back at the end.
  static void ShowFly(const Items& flyItems, float delayTime = 0, bool isSpawnNew = true, Action<> onClaimReward = {},
                      Action<> onComplete = {});
  // Coins to their counter, then stars, boosters to the play button, double balls to the festival's bar.
  static void ShowFlyToTarget(const Items& flyItems, const ItemFlyAction& action);

  static void HideAndForceStopAnimFly();

  void OnDisable() override;

 private:
  RewardItemBase* Copy(const RewardItemBase* item);
  Routine CRFlyToTarget(Items items, ItemFlyAction action, FlightRef flight);
  Routine CRFlyInto(Items items, Ref<Object> target);  // where they stand when it is not there
  Routine CRCollect(Items items);
  void FlyItem(RewardItemBase* item, int index, Vec3 target, Action<> onLanded);
  std::vector<Ref<Object>> copies;
};
