// LevelFacts.h: what designers' tools want to know about a level's record, beside whether it can be played (LevelConfig::Problem).
#pragma once
#include "level/config/LevelConfig.h"

namespace LevelFacts {
// Can the player collect so many balls or things of this kind in the level?
bool CanCollect(const LevelConfig& level, BallStyle wanted, int amount);
// Half the width and half the height of what a phone of 9 to 16 shows, in units of the world. Other screens show more.
inline Vec2 SeenOnPhone(const LevelConfig& level) { return Vec2(2.7f, 4.8f) * level.cameraScale; }
}  // namespace LevelFacts
