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

  struct Opening {
    bool isLevelChest = true;
    Action<> onClosed = {};
  };
  static void Show(const Opening& with);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnContinue();

 private:
  Action<> callback;
};
