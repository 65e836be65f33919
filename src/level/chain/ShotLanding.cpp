// ShotLanding.cpp: what a shot does to the ball that it hits, and how it enters the chain. ChainEntry says where that is,
// and JoiningShot how the shot gets into its place there.
#include "level/chain/ShotLanding.h"

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/ChainEntry.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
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
  BaseObstacle* cover = touched.obstacle;
  if (cover && cover->isBreakOnHit && cover->IsBrokenBy(shot)) cover->DestroyObstacle();

  const ChainEntry entry = ChainEntry::Find(shot, touched, normal);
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
