// ShotInPlace.cpp: what a shot does when it is in its place, and how the shots in a row are counted.
#include "level/chain/ShotInPlace.h"

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
// The shot acts on the ball that it has hit, if that is still beside it. Returns that ball if the match that follows must
// spare it.
const BallController* InteractOnHit(PathController& path, BallController* shot, bool isHitBack) {
  BallController* nearBall = path.BallAt(shot->IndexOnPath + (isHitBack ? 1 : -1));
  if (!nearBall || !path.IsNear(shot, nearBall)) return nullptr;
  if (nearBall->fixedBallInfo.style == BallStyle::Coin) {
    path.DestroyCoinsWith(nearBall, shot->isDestroyByBot);
    Session()->ShotFailed = false;
    return nullptr;
  }
  const BaseObstacle* cover = nearBall->obstacle;
  const bool doesCoverBreak = cover && cover->isBreakOnSnap;
  if (!nearBall->ball->isDestroyOnHit && !doesCoverBreak) return nullptr;
  if (cover && !cover->IsBrokenBy(*shot)) return nullptr;

  const bool isInIce = cover && nearBall->fixedBallInfo.obstacle == ExtraObstacleType::Ice;
  nearBall->DestroyBall({.origin = shot, .isHit = true, .isBot = shot->isDestroyByBot});
  if (isInIce) return nullptr;  // That alone doesn't make the shot a success.
  Session()->ShotFailed = false;
  return nearBall;
}

// The balls that the shot has pushed into the hole's mouth: those in front of it, if their head is there.
std::vector<Ref<BallController>> PushedIntoMouth(const PathController& path, const BallController* shot) {
  std::vector<Ref<BallController>> pushed;
  if (!path.isDragonNear()) return pushed;
  for (int i = 0; i < shot->IndexOnPath; i++)
    if (path.BallAt(i)->groupId == shot->groupId) pushed.push_back(path.BallAt(i));
  return pushed;
}

// The shot has burst others behind these balls. That saves the chain: they come out again.
void LeaveMouth(const std::vector<Ref<BallController>>& pushed) {
  constexpr float SECONDS_TO_LEAVE = 0.3f;
  for (const Ref<BallController>& ball : pushed)
    if (ball->IndexOnPath >= 0 && !ball->IsPushBack) ball->targetDistance -= Session()->ballSize;
  Session()->delayCheckLose = SECONDS_TO_LEAVE;
}
}  // namespace

bool ShotInPlace::Join(PathController& path, BallController* shot) {
  const JoiningShot way = *shot->joining;
  shot->joining.reset();
  const BallController* struck = InteractOnHit(path, shot, way.IsHitBack);
  if (shot->IndexOnPath < 0) return false;
  const Ref<BaseGun> gun = shot->gun;
  std::vector<Ref<BallController>> pushedIntoMouth;
  if (!way.IsReplace) pushedIntoMouth = PushedIntoMouth(path, shot);

  GapShot& gapShot = path.matches.gapShot;
  const bool hasMatched = path.matches.CheckMatch(shot, ChainMatches::eCause::Shot, struck);
  if (!hasMatched) {
    gapShot.Forget();
    if (gun) gun->CountMiss();
    if (gun && Session()->ShotFailed) Session()->FailShotCount++;
    return false;
  }
  if (!pushedIntoMouth.empty()) LeaveMouth(pushedIntoMouth);
  if (gun) gun->CountMatch();
  Session()->ShotFailed = false;
  gapShot.Reward(*shot);
  return true;
}
