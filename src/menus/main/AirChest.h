// AirChest.h: every few minutes a balloon carries a chest across the home. Whoever taps it may watch a video, and has a power
// for free for five minutes. Remote settings switch it on ("air_booster").
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class ChestItem;
class ClipPlayer;
class Label;
class RewardItemBase;

class AirChestManager : public ManualSingletonMono<AirChestManager> {
  FIELDS(AirChestManager)
  int NumShow = 0;  // flights since the last opened chest, in this run

  bool CanShowAirChest() const;
  void BeginTimeLoop();  // for the first flight of this run, as soon as the player has reached the balloon
  void ResetTimeLoop();  // for the next one

 private:
  bool IsReached() const;
  int64_t startTimeLoop = -1;
};

// The balloon on its way.
class AirChestFlyMain : public BaseUIComp {
  FIELDS(AirChestFlyMain)
  Ref<BaseButton> btnAirChest;
  float durationFlyIn = 0.8f, durationMove = 11, durationFlyOut = 0.8f;

  void UpdateUI();
  void Hide();
  void Awake() override;
  void OnDisable() override;

 private:
  Routine CRFly();
  Ref<ClipPlayer> animAirChest;
};

class AirChestPopup : public BaseUIMenu {
  FIELDS(AirChestPopup)
  static constexpr const char* identifier = "Popup/AirChestPopup";
  Ref<ClipPlayer> balloonAnim;  // "Idle", "Open"
  Ref<ChestItem> chestItem;
  int frameOpenChest = 30;      // after so many 60ths of a second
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
  std::optional<PrimitiveRewardInfo> info;  // the player has it already
};
