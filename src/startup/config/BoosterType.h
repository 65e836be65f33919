// BoosterType.h: boosters are bought or won before a level (0 to 3), powers come up in it (from 5).
#pragma once
#include "engine/core/Fields.h"

enum class BoosterType : int {
  None = -1,
  Clock,
  ColorBomb,
  Hammer,
  TNT,
  Random,
  ThunderBolt,
  Rocket,
  ColorBrush,
  Boomerang,
  ColourBall,
  RocketBall
};
NAMES(BoosterType)
