// Bombs.cpp: which balls a blast takes.
#include "level/powers/Bombs.h"

#include "config/BoosterType.h"
#include "engine/physics/Physics.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/effects/CameraShake.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Both bombs share one course: BallsInReach takes a snapshot of the balls around a place, a loop
// destroys them one by one, and only afterwards is each path that was touched asked to close up.
// BombBall works with its own radius and finally has the level check its result. GainBombBall
// measures its reach in balls and must allow for blasts that set each other off, so its loop looks
// at every ball again before taking it.
FIELDS_OF(BombBall, radius)
FIELDS_OF(GainBombBall)

namespace {
std::vector<BallController*> BallsInReach(Vec3 place, float radius) {
  constexpr float OUT_OF_START = 0.5f;
  std::vector<BallController*> balls;
  for (const Collider* collider : Physics::OverlapCircle(place, radius, LayerMask(LAYER_BALL))) {
    BallController* ball = BallController::OfChain(collider);
    // OfChain gives null for a collider that has no chain ball. A ball at distance 0.5 is taken,
    // one at 0.4 is not.
    if (ball && ball->distance >= OUT_OF_START) balls.push_back(ball);
  }
  return balls;
}

void ShowBlast(bool isBot) {
  if (!isBot && !Session()->IsEnd()) OnBombBurst();
  CameraShake::I->TriggerShake();
}
}  // namespace

// ---- BombBall

void BombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  const bool isBot = owner->isDestroyByBot;
  ShowBlast(isBot);
  CoreGameSoundExt::PlaySound("PowerBlowup");

  const Vec3 place = object->Position();
  const std::vector<BallController*> balls = BallsInReach(place, radius);
  Session()->GetCoinFarthestCollectDistance(balls);
  std::vector<PathController*> paths;
  for (BallController* ball : balls) {
    PathController* path = ball->PathController;
    if (std::ranges::count(paths, path) == 0) paths.push_back(path);
    // The path of a stone is noted above too, though the stone itself stays.
    if (!ball->IsStone()) ball->DestroyBall({.by = BallStyle::Bomb, .origin = owner, .isBot = isBot});
  }
  // Closing up waits until all balls are gone, so a path that lost five of them closes once, not
  // five times.
  for (PathController* path : paths) path->CloseUp(isBot);
  LevelEvents::OnBoosterActiveCompleted(isBot, BoosterType::ColorBomb, place);
  Session()->CheckResult(isBot);
}

// ---- GainBombBall

void GainBombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  // The blast reads the path of its owner, so it comes before the owner leaves the chain.
  Active(object->Position(), owner, owner->isDestroyByBot);
  LeaveChain();
}

// Another power may be about to burst the ball; then the blast leaves it to that one. Only circle balls go in any case.
static bool IsSpared(const BallController& ball) {
  if (ball.fixedBallInfo.style == BallStyle::CircleBall) return false;
  return ball.destroyBy || ball.IsStone();
}

// `owner` must not be null, but it may be without a path: then only the other paths close up.
void GainBombBall::Active(Vec3 place, BallController* owner, bool isBot) {
  constexpr float REACH_IN_BALLS = 2.5f;
  ShowBlast(isBot);
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakBoom");
  PathController* ownPath = owner->PathController;
  int lastIndex = PathController::ANYWHERE;  // of a ball that goes from that path
  std::vector<PathController*> otherPaths;
  // With a ball size of 0.4, the reach is 2.5 * 0.4 = 1 unit.
  for (BallController* ball : BallsInReach(place, REACH_IN_BALLS * Session()->ballSize)) {
    // What one of these balls has set off may have taken another one along.
    const bool isThere = ball->ActiveInTree() && ball->IndexOnPath >= 0;
    if (ball == owner || !isThere || IsSpared(*ball)) continue;
    const bool willBurst = !ball->obstacle && ball->ball->health < 1;
    // The mark makes IsSpared pass over this ball if DestroyBall below sets off another bomb of
    // this kind. A ball with an obstacle or with health left isn't marked, so such a bomb may
    // still hit it.
    if (willBurst) ball->destroyBy = owner;
    PathController* path = ball->PathController;
    // Read before DestroyBall, which may take the ball off its path. The last ball met counts, not
    // the highest index: 7, 8, 6 leaves 6.
    if (path == ownPath) lastIndex = ball->IndexOnPath;
    else if (std::ranges::count(otherPaths, path) == 0) otherPaths.push_back(path);
    ball->DestroyBall({.by = BallStyle::GainBomb, .origin = owner, .isBot = isBot});
  }
  if (ownPath) ownPath->CloseUp(isBot, lastIndex);
  for (PathController* path : otherPaths) path->CloseUp(isBot);
}
