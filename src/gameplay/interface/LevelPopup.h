// LevelPopup.h: base of the popups before and after a level: they look harder with it.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;
class TitleBannerItem;

class LevelPopup : public BaseUIMenu {
  FIELDS(LevelPopup)
  Ref<TitleBannerItem> ribbon;
  Ref<Object> hardTag;  // with its skull; none on normal levels
  Ref<Image> hardSkull;
  Ref<Label> hardText;
  std::vector<Ref<Image>> backgroundButtonImages, backgroundContentImages;  // take its colour, too

  // Tall ones stand higher, so that the board below stays on the screen.
  void SetHeight(float height);
  void UpdateFollowDifficult(int difficulty, bool withRibbon);
  // Of the level that is loaded.
  static int Difficulty();
};
