// ChainWatch.h: looks at every frame of all levels that follow, and complains where a chain breaks what always holds: no two
// balls are nearer than one ball, but for one that has just joined, no two wear the same looks, three of a colour burst,
// and nothing that the goal wants gets lost.
//
//   Object::Create("ChainWatch")->Add<ChainWatch>();
#pragma once
#include <map>

#include "engine/scene/Component.h"

class BallController;
class PathController;
enum class BallStyle : int;

struct ChainWatch : Component {
  FIELDS(ChainWatch)
  void LateUpdate() override;

 private:
  struct Goal {
    int most = 0;
    float seen = 0, playTime = 0;
  };
  struct Arrival {
    float time = 0;
    BallStyle color;
    bool isDyed = false;
  };
  void Check(const PathController& path);
  void CheckMatch(const PathController& path, BallController* shot);
  void CheckGoal();
  Arrival& ArrivalOf(const BallController* ball);
  float moving = 0, playTime = 0;
  std::map<std::pair<const BallController*, int>, Arrival> arrivals;
  std::map<std::pair<const BallController*, int>, float> complete;  // since when a shot has been one of three
  std::map<BallStyle, Goal> goals;
};
