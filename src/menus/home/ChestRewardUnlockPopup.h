// ChestRewardUnlockPopup.h: says what fills the level chest or the star chest, and how full it is. It opens after a tap on a
// chest that isn't full yet.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/home/HomeChest.h"

class Image;
class Label;

class ChestRewardUnlockPopup : public BaseUIMenu {
  FIELDS(ChestRewardUnlockPopup)
  static constexpr const char* identifier = "Popup/ChestRewardUnlockPopup";
  Ref<Label> titleText, TextContent, TextProgress;
  Ref<Image> Fill, chest;
  Res<class Sprite> SpriteLevelChest, SpriteStarChest;

  struct Opening {
    eHomeChest chest = eHomeChest::Levels;
    Action<> onClosed = {};
  };
  static void Show(const Opening& with);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnContinue();

 private:
  Action<> callback;
};
