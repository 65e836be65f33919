// PathController.Joining.cpp: a shot that has hit the chain moves from there into its place, while the others make room. When it
// is in its place, its match is looked for.
//
// While a ball joins, its `isSnapping` is true, `snappingTime` grows from 0 to 1, and `insertDistance` is the room that it has
// got.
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
  hasPulledBackSinceShot = false;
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
  ball->snappingTime = std::min(ball->snappingTime + CoreGameTime::deltaTime() * baseSnapInSpeed, 1.0f);
  const float room = std::min(ball->snappingTime, session->ballSize);
  const float growth = room - ball->insertDistance;
  ball->insertDistance = room;
  if (!ball->IsReplace) MakeRoomFor(ball, growth);
  PlaceJoining(ball, before);
  const bool isInPlace = ball->snappingTime >= 1;
  return isInPlace && Join(ball);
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

// A joining ball is drawn between the place where it has hit the chain and its own place. The first one travels with the chain,
// which has taken the ball on from `before`.
void PathController::PlaceJoining(BallController* ball, Vec3 before) {
  const Vec3 place = PlaceOfBall(ball->distance);
  const Vec3 now = Vec2(place);
  const Vec3 way = now - before;
  const bool isThroughPortal = way.Length() > session->ballSize;
  ball->SnapInStartPos = isThroughPortal ? now : ball->SnapInStartPos + way;
  const Vec3 seen = Lerp(ball->SnapInStartPos, now, ball->snappingTime);
  ball->object->SetLocalPosition({seen.x, seen.y, place.z});
}

// ---- In its place

// Returns true if the ball has made a match.
bool PathController::Join(BallController* ball) {
  ball->isSnapping = false;
  CheckSnapNearBalls(ball);
  if (ball->IndexOnPath < 0) return false;
  const Ref<BaseGun> gun = ball->gun;
  std::vector<Ref<BallController>> pushedIntoMouth;
  if (isDragonNear && !ball->IsReplace)
    std::ranges::copy_if(ballList, std::back_inserter(pushedIntoMouth), [ball](const Ref<BallController>& other) {
      return other->groupId == ball->groupId && other->IndexOnPath < ball->IndexOnPath;
    });

  const bool hasMatched = CheckMatch(ball, false);
  touched = nullptr;
  if (!hasMatched) {
    gapShot.Forget();
    if (!gun) return false;
    if (session->ShotFailed) session->FailShotCount++;
    gun->StrikeCount = gun->CachedStrikeCount = 1;
    return false;
  }
  if (!pushedIntoMouth.empty()) LeaveMouth(pushedIntoMouth);
  if (gun) gun->StrikeCount = gun->CachedStrikeCount = gun->StrikeCount + 1;
  session->ShotFailed = false;
  gapShot.Reward(*ball);
  return true;
}

// The shot has pushed these balls into the hole's mouth, but has burst others behind them. That saves the chain: they come out
// again.
void PathController::LeaveMouth(const std::vector<Ref<BallController>>& pushed) {
  constexpr float SECONDS_TO_LEAVE = 0.3f;
  for (const Ref<BallController>& ball : pushed)
    if (ball->IndexOnPath >= 0 && !ball->IsPushBack) ball->targetDistance -= session->ballSize;
  session->delayCheckLose = SECONDS_TO_LEAVE;
}

// ---- What it does to the ball that it has hit

void PathController::CheckSnapNearBalls(BallController* ball) {
  BallController* hit = BallAt(ball->IndexOnPath + (ball->IsHitBack ? 1 : -1));
  if (hit && IsNear(ball, hit)) InteractOnHit(ball, hit);
}

void PathController::InteractOnHit(BallController* origin, BallController* nearBall) {
  if (nearBall->fixedBallInfo.style == BallStyle::Coin) {
    DestroyCoinsWith(nearBall);
    session->ShotFailed = false;
    return;
  }
  const bool doesCoverBreak = nearBall->obstacle && nearBall->obstacle->isBreakOnSnap;
  if (!nearBall->ball->isDestroyOnHit && !doesCoverBreak) return;
  const Blow blow{.origin = origin, .isHit = true, .isBot = origin->isDestroyByBot};
  const bool isInIce = nearBall->obstacle && nearBall->fixedBallInfo.obstacle == ExtraObstacleType::Ice;
  if (isInIce) {
    const bool isSameColor = nearBall->fixedBallInfo.clearStyle == origin->fixedBallInfo.clearStyle;
    if (isSameColor) nearBall->DestroyBall(blow);
    return;
  }
  touched = nearBall;
  nearBall->DestroyBall(blow);
  UpdateGroup();
  session->ShotFailed = false;
}
