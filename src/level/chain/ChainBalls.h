// ChainBalls.h: the paths of a level, and lists of the balls on them. All lists walk the paths in order, and each chain from
// its head on. The session has them, so that others ask it:
//
//   for (BallController* ball : Session()->GetAllShowingBalls()) …
#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class BallController;
class PathController;

struct ChainBalls {
  std::vector<Ref<PathController>> curveControllers;  // the paths

  std::vector<BallController*> GetAllBalls() const;
  std::vector<BallController*> GetAllShowingBalls() const;  // that have come out of the start
  std::vector<BallController*> GetColorBalls() const;  // with diamonds
  std::vector<BallController*> GetNormalBalls() const;  // plain balls without a cover
  std::vector<BallController*> GetListBallForProp() const;  // balls that could take a token
  std::vector<Vec3> GetAllActiveBallPositions() const;  // of the balls that can be seen

  // The head of a chain, and each ball at which a new style begins: on one path, or on all of them.
  std::vector<BallController*> GetDifferenceListOnPath(const PathController* path) const;
  std::vector<BallController*> GetAllDifferenceList() const;
  // Runs of touching balls of one color; some may be empty. The first ball of a path at distance `min` or less is its last.
  std::vector<std::vector<BallController*>> GetConnectBallsList(float min, bool includeHiddenBall, bool checkNormalBallOnly) const;
};
