// NightModeHandler.h: changes objects, colours and pictures for the night, if the player has switched on the night mode.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;
class Sprite;

class NightModeHandler : public BaseUIComp {
  FIELDS(NightModeHandler)
  bool hasShowNightMode = true;
  std::vector<Ref<Object>> dayObjects, nightObjects;
  std::vector<Ref<Image>> coloredImages;  // take dayColor or nightColor
  std::vector<Ref<Image>> spriteImages;   // take daySprite or nightSprite
  Color dayColor, nightColor;
  Res<Sprite> daySprite, nightSprite;

  static void CheatNightMode(bool on);
  void OnEnable() override;

 private:
  void Apply(bool isNightMode);
};
