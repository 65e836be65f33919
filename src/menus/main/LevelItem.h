// LevelItem.h: a level on the player's way: its number and the stars earned there.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;
class Label;
class Sprite;

class LevelItem : public BaseUIComp {
  FIELDS(LevelItem)
  Ref<Image> imgBall;
  Ref<Label> textLevelName;
  Ref<Object> starGroup;
  std::vector<Ref<Object>> starOn;
  Res<Sprite> done, current, locked;

  void UpdateUI(int levelIndex);
  void OnClick();

 private:
  int levelIndex = -1;  // from 0
};
