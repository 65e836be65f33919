// GiftBestLevelPopup.h: the gift for a great level, whose number Pip has crowned. It is the player's as this opens; the first
// parameter is the level.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/GlobalRewards.h"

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
  std::shared_ptr<CoinsOnTheWay> coins;  // none once they fly
};
