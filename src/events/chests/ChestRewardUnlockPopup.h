// ChestRewardUnlockPopup.h: what fills the level chest or the star chest, and how far it is.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;

class ChestRewardUnlockPopup : public BaseUIMenu {
  FIELDS(ChestRewardUnlockPopup)
  static constexpr const char* identifier = "Popup/ChestRewardUnlockPopup";
  Ref<Label> titleText, TextContent, TextProgress;
  Ref<Image> Fill, chest;
  Res<class Sprite> SpriteLevelChest, SpriteStarChest;

  // With: the level chest? And what follows when it has closed.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnContinue();

 private:
  Action<> _callback;
};
