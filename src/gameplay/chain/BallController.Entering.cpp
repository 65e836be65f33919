// BallController.Entering.cpp: a shot has hit a ball of a chain. It gets a place beside that ball, or takes its place if that
// ball breaks. How it moves there, see PathController.Joining.cpp.
#include "gameplay/chain/BallController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"

namespace {
// The shot has hit the side of the ball that looks back along the path. `normal` points from the ball to the shot.
bool IsHitFromBehind(const BallController& hit, Vec2 normal) {
  const Vec2 forward = hit.MoveDirect;
  const float lengths = forward.Length() * normal.Length();
  const double cosine = lengths < 1e-7f ? 1 : Clamp(Dot(forward, normal) / lengths, -1.0f, 1.0f);
  const float angle = float(std::acos(cosine)) * RAD_TO_DEG;
  return angle > 90;
}

// A player who taps twice mustn't part balls that are about to burst. If the shot would do that, this is the rearmost of those
// balls, and the shot joins them there. Otherwise it is null.
BallController* FindRearOfBurst(const BallController& shot, BallController* hit) {
  const bool isSameColor = shot.fixedBallInfo.clearStyle == hit->fixedBallInfo.clearStyle;
  if (isSameColor) return nullptr;
  const PathController* path = hit->PathController;
  const std::vector<BallController*> burst = path->GetBurst(hit);
  const BallController* beside = path->BallAt(hit->IndexOnPath + (shot.IsHitBack ? 1 : -1));
  const bool isBetween = std::ranges::find(burst, beside) != burst.end();
  return isBetween ? std::ranges::max(burst, {}, &BallController::IndexOnPath) : nullptr;
}

void BreakCover(const BallController& shot, const BallController& hit) {
  if (!hit.obstacle || !hit.obstacle->isBreakOnHit) return;
  const bool isIce = hit.fixedBallInfo.obstacle == ExtraObstacleType::Ice;
  const bool isSameColor = shot.fixedBallInfo.clearStyle == hit.fixedBallInfo.clearStyle;
  if (!isIce || isSameColor) hit.obstacle->DestroyObstacle();
}

// Gives the shot its place in front of the ball that it has hit, or behind it; or that ball's own place, if it is getting free.
// Returns the index of that place in the chain.
int TakePlace(BallController& shot, const BallController& hit, bool isPlaceFree) {
  const float ballSize = Session()->ballSize;
  shot.IsReplace = isPlaceFree;
  shot.targetDistance = hit.targetDistance;
  shot.distance = hit.distance;
  if (!shot.IsHitBack) {
    if (!isPlaceFree) {
      shot.targetDistance += ballSize;
      shot.distance += ballSize;
    }
    return hit.IndexOnPath;
  }

  const int index = isPlaceFree ? hit.IndexOnPath : hit.IndexOnPath + 1;
  const BallController* ahead = hit.PathController->BallAt(index - 1);
  const BallController* behind = hit.PathController->BallAt(index);
  const bool isGapWideEnough = ahead && behind && hit.IsLastOfGroup() && ahead->distance - behind->distance > 2 * ballSize;
  if (!isGapWideEnough) return index;
  shot.IsReplace = true;  // Behind the last ball of a group nobody has to make room.
  if (!isPlaceFree) {
    // The group may be on its way back to the start, where all balls lie at 0.
    shot.targetDistance = std::max(0.0f, ahead->targetDistance - ballSize);
    shot.distance = ahead->distance - ballSize;
  }
  return index;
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
}  // namespace

void BallController::Insert(BallController* hit, Vec2 normal) {
  ::PathController* path = hit->PathController;
  const bool isBot = isDestroyByBot;
  CoreGameSound::I->PlayRandom("hit");
  object->physicsLayer = LAYER_BALL;
  IsHitBack = IsHitFromBehind(*hit, normal);
  SetPath(path);
  SetMaskInteraction(eMaskInteraction::None);
  BreakCover(*this, *hit);
  if (BallController* rear = FindRearOfBurst(*this, hit)) {
    hit = rear;
    IsHitBack = true;
  }
  const bool doesHitBreak = hit->ball->isDestroyOnHit;
  if (doesHitBreak) hit->destroyBy = this;
  if (hit->ball->destroyShootBall) return BurstOn(hit);

  if (!isBot) Session()->ComboCount = 0;
  const bool isPlaceFree = doesHitBreak && hit->ball->health == 0;
  if (isPlaceFree && IsHitBack) Session()->ShotFailed = false;
  const int index = TakePlace(*this, *hit, isPlaceFree);
  IsPushBack = false;
  if (hit->IsPushBack) path->AddListPushBack(this);
  object->SetAngle(0);
  MoveUpTo(*hit, *this);

  if (doesHitBreak) {
    const bool isTakenAlong = hit->fixedBallInfo.style == BallStyle::GainBomb;
    hit->DestroyBall({.by = fixedBallInfo.style, .origin = this, .isHit = true, .isBot = isBot, .isQuiet = true});
    if (isTakenAlong) {
      SetPath(nullptr);
      return;  // The shot flies on.
    }
  }
  EnterChain(index);
  if (hit->IsSnapBack) path->AddListSnapBack(this);  // The shot also returns with the balls that bounce.
  path->UpdateGroup();
  CountColor(*this);
  FollowPath();
  OnInserted(this);
}

void BallController::SetPath(::PathController* path) {
  PathController = path;
  ball->pathController = path;
}

// Some balls burst the shot that hits them.
void BallController::BurstOn(BallController* hit) {
  const bool isBot = isDestroyByBot;
  const BallStyle style = fixedBallInfo.style;
  isShootMoving = false;
  hit->DestroyBall({.by = style, .origin = this, .isHit = true, .isBot = isBot});
  CountColor(*this);  // Bursting takes it off the tally again.
  DestroyBall({.by = style, .isBot = isBot});
}

void BallController::EnterChain(int index) {
  PathController->InsertBall(this, index);
  hitAngle = content->LocalAngle();
  snappingTime = insertDistance = 0;
  isShootMoving = false;
  isSnapping = true;
  SetCollider(true);
  SnapInStartPos = object->LocalPosition();
}
