// PathController.Matching.cpp: which balls burst, and what that does to the balls beside them.
//
// A match is looked for when a shot is in its place, and when a gap has closed. LateMatches finds the others.
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/GameVibration.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"

namespace {
// A chained ball only loses a link of its chain in a match.
bool IsChained(const BallController* ball) {
  const ExtraObstacleType type = ball->fixedBallInfo.obstacle;
  return ball->obstacle && (type == ExtraObstacleType::ChainOneLayer || type == ExtraObstacleType::ChainTowLayer);
}

bool IsFairy(const BallController* ball) {
  const BallStyle style = ball->fixedBallInfo.style;
  return !ball->obstacle && (style == BallStyle::Sprite || style == BallStyle::FairyRandom);
}
}  // namespace

// ---- A match

bool PathController::CheckMatch(BallController* ball, bool isPushBack, const BallController* spared) {
  std::vector<BallController*> run = GetMatchList(ball);
  gaps.pushBack.End();
  const bool isAllowed = !isPushBack || CanMatchOnPushBack(ball);
  const bool isBot = ball->isDestroyByBot;
  if (run.size() < MATCH || !isAllowed) {
    CloseUp(isBot);  // The gun asks for the verdict on the level, once it has looked for its next ball.
    return false;
  }

  const int shotsInRow = ball->gun ? ball->gun->StrikeCount : 0;
  const int length = int(run.size());
  const int chained = int(std::ranges::count_if(run, IsChained));
  const bool hasFairy = std::ranges::any_of(run, IsFairy);
  std::ranges::sort(run, {}, &BallController::distance);
  const Vec3 middle = run[run.size() / 2]->object->Position();

  const CoreGameSound::FromAfar opponent(isBot);
  CoreGameSound::I->PlayMatch(isBotPath ? 0 : session->ComboCount, shotsInRow);
  GameVibration::I->MatchVibration();
  Burst(run, ball, spared);
  if (!isBotPath) {
    session->ComboCount++;
    const int score = ScoreEarnConfig::I->GetComboScore(session->ComboCount, hasFairy);
    session->AddScoreOnMatch(isBot, score, shotsInRow, middle);
  }
  Settle(isBot);
  if (!isBot) LevelBoosters::I->bomb.AddBombActivationCounter(session->GetBombActivationPointByCombo(length, chained));
  if (isPushBack && session->IsEnabledPowerByCombo && !isBotPath) OnPathCombo(this, middle);
  return true;
}

// `run` begins with its rearmost ball.
void PathController::Burst(std::vector<BallController*>& run, BallController* origin, const BallController* spared) {
  for (BallController* ball : run) {
    if (!IsChained(ball)) ball->destroyBy = origin;
    if (gapShot.IsBeside(ball)) gapShot.Forget();
  }
  session->GetCoinFarthestCollectDistance(run);
  const bool isBot = origin->isDestroyByBot;
  const BallStyle color = origin->fixedBallInfo.clearStyle;
  for (BallController* ball : run) {
    ball->isDestroyByBot = isBot;
    CheckInteractNearBall(ball, color, spared);
    const float delay = CoreGameRandom::Range(session->matchDelayRange.x, session->matchDelayRange.y);
    ball->DestroyBall({.by = color, .origin = origin, .isBot = isBot, .isQuiet = true, .delay = delay});
  }
}

void PathController::CheckInteractNearBall(BallController* ball, BallStyle color, const BallController* spared) {
  const int index = ball->IndexOnPath;
  if (index < 0) return;  // What another ball of the match has set off has taken this one along.
  BallController* behind = BallAt(index + 1);
  BallController* ahead = BallAt(index - 1);
  for (BallController* neighbor : {behind, ahead}) {
    // The first neighbor may have taken the second one with it.
    const bool isThere = neighbor && neighbor->IndexOnPath >= 0 && IsNear(ball, neighbor);
    const bool isStruck = isThere && neighbor != spared && neighbor->ball->isDestroyOnNearMatch;
    if (isStruck) neighbor->NearBallMatch(neighbor == behind, ball, color);
  }
}

// ---- Coins

void PathController::DestroyCoinsWith(BallController* coin, bool isBot) {
  std::vector<BallController*> coins = {coin};
  int front = coin->IndexOnPath;
  constexpr int TO_HEAD = -1, TO_REAR = 1;
  for (int direction : {TO_HEAD, TO_REAR}) {
    const BallController* last = coin;
    while (BallController* next = BallAt(last->IndexOnPath + direction)) {
      const bool isCoin = next->distance > 0 && next->fixedBallInfo.style == BallStyle::Coin;
      if (!isCoin || !IsNear(next, last)) break;
      coins.push_back(next);
      last = next;
    }
    if (direction == TO_HEAD) front = last->IndexOnPath;
  }
  for (BallController* each : coins) each->DestroyBall({.by = BallStyle::Coin, .origin = coin, .isBot = isBot});
  CloseUp(isBot, front);
}
