// AirChest.h: every few minutes a balloon carries a chest across the home. If the player taps on it and watches a video, a
// power is free for five minutes. Remote settings switch the balloon on ("air_booster").
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class ChestItem;
class ClipPlayer;
class Label;
class RewardItemBase;

// AirChestManager: knows when the balloon is due.
class AirChestManager : public ManualSingletonMono<AirChestManager> {
  FIELDS(AirChestManager)
  int NumShow = 0;  // flights in this run since the last opened chest

  // Is the balloon due?
  bool CanShowAirChest() const;
  // Starts the time until the first flight of this run. Does nothing before the player has reached the balloon's level, or
  // the second time.
  void BeginTimeLoop();
  // Starts the time until the next flight.
  void ResetTimeLoop();
  void Awake() override;

 private:
  bool IsReached() const;
  int64_t startTimeLoop = -1;  // by TimeOnline::Now; -1: not started
};

// AirChestFlyMain: the balloon as it flies across the home.
class AirChestFlyMain : public BaseUIComp {
  FIELDS(AirChestFlyMain)
  Ref<BaseButton> btnAirChest;
  float durationFlyIn = 0.8f, durationMove = 11, durationFlyOut = 0.8f;  // seconds

  // Begins a flight.
  void UpdateUI();
  void Hide();
  void Awake() override;
  void OnDisable() override;

 private:
  Routine CRFly();
  Ref<ClipPlayer> animAirChest;
};

// AirChestPopup: offers the video, and opens the chest.
class AirChestPopup : public BaseUIMenu {
  FIELDS(AirChestPopup)
  static constexpr const char* identifier = "Popup/AirChestPopup";
  Ref<ClipPlayer> balloonAnim;  // "Idle", "Open"
  Ref<ChestItem> chestItem;
  int frameOpenChest = 30;  // The chest opens after so many 60ths of a second.
  Ref<RewardItemBase> rewardItem;
  Ref<Object> rewardPos;
  Ref<BaseButton> btnWatchAds, btnClaim;
  Ref<Object> closeButton;
  Ref<Label> text;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  void OnWatchAds();
  void OnWatched();
  void OnClaim();
  Routine CROpen();
  std::optional<PrimitiveRewardInfo> info;  // the power that the player has got
};
