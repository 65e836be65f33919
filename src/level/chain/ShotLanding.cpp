// ShotLanding.cpp: a shot's whole way into the chain: where it enters, what it does to the ball that it has hit, and what
// happens when it is in its place. In between, JoiningShot moves it there.
#include "level/chain/ShotLanding.h"

#include <cassert>

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
// ---- Where it enters the chain

// Usually the shot gets a place in front of the ball that it has met, or behind it. If the hit destroys that ball, the shot
// takes its place.
struct ChainEntry {
  BallController* hit = nullptr;  // the ball beside which the shot enters
  bool isBehindHit = false;       // on that side of `hit` which looks back along the path
  bool doesHitBreak = false;      // The shot strikes that ball.
  bool isPlaceFree = false;       // That destroys the ball, and the shot takes its place.
  bool isRoomThere = false;       // No other ball has to move for the shot.
  int index = 0;                  // of the shot in the chain
  float distance = 0, targetDistance = 0;
};

bool IsHitFromBehind(const BallController& hit, Vec2 normal) {
  constexpr float FROM_THE_SIDE = 1e-7f;  // A shot that comes exactly from the side counts as one from the front.
  return Dot(Vec2(hit.MoveDirect), normal) < -FROM_THE_SIDE;
}

// A player who taps twice mustn't part balls that are about to burst. If the shot would do that, this is the rearmost of
// those balls, and the shot joins them there. Otherwise it is null.
BallController* FindRearOfBurst(const BallController& shot, BallController& hit, bool isBehindHit) {
  const bool isSameColor = shot.fixedBallInfo.clearStyle == hit.fixedBallInfo.clearStyle;
  if (isSameColor) return nullptr;
  const PathController* path = hit.PathController;
  const std::vector<BallController*> burst = path->GetBurst(&hit);
  const BallController* beside = path->BallAt(hit.IndexOnPath + (isBehindHit ? 1 : -1));
  const bool isBetween = std::ranges::find(burst, beside) != burst.end();
  return isBetween ? std::ranges::max(burst, {}, &BallController::IndexOnPath) : nullptr;
}

void FindPlace(ChainEntry& entry) {
  const float ballSize = Session()->ballSize;
  entry.index = entry.hit->IndexOnPath;
  entry.distance = entry.hit->distance;
  entry.targetDistance = entry.hit->targetDistance;
  entry.isRoomThere = entry.isPlaceFree;
  if (!entry.isBehindHit) {
    if (entry.isPlaceFree) return;
    entry.distance += ballSize;
    entry.targetDistance += ballSize;
    return;
  }

  if (!entry.isPlaceFree) entry.index++;
  const BallController* ahead = entry.hit->PathController->BallAt(entry.index - 1);
  const BallController* behind = entry.hit->PathController->BallAt(entry.index);
  const bool isGapWideEnough = ahead && behind && entry.hit->IsLastOfGroup() && ahead->distance - behind->distance > 2 * ballSize;
  if (!isGapWideEnough) return;  // The shot takes the place of the ball that it has hit, which moves forward.
  entry.isRoomThere = true;
  if (entry.isPlaceFree) return;
  entry.distance = ahead->distance - ballSize;
  // The group may be on its way back to the start, where all balls lie at 0.
  entry.targetDistance = std::max(0.0f, ahead->targetDistance - ballSize);
}

// `normal` points from the ball that the shot has touched to the shot. This changes neither of them.
ChainEntry FindEntry(const BallController& shot, BallController& touched, Vec2 normal) {
  ChainEntry entry;
  entry.hit = &touched;
  entry.isBehindHit = IsHitFromBehind(touched, normal);
  if (BallController* rear = FindRearOfBurst(shot, touched, entry.isBehindHit)) {
    entry.hit = rear;
    entry.isBehindHit = true;
  }
  entry.doesHitBreak = entry.hit->ball->isDestroyOnHit;
  entry.isPlaceFree = entry.doesHitBreak && entry.hit->ball->health == 0;
  FindPlace(entry);
  return entry;
}

// ---- It hits a ball

void SetPath(BallController& shot, PathController* path) {
  shot.PathController = path;
  shot.ball->pathController = path;
}

// From now on the level's tally of colors has the shot.
void CountColor(const BallController& shot) {
  const BallStyle style = shot.fixedBallInfo.style;
  if (IsColor(style)) LevelColors::I->CountBall(style, 1);
}

// The shot may have stopped short of the ball that it has hit.
void MoveUpTo(const BallController& hit, BallController& shot) {
  constexpr int MOST_STEPS = 10;
  constexpr float STEP = 0.1f, NEAR_ENOUGH = 0.5f;
  const Vec2 target = hit.object->Position();
  Vec3 place = shot.object->Position();
  for (int i = 0; i < MOST_STEPS && (Vec2(place) - target).Length() > NEAR_ENOUGH; i++) place += shot.MoveDirect * STEP;
  shot.object->SetPosition(place);
}

// Some balls burst the shot that hits them.
void BurstBoth(BallController& shot, BallController& hit) {
  const bool isBot = shot.isDestroyByBot;
  const BallStyle style = shot.fixedBallInfo.style;
  shot.flight.End();
  hit.DestroyBall({.by = style, .origin = &shot, .isHit = true, .isBot = isBot});
  CountColor(shot);  // Bursting takes it off the tally again.
  shot.DestroyBall({.by = style, .isBot = isBot});
}

void EnterChain(BallController& shot, const ChainEntry& entry) {
  PathController& path = *shot.PathController;
  shot.distance = entry.distance;
  shot.targetDistance = entry.targetDistance;
  path.InsertBall(&shot, entry.index);
  shot.flight.End();
  JoiningShot& joining = shot.joining.emplace();
  joining.IsReplace = entry.isRoomThere;
  joining.IsHitBack = entry.isBehindHit;
  joining.SetOut(shot.object->LocalPosition(), shot.content->LocalAngle());
  shot.SetCollider(true);
  // Where the others are going back, the shot goes back with them.
  if (entry.hit->IsPushBack) path.AddListPushBack(&shot);
  if (entry.hit->IsSnapBack) path.AddListSnapBack(&shot);
  CountColor(shot);
  shot.FollowPath();
  BallController::OnInserted(&shot);
}

}  // namespace

void ShotLanding::OnBall(BallController& shot, BallController& touched, Vec2 normal) {
  CoreGameSound::I->PlayRandom("hit");
  shot.object->physicsLayer = LAYER_BALL;
  shot.SetMaskInteraction(eMaskInteraction::None);
  // The cover goes first: without it the ball may belong to a run that is about to burst.
  if (touched.obstacle) touched.obstacle->Touch(shot);

  const ChainEntry entry = FindEntry(shot, touched, normal);
  BallController& hit = *entry.hit;
  SetPath(shot, hit.PathController);
  if (entry.doesHitBreak) hit.destroyBy = &shot;
  if (hit.ball->destroyShootBall) return BurstBoth(shot, hit);

  if (!shot.isDestroyByBot) Session()->ComboCount = 0;
  if (entry.isPlaceFree && entry.isBehindHit) Session()->ShotFailed = false;
  shot.object->SetAngle(0);
  MoveUpTo(hit, shot);
  if (entry.doesHitBreak) {
    const bool isBlownAway = hit.fixedBallInfo.style == BallStyle::GainBomb;
    hit.DestroyBall(
        {.by = shot.fixedBallInfo.style, .origin = &shot, .isHit = true, .isBot = shot.isDestroyByBot, .isQuiet = true});
    if (isBlownAway) return SetPath(shot, nullptr);  // The bomb has made a hole in the chain. The shot flies on through it.
  }
  EnterChain(shot, entry);
}

// ---- It is in its place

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
  if (nearBall->obstacle) {
    const bool isInIce = nearBall->fixedBallInfo.obstacle == ExtraObstacleType::Ice;
    const bool hasBroken = nearBall->obstacle->SettleBeside(*shot);
    if (!hasBroken || isInIce) return nullptr;  // Broken ice alone doesn't make the shot a success.
  } else {
    if (!nearBall->ball->isDestroyOnHit) return nullptr;
    nearBall->DestroyBall({.origin = shot, .isHit = true, .isBot = shot->isDestroyByBot});
  }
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

bool ShotLanding::InPlace(PathController& path, BallController* shot) {
  assert(shot->joining);  // Each shot comes to its place once.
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
