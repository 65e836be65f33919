// PathController.Feeding.cpp: puts new balls at the start of a path, where they wait until the chain draws them in. Which
// balls these are, BallFeed decides.
#include "gameplay/chain/PathController.h"

#include "engine/core/Log.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BossFight.h"
#include "gameplay/chain/RollixCurve.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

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
  if (!IsRushing()) AnnounceRush();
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

// ---- The acts of a fight

// The act that belongs to the hearts which the bosses have lost.
static int ActOfHearts(int actCount) {
  const int lostHearts = BossFight::TotalHearts() - BossFight::HeartsLeft();
  return lostHearts * actCount / BossFight::TotalHearts();
}

void PathController::FollowHearts() {
  if (!level || !level->actsFollowHearts || session->IsEnd() || BossFight::HeartsLeft() == 0) return;
  int next = ActOfHearts(feed.ActCount());
  if (level->bossInfos.size() > 1) {
    // With two bosses the acts from the third one on belong to the boss that is left alone, which also drives the chain
    // faster.
    const int firstActAlone = std::min(2, feed.ActCount() - 1);
    next = BossFight::LeftAlone() ? std::max(next, firstActAlone) : std::min(next, firstActAlone - 1);
    const bool isFirstTimeAlone = feed.Act() < firstActAlone && next >= firstActAlone;
    if (isFirstTimeAlone) crFury = StartRoutine(CRFury());
  }
  if (next <= feed.Act()) return;
  feed.GoToAct(next);
  DiscardWaitingBalls();
  SpawnBalls();
  if (!IsRushing()) AnnounceRush();
}

void PathController::DiscardWaitingBalls() {
  while (!ballList.empty()) {
    BallController* last = ballList.back();
    const bool isWaiting = last->distance <= 0 && last->targetDistance <= 0 && !last->isSnapping();
    if (!isWaiting) return;
    last->Clear();
    RemoveBall(last);
    last->DestroyHolder(false);
  }
}

Routine PathController::CRFury() {
  constexpr float SECONDS_OF_REST = 3;  // for a player who has just beaten one of the two bosses
  constexpr float FASTER = 2;
  co_await LevelSeconds(SECONDS_OF_REST);
  drive.pathSpeed *= FASTER;
  drive.pathNearSpeed *= FASTER;
}
