// MapRoom.cpp: looks for free places on a map.
#include "tools/editor/MapRoom.h"

#include "level/config/LevelConfig.h"
#include "level/config/LevelPaths.h"
#include "tools/pathtool/CurveNodes.h"

MapRoom::MapRoom(const LevelConfig& level) : scale(level.cameraScale) {
  constexpr float STEP = 0.2f, GUN = 0.5f;
  for (const TowerInfo& gun : level.towerInfos) things.push_back({gun.GetPosition(), GUN});
  for (const BossInfos& boss : level.bossInfos) things.push_back({boss.GetPosition(), BOSS});
  for (const PathInfo& path : level.pathInfos)
    for (const Spline& curve : LevelPaths::CurvesOf(path))
      for (float at = 0; at < curve.Length() + STEP; at += STEP)
        things.push_back({curve.PositionAt(at), at == 0 || at >= curve.Length() ? GATE : 0});
}

float MapRoom::AroundPath(Vec2 from, Vec2 to) const {
  float room = 10;
  for (auto [place, radius] : things) {
    const Vec2 nearestOnPath = {Clamp(place.x, from.x, to.x), from.y};
    const float toPath = (place - nearestOnPath).Length();
    const float toNearerGate = std::min((place - from).Length(), (place - to).Length());
    room = std::min({room, toPath - radius, toNearerGate - radius - GATE});
  }
  return room;
}

// All heights are tried, from the top down: first across the whole map, then on its left and its right half.
PathInfo MapRoom::NewPath() const {
  // Units of the world in a level of the usual size.
  constexpr float HIGHEST = 4, STEP = 0.2f, ENOUGH = 0.7f;
  constexpr Vec2 WIDTHS[] = {{-2, 2}, {-2, 0}, {0, 2}};  // The left and the right end.
  float most = -10;
  Vec2 from, to;
  for (Vec2 width : WIDTHS)
    for (float height = HIGHEST; height >= -HIGHEST; height -= STEP) {
      const Vec2 left = Vec2(width.x, height) * scale;
      const Vec2 right = Vec2(width.y, height) * scale;
      const float room = std::min(ENOUGH, AroundPath(left, right));
      if (room <= most) continue;
      most = room;
      from = left;
      to = right;
    }
  PathInfo path;
  path.nodeGroups.emplace_back().nodeInfos = CurveNodes::Straight(from, to);
  return path;
}

Vec2 MapRoom::ForBoss() const {
  // In units of the world: the places that are tried, and the free space around the boss that is enough.
  constexpr float HIGHEST = 3, WIDEST = 1.8f, STEP = 0.2f, ENOUGH = 0.4f;
  Vec2 best;
  float most = -10;
  for (float y = HIGHEST; y >= -HIGHEST; y -= STEP)
    for (float x = 0; x <= WIDEST; x += STEP)
      for (Vec2 place : {Vec2(-x, y) * scale, Vec2(x, y) * scale}) {
        float room = ENOUGH;
        for (const Thing& thing : things) room = std::min(room, (thing.place - place).Length() - thing.radius - BOSS);
        if (room <= most) continue;
        most = room;
        best = place;
      }
  return best;
}
