// CasinoConfig.h: the prizes of a wheel. Nothing reads them any more: those of the
// lucky spin stand in the tables of its event.
#pragma once
#include "engine/pictures/Sprite.h"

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
  int RandomValue = 10;  // how likely it is drawn, compared with the others
};

class CasinoConfig : public Resource {
  FIELDS(CasinoConfig)
  std::vector<CasinoConfigItem> Items;
};
