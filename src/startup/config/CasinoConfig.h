// CasinoConfig.h: the fields of the lucky spin's wheel.
#pragma once
#include "engine/render/Sprite.h"
#include "gameplay/session/BoosterType.h"

enum class CasinoConfigItemType : int { Coin, Booster };
NAMES(CasinoConfigItemType)

struct CasinoConfigItem {
  FIELDS(CasinoConfigItem)
  Res<Sprite> Icon;
  Vec2 SizeIcon;
  int RewardValue = 0;
  ::BoosterType BoosterType = ::BoosterType::None;
  CasinoConfigItemType Type = CasinoConfigItemType::Coin;
  int RandomValue = 10;  // its weight in the draw
};

class CasinoConfig : public Resource {
  FIELDS(CasinoConfig)
  std::vector<CasinoConfigItem> Items;
};
