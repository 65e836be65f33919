// MapRoom.h: where there is room on a level's map, for what the tools add to it.
#pragma once
#include <vector>

#include "engine/core/Math.h"

struct LevelConfig;

class MapRoom {
 public:
  static constexpr float GATE = 0.4f, BOSS = 0.8f;  // what they take, in units of the world
  explicit MapRoom(const LevelConfig& level);
  // From a level line to the nearest thing; below 0 where it covers one. Its ends are gates.
  float AroundPath(Vec2 from, Vec2 to) const;
  // As high as there is room enough.
  Vec2 ForBoss() const;

 private:
  struct Thing {
    Vec2 place;
    float radius;
  };
  std::vector<Thing> things;
  float scale;
};
