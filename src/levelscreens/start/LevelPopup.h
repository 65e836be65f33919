// LevelPopup.h: base of the popups before and after a level. On hard levels they get another color, and a tag with a skull.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Image;
class Label;
class TitleBannerItem;

class LevelPopup : public BaseUIMenu {
  FIELDS(LevelPopup)
  Ref<TitleBannerItem> ribbon;
  Ref<Object> hardTag;  // only seen on hard levels
  Ref<Image> hardSkull;
  Ref<Label> hardText;
  std::vector<Ref<Image>> backgroundButtonImages, backgroundContentImages;  // These get the color, too.

  void SetHeight(float height);  // Moves tall popups up, so that the board below them stays on the screen.
  void UpdateFollowDifficult(int difficulty, bool withRibbon);  // `withRibbon`: the ribbon of the title gets the color, too.
  static int Difficulty();  // of the loaded level
};
