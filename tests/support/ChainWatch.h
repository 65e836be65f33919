// ChainWatch.h: checks the chains in each frame of all levels that are played from now on, and throws if one of these rules is
// broken:
//
//   - balls don't overlap, except for one that is just joining the chain
//   - each ball has an object of its own that shows it
//   - three balls of one color side by side burst
//   - balls that the player has to collect don't disappear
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
  std::map<std::pair<const BallController*, int>, float> complete;  // Since when a ball from the gun has been one of three.
  std::map<BallStyle, Goal> goals;
};
