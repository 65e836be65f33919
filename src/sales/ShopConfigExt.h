// ShopConfigExt.h: how the shop shows a pack: its board, its tag, and whether it can be seen before the list is unfolded.
#pragma once
#include "engine/pictures/Sprite.h"

struct ShopConfigExt {
  FIELDS(ShopConfigExt)
  std::string Name;  // The pack's name.
  Res<Sprite> Background, TagSprite;
  std::string TagText;
  bool AlwaysShow = false;  // Also before the list is unfolded.
  int NumVideo = 0;
};
