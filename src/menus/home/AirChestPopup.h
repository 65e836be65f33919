// AirChestPopup.h: offers a video for the balloon's chest, and opens it.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class ChestItem;
class ClipPlayer;
class Label;
class RewardItemBase;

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
