// ChainWatch.h: looks at every frame of all levels that follow, and complains where a chain breaks what always holds: no two
// balls are nearer than one ball, but for one that has just joined, and no two wear the same looks.
//
//   Object::Create("ChainWatch")->Add<ChainWatch>();
#pragma once
#include <map>

#include "engine/scene/Component.h"

class BallController;
class PathController;

struct ChainWatch : Component {
  FIELDS(ChainWatch)
  void LateUpdate() override;

 private:
  void Check(const PathController& path);
  float JoinedAt(const BallController* ball);
  std::map<std::pair<const BallController*, int>, float> joined;
};
