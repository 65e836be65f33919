// PathController.Feeding.cpp: puts new balls at the start of a path, where they wait until the chain draws them in. Which
// balls these are, BallFeed decides.
#include "level/chain/PathController.h"

#include "engine/core/Log.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/LevelColors.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/map/RollixCurve.h"
#include "level/session/RollixController.h"

// The gun is given colors that are on the chains, so LevelColors counts each ball from now on.
static void CountColors(const BallController& ball) {
  const BallStyle style = ball.fixedBallInfo.style;
  if (!ball.ball->colorBall || style == BallStyle::Discolour) return;
  if (style != BallStyle::Crystall) {
    LevelColors::I->CountBall(ball.fixedBallInfo.clearStyle, 1);
    return;
  }
  // A crystal has a color on each side. They are its first two parameters, and less than 0 if a side has none.
  for (size_t side : {0, 1}) {
    const int color = ball.fixedBallInfo.extraParams[side];
    if (color >= 0) LevelColors::I->CountBall(BallStyle(color), 1);
  }
}

void PathController::SpawnBalls() {
  feed.PutNextList(*this);
  UpdateGroup();
}

void PathController::FeedAnew() {
  feed.Restart();
  SpawnBalls();
  if (!IsRushing()) rush.Announce();
}

BallController* PathController::AddWaitingBall(const FixedBallInfo& info) {
  if (curves.empty()) return nullptr;
  if (!RollixGlobalConfig::I->BallTemplate(info.style)) {
    Log::Warning("no ball of the style " + NameOf(info.style) + " can stand on a path: it is left out");
    return nullptr;
  }
  BallController* ball = BallController::Spawn(ballContainer);
  ball->object->SetPosition(curves.front()->points.front().GetPosition());
  ball->SetData(this, info);
  ball->SetLayer(ball->ball->layer);
  const bool isMatch = level->towerMoveType == GunType::Pvp;
  if (isMatch && ball->IsNormalBall()) ball->ball->SetDragonBall(ball->fixedBallInfo.clearStyle);
  ball->HideObject();
  CountColors(*ball);
  Append(ball);
  return ball;
}
