// CasinoConfig.h: a wheel's fields as an asset. Nothing reads it: the lucky spin's prizes stand in its event's tables.
#pragma once
#include "engine/render/Sprite.h"

enum class BoosterType : int;
NAMES(BoosterType)

ENUM(CasinoConfigItemType, Coin, Booster)

struct CasinoConfigItem {
  FIELDS(CasinoConfigItem)
  Res<Sprite> Icon;
  Vec2 SizeIcon;
  int RewardValue = 0;
  ::BoosterType BoosterType{-1};  // none
  CasinoConfigItemType Type = CasinoConfigItemType::Coin;
  int RandomValue = 10;  // its weight in the draw
};

class CasinoConfig : public Resource {
  FIELDS(CasinoConfig)
  std::vector<CasinoConfigItem> Items;
};
