// PathController.Joining.cpp: a shot that has hit the chain moves into its place, while the others make room. When it is
// there, it strikes the ball that it has hit, and its match is looked for. JoiningShot.h explains the way into the place.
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

// ---- On the way to its place

// To be called in each frame. Returns true if the ball has come to its place and has made a match there.
bool PathController::SnapIn(BallController* ball) {
  const Vec3 before = CalcPositionByDistance(ball->distance);
  ball->distance = StepToward(ball->distance, ball->targetDistance, GetNormalMoveBallSpeed(ball));
  const float growth = ball->joining->GoOn(CoreGameTime::deltaTime() * baseSnapInSpeed, session->ballSize);
  if (!ball->joining->IsReplace) MakeRoomFor(ball, growth);
  PlaceJoining(ball, before);
  return ball->joining->HasArrived() && Join(ball);
}

// All balls that touch in a row in front of this one are pushed on, and the ball with them.
void PathController::MakeRoomFor(const BallController* joining, float growth) {
  constexpr float TOUCHING = 0.01f, SAME_TARGET = 0.05f;
  const BallController* behind = joining;
  for (int i = joining->IndexOnPath; i >= 0; i--) {
    BallController* ball = ballList[size_t(i)];
    if (std::abs(behind->distance - ball->distance) > session->ballSize + TOUCHING) continue;
    if (ball != joining) {
      const bool isTargetNear = std::abs(behind->targetDistance - ball->targetDistance) <= session->ballSize + SAME_TARGET;
      if (isTargetNear) ball->targetDistance += growth;
      ball->distance += growth;
      Place(ball);
    }
    behind = ball;
  }
}

// The chain has moved the ball on from `before`.
void PathController::PlaceJoining(BallController* ball, Vec3 before) {
  const Vec3 place = PlaceOfBall(ball->distance);
  const Vec3 seen = ball->joining->Follow(before, Vec2(place), session->ballSize);
  ball->object->SetLocalPosition({seen.x, seen.y, place.z});
}

// ---- In its place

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
  if (!isDragonNear) return pushed;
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
