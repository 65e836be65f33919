// GiftBestLevelPopup.h: shows the gift for reaching a certain level. The player owns the gift as soon as the popup opens.
// Its first parameter is the level's number.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/rewards/GlobalRewards.h"

class Label;

class GiftBestLevelPopup : public BaseUIMenu {
  FIELDS(GiftBestLevelPopup)
  static constexpr const char* identifier = "Popup/LevelClearRewardPopup";
  Ref<Label> textLevel, textContent;
  Ref<Object> rewards;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnClaimButtonClick(); }
  void OnClaimButtonClick();
  void OnDisable() override;

 private:
  GlobalRewards::Items arrayRewardItem;
  std::shared_ptr<CoinsOnTheWay> coins;  // The home's counter leaves these out until they fly to it. Null from then on.
};
