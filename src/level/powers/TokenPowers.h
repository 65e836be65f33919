// TokenPowers.h: the powers of tokens (ExtraProp). Such a power goes off when the player destroys the token's ball in time.
#pragma once
#include "engine/core/Ref.h"
#include "level/balls/BallColors.h"
#include "level/config/LevelConfig.h"

class BallController;
class PathController;

namespace TokenPowers {
struct Blast {
  ExtraPropType type = ExtraPropType::None;
  Vec3 place;                    // of the token
  Ref<BallController> ball;      // its ball, which is being destroyed, but still in its chain
  Ref<PathController> path;      // of that ball
  BallStyle destroyedBy = NO_BALL;
  bool isBot = false;            // The computer has destroyed the ball.
};
void ActivePower(const Blast& blast);
}  // namespace TokenPowers
