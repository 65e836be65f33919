// BallController.Entering.cpp: a shot has hit a ball of a chain, and becomes one of its balls. ChainEntry says where, and
// JoiningShot how the shot gets there.
#include "gameplay/chain/BallController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainEntry.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"

namespace {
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

void BallController::Insert(BallController* touchedBall, Vec2 normal) {
  CoreGameSound::I->PlayRandom("hit");
  object->physicsLayer = LAYER_BALL;
  SetMaskInteraction(eMaskInteraction::None);
  // The cover goes first: without it the ball may belong to a run that is about to burst.
  BaseObstacle* cover = touchedBall->obstacle;
  if (cover && cover->isBreakOnHit && cover->IsBrokenBy(*this)) cover->DestroyObstacle();

  const ChainEntry entry = ChainEntry::Find(*this, *touchedBall, normal);
  BallController* hit = entry.hit;
  SetPath(hit->PathController);
  if (entry.doesHitBreak) hit->destroyBy = this;
  if (hit->ball->destroyShootBall) return BurstOn(hit);

  if (!isDestroyByBot) Session()->ComboCount = 0;
  if (entry.isPlaceFree && entry.isBehindHit) Session()->ShotFailed = false;
  object->SetAngle(0);
  MoveUpTo(*hit, *this);
  if (entry.doesHitBreak) {
    const bool isBlownAway = hit->fixedBallInfo.style == BallStyle::GainBomb;
    hit->DestroyBall({.by = fixedBallInfo.style, .origin = this, .isHit = true, .isBot = isDestroyByBot, .isQuiet = true});
    if (isBlownAway) return SetPath(nullptr);  // The bomb has made a hole in the chain, and the shot flies on through it.
  }
  EnterChain(entry);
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

void BallController::EnterChain(const ChainEntry& entry) {
  distance = entry.distance;
  targetDistance = entry.targetDistance;
  PathController->InsertBall(this, entry.index);
  isShootMoving = false;
  isSnapping = true;
  joining.IsReplace = entry.isRoomThere;
  joining.IsHitBack = entry.isBehindHit;
  joining.SetOut(object->LocalPosition(), content->LocalAngle());
  SetCollider(true);
  // Where the others are going back, the shot goes back with them.
  if (entry.hit->IsPushBack) PathController->AddListPushBack(this);
  if (entry.hit->IsSnapBack) PathController->AddListSnapBack(this);
  CountColor(*this);
  FollowPath();
  OnInserted(this);
}
