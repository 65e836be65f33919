// MapRoom.h: finds free places on a level's map, so that a new path or boss doesn't cover what is there already.
#pragma once
#include <vector>

#include "engine/core/Math.h"

struct LevelConfig;
struct PathInfo;

class MapRoom {
 public:
  static constexpr float GATE = 0.4f, BOSS = 0.8f;  // The radius of each, in units of the world.
  explicit MapRoom(const LevelConfig& level);
  // A straight horizontal path at a place with enough room. If nothing has enough, the roomiest place is taken.
  PathInfo NewPath() const;
  // The highest place on the map with enough room for a boss.
  Vec2 ForBoss() const;

 private:
  // The free space around a path that runs horizontally from `from` (left) to `to` (right), with a gate at each end. Below 0 if
  // the path covers something.
  float AroundPath(Vec2 from, Vec2 to) const;
  struct Thing {
    Vec2 place;
    float radius;
  };
  std::vector<Thing> things;  // Guns, bosses, and all paths as rows of points.
  float scale;                // How much more of the world this level shows than a usual one.
};
