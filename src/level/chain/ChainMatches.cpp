// ChainMatches.cpp: how a run of one color bursts, and what is looked at when two groups have met.
#include "level/chain/ChainMatches.h"

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/effects/GameVibration.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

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

void ChainMatches::ForgetLevel() {
  gapShot.Forget();
  lateMatches = {};
}

bool ChainMatches::CheckMatch(BallController* ball, eCause cause, const BallController* spared) {
  const bool isPushBack = cause == eCause::Meeting;
  std::vector<BallController*> run = path.GetMatchList(ball);
  path.gaps.pushBack.End();
  const bool isAllowed = !isPushBack || path.CanMatchOnPushBack(ball);
  const bool isBot = ball->isDestroyByBot;
  if (run.size() < BallChain::MATCH || !isAllowed) {
    path.CloseUp(isBot);  // The gun asks for the verdict on the level, once it has looked for its next ball.
    return false;
  }

  std::ranges::sort(run, {}, &BallController::distance);
  const Match match = Look(run, ball);
  const CoreGameSound::FromAfar opponent(isBot);
  PlaySound(match);
  Burst(run, ball, spared);
  if (!path.isBotPath) CountCombo(match, isBot);
  path.Settle(isBot);
  if (!isBot) {
    const float points = Session()->GetBombActivationPointByCombo(match.length, match.chained);
    LevelBoosters::I->bomb.AddBombActivationCounter(points);
  }
  const bool bringsPower = isPushBack && Session()->IsEnabledPowerByCombo && !path.isBotPath;
  if (bringsPower) PathController::OnPathCombo(&path, match.middle);
  return true;
}

ChainMatches::Match ChainMatches::Look(const std::vector<BallController*>& run, const BallController* origin) {
  return {.length = int(run.size()),
          .chained = int(std::ranges::count_if(run, IsChained)),
          .hasFairy = std::ranges::any_of(run, IsFairy),
          .shotsInRow = origin->gun ? origin->gun->StrikeCount : 0,
          .middle = run[run.size() / 2]->object->Position()};
}

void ChainMatches::PlaySound(const Match& match) const {
  const int combo = path.isBotPath ? 0 : Session()->ComboCount;
  CoreGameSound::I->PlayMatch(combo, match.shotsInRow);
  GameVibration::I->MatchVibration();
}

void ChainMatches::CountCombo(const Match& match, bool isBot) {
  Session()->ComboCount++;
  const int score = ScoreEarnConfig::I->GetComboScore(Session()->ComboCount, match.hasFairy);
  Session()->AddScoreOnMatch(isBot, score, match.shotsInRow, match.middle);
}

// `run` begins with its rearmost ball.
void ChainMatches::Burst(const std::vector<BallController*>& run, BallController* origin, const BallController* spared) {
  for (BallController* ball : run) {
    if (!IsChained(ball)) ball->destroyBy = origin;
    if (gapShot.IsBeside(ball)) gapShot.Forget();
  }
  Session()->GetCoinFarthestCollectDistance(run);  // The session notes it, for the coins that fly to their counter.
  const bool isBot = origin->isDestroyByBot;
  const BallStyle color = origin->fixedBallInfo.clearStyle;
  for (BallController* ball : run) {
    ball->isDestroyByBot = isBot;
    CheckInteractNearBall(ball, color, spared);
    const float delay = CoreGameRandom::Range(Session()->matchDelayRange.x, Session()->matchDelayRange.y);
    ball->DestroyBall({.by = color, .origin = origin, .isBot = isBot, .isQuiet = true, .delay = delay});
  }
}

void ChainMatches::CheckInteractNearBall(BallController* ball, BallStyle color, const BallController* spared) {
  const int index = ball->IndexOnPath;
  if (index < 0) return;  // What another ball of the match has set off has taken this one along.
  BallController* behind = path.BallAt(index + 1);
  BallController* ahead = path.BallAt(index - 1);
  for (BallController* neighbor : {behind, ahead}) {
    // The first neighbor may have taken the second one with it.
    const bool isThere = neighbor && neighbor->IndexOnPath >= 0 && path.IsNear(ball, neighbor);
    const bool isStruck = isThere && neighbor != spared && neighbor->ball->isDestroyOnNearMatch;
    if (isStruck) neighbor->NearBallMatch(neighbor == behind, ball, color);
  }
}

// ---- A group that was pulled back has met the one behind it

// To be called in each frame for the last ball of the group.
void ChainMatches::CheckMatchOnPushBack(BallController* ball) {
  if (Session()->IsEnd() || !Session()->isMoving() || !ball->needCheckMatchWhenPushBack) return;
  constexpr float ARRIVED = 0.01f;
  if (std::abs(ball->targetDistance - ball->distance) >= ARRIVED) return;
  if (path.isPushingBack()) {
    CoreGameSound::FromAfar(path.isBotPath)->PlaySoundOne("hit1");
    PathController::OnMeet(ball);
  }
  path.gaps.pushBack.End();
  if (ball->TakeMatchWhenDue(CoreGameTime::deltaTime())) MatchAfterMeeting(ball);
}

void ChainMatches::MatchAfterMeeting(BallController* ball) {
  const BallController* behind = path.BallAt(ball->IndexOnPath + 1);
  if (!behind) return;
  const int group = ball->groupId;
  const bool canBounce = !ball->ball->ignoreSnapBackGroup;
  const bool haveSameColor = BallChain::HaveSameColor(ball, behind);
  const bool hasMatched = haveSameColor && CheckMatch(ball, eCause::Meeting);
  if (!canBounce) return;
  if (!hasMatched) return BounceAfterMeeting(ball);
  // The match has torn a gap again. If enough is left in front of it, what is left behind it bounces.
  const bool isLongGroupLeft = group < int(path.groups.size()) && path.groups[size_t(group)].ballHolders.size() >= BallChain::MATCH;
  if (isLongGroupLeft) path.gaps.SnapBackGroup(group - 1);
}

// The groups have met without a match. They bounce if at least two balls are in front of the one that has met the others.
void ChainMatches::BounceAfterMeeting(const BallController* ball) {
  if (ball->groupId >= int(path.groups.size())) return;
  const int ballsInFront = ball->IndexOnPath - path.groups[size_t(ball->groupId)].ballHolders.front()->IndexOnPath;
  if (ballsInFront >= 2) path.gaps.SnapBackGroup(ball->groupId);
}

// ---- Balls that have met without a shot

void ChainMatches::CheckLateMatches(const BallController* newest, int count) {
  const bool canMatch = !Session()->IsEnd() && Session()->isMoving() && !LevelStop::Any(eStop::Colours);
  if (!canMatch) return;
  if (BallController* ball = lateMatches.TakeMeeting(path)) CheckMatch(ball, eCause::Meeting);
  const bool isNewestThere = newest && newest->IndexOnPath >= 0;
  BallController* shot = isNewestThere ? lateMatches.TakeShotAtStart(path, newest, count) : nullptr;
  if (shot) CheckMatch(shot, eCause::Shot);
}

// ---- Coins

void ChainMatches::DestroyCoinsWith(BallController* coin, bool isBot) {
  std::vector<BallController*> coins = {coin};
  int front = coin->IndexOnPath;
  constexpr int TO_HEAD = -1, TO_REAR = 1;
  for (int direction : {TO_HEAD, TO_REAR}) {
    const BallController* last = coin;
    while (BallController* next = path.BallAt(last->IndexOnPath + direction)) {
      const bool isCoin = next->distance > 0 && next->fixedBallInfo.style == BallStyle::Coin;
      if (!isCoin || !path.IsNear(next, last)) break;
      coins.push_back(next);
      last = next;
    }
    if (direction == TO_HEAD) front = last->IndexOnPath;
  }
  for (BallController* each : coins) each->DestroyBall({.by = BallStyle::Coin, .origin = coin, .isBot = isBot});
  path.CloseUp(isBot, front);
}
