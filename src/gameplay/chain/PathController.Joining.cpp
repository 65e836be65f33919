// PathController.Joining.cpp: a shot has come to its place in the chain. It strikes the ball that it has hit, and its match is
// looked for.
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

void PathController::InsertBall(BallController* ball, int index) {
  Insert(ball, index);
  ball->object->SetParent(ballContainer);
}

void PathController::OnShoot() {
  gaps.OnShoot();
  isRevivedWithoutShot = false;
  gapShot.Forget();
}

void PathController::BurstNow(BallController* ball) {
  const std::vector<BallController*> burst = GetBurst(ball);
  const auto shot = std::ranges::find_if(burst, &BallController::isSnapping);
  if (shot != burst.end()) Join(*shot);
}

// Returns true if the ball has made a match.
bool PathController::Join(BallController* ball) {
  const JoiningShot way = *ball->joining;
  ball->joining.reset();
  const BallController* struck = InteractOnHit(ball, way.IsHitBack);
  if (ball->IndexOnPath < 0) return false;
  const Ref<BaseGun> gun = ball->gun;
  std::vector<Ref<BallController>> pushedIntoMouth;
  if (!way.IsReplace) pushedIntoMouth = PushedIntoMouth(ball);

  const bool hasMatched = CheckMatch(ball, false, struck);
  if (!hasMatched) {
    gapShot.Forget();
    if (gun) gun->CountMiss();
    if (gun && session->ShotFailed) session->FailShotCount++;
    return false;
  }
  if (!pushedIntoMouth.empty()) LeaveMouth(pushedIntoMouth);
  if (gun) gun->CountMatch();
  session->ShotFailed = false;
  gapShot.Reward(*ball);
  return true;
}

// The ball acts on the one that it has hit, if that is still beside it. Returns that ball if the match that follows must
// spare it.
const BallController* PathController::InteractOnHit(BallController* ball, bool isHitBack) {
  BallController* hit = BallAt(ball->IndexOnPath + (isHitBack ? 1 : -1));
  if (!hit || !IsNear(ball, hit)) return nullptr;
  if (hit->fixedBallInfo.style == BallStyle::Coin) {
    DestroyCoinsWith(hit, ball->isDestroyByBot);
    session->ShotFailed = false;
    return nullptr;
  }
  const BaseObstacle* cover = hit->obstacle;
  const bool doesCoverBreak = cover && cover->isBreakOnSnap;
  if (!hit->ball->isDestroyOnHit && !doesCoverBreak) return nullptr;
  if (cover && !cover->IsBrokenBy(*ball)) return nullptr;

  const bool isInIce = cover && hit->fixedBallInfo.obstacle == ExtraObstacleType::Ice;
  hit->DestroyBall({.origin = ball, .isHit = true, .isBot = ball->isDestroyByBot});
  if (isInIce) return nullptr;  // That alone doesn't make the shot a success.
  session->ShotFailed = false;
  return hit;
}

// ---- At the hole

// The balls in front of this one, if their head is in the hole's mouth, and the ball has pushed them on.
std::vector<Ref<BallController>> PathController::PushedIntoMouth(const BallController* ball) const {
  std::vector<Ref<BallController>> pushed;
  if (!isDragonNear()) return pushed;
  for (int i = 0; i < ball->IndexOnPath; i++)
    if (BallAt(i)->groupId == ball->groupId) pushed.push_back(BallAt(i));
  return pushed;
}

// The shot has pushed these balls into the hole's mouth, but has burst others behind them. That saves the chain: they come
// out again.
void PathController::LeaveMouth(const std::vector<Ref<BallController>>& pushed) {
  constexpr float SECONDS_TO_LEAVE = 0.3f;
  for (const Ref<BallController>& ball : pushed)
    if (ball->IndexOnPath >= 0 && !ball->IsPushBack) ball->targetDistance -= session->ballSize;
  session->delayCheckLose = SECONDS_TO_LEAVE;
}
