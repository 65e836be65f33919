#include "support/ChainWatch.h"

#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(ChainWatch)

void ChainWatch::LateUpdate() {
  const RollixController* session = RollixController::I;
  if (!session->isLevelLoaded() || session->IsEnd()) return;
  for (const Ref<PathController>& path : session->curveControllers) Check(*path);
}

// In seconds of the game. Those that come out of the start have joined nobody.
float ChainWatch::JoinedAt(const BallController* ball) {
  return joined.try_emplace({ball, ball->life}, ball->distance > 0 ? CoreGameTime::time() : -1000).first->second;
}

void ChainWatch::Check(const PathController& path) {
  constexpr float TO_JOIN = 0.25f, ROUNDING = 0.002f;
  const RollixController* session = RollixController::I;
  float now = CoreGameTime::time(), joinedAhead = -1000;
  for (int i = 0; const BallController* ball = path.BallAt(i); i++) {
    if (ball->ball->owner.Get() != ball) throw std::runtime_error("a ball wears another's looks");
    float joinedAt = JoinedAt(ball);
    const BallController* ahead = path.BallAt(i - 1);
    bool isJoining = now - std::max(joinedAt, std::exchange(joinedAhead, joinedAt)) < TO_JOIN;
    if (!ahead || ball->distance <= 0 || isJoining) continue;
    float gap = ahead->distance - ball->distance;
    if (gap >= session->ballSize - ROUNDING) continue;
    throw std::runtime_error("in level " + std::to_string(session->LevelIndex) + ", " + std::to_string(session->PlayTime) +
                             " s on, balls " + std::to_string(i - 1) + " and " + std::to_string(i) + " are only " +
                             std::to_string(gap) + " apart at " + std::to_string(ball->distance));
  }
}
