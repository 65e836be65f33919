// ItemRewardFlyPopup.h: copies of the rewards that a popup has shown fly out of it, to their counters. The player owns the
// rewards already: the actions below only let the counters follow.
#pragma once
#include "menus/rewards/FlyPopup.h"

class RewardItemBase;

struct ItemFlyAction {
  // Each of the first four runs when the rewards of its kind have landed, in this order, even if there are none.
  Action<> onClaimCoin = {}, onClaimStar = {}, onClaimBooster = {}, onClaimDoubleFestival = {}, onComplete = {};
  bool isForceDisableBg = false;
};

// How rewards are collected where they stand.
struct ItemShow {
  float delayTime = 0;     // seconds from the end of the show to `onComplete`
  bool isSpawnNew = true;  // The originals stay in sight; otherwise they are hidden until the end.
  Action<> onClaimReward = {}, onComplete = {};
};

class ItemRewardFlyPopup : public FlyPopup {
  FIELDS(ItemRewardFlyPopup)
  static constexpr const char* identifier = "Popup/ItemRewardFlyPopup";
  using Items = std::vector<Ref<RewardItemBase>>;
  Ref<Object> vfx;  // an effect where a reward lands

  // The rewards jump and disappear where they stand.
  static void ShowFly(const Items& flyItems, const ItemShow& show);
  // The rewards fly to their places, one kind after the other: coins and stars to their counters, boosters to the button
  // that plays on, double balls to the festival's bar.
  static void ShowFlyToTarget(const Items& flyItems, const ItemFlyAction& action);

  static void HideAndForceStopAnimFly();

  void OnDisable() override;

 private:
  Items CopyAll(const Items& items);
  RewardItemBase* Copy(const RewardItemBase* item);

  Routine CRFlyToTarget(Items items, ItemFlyAction action, FlightRef flight);
  Routine CRFlyStars(Items stars, bool isForceDisableBg, FlightRef flight);
  Routine CRFlyFestival(Items balls);
  // Without a target they are collected where they stand.
  Routine CRFlyInto(Ref<Object> target, Items items);
  void Dive(RewardItemBase* item, int index, Vec3 target, Action<> onLanded);
  void LandOn(Object* target);

  std::vector<Ref<Object>> copies;
};
