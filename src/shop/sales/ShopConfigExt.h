// ShopConfigExt.h: how the shop shows a pack.
#pragma once
#include "engine/render/Sprite.h"

struct ShopConfigExt {
  FIELDS(ShopConfigExt)
  std::string Name;  // of the pack
  Res<Sprite> Background, TagSprite;
  std::string TagText;
  bool AlwaysShow = false;  // also before the list is unfolded
  int NumVideo = 0;
};
