// BoosterType.h: boosters (0 to 3) are used in a level; powers (from 5) come up in it, or are chosen before.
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
