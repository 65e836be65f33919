// PathController.Matching.cpp: which balls burst, and what that does to the balls beside them.
//
// A match is looked for in three cases: a shot is in its place, a gap has closed, or balls have come out of the start beside a
// shot that waits there.
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"

namespace {
BallStyle ColorOf(const BallController* ball) { return ball->fixedBallInfo.clearStyle; }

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

bool PathController::CheckMatch(BallController* ball, bool isPushBack) {
  std::vector<BallController*> run = GetMatchList(ball);
  pushBack.End();
  const bool isAllowed = !isPushBack || CanMatchOnPushBack(ball);
  if (run.size() < MATCH || !isAllowed) {
    CloseUp(ball->isDestroyByBot);  // The gun asks for the verdict on the level, once it has looked for its next ball.
    return false;
  }
  Burst(run, ball, isPushBack);
  return true;
}

void PathController::Burst(std::vector<BallController*>& run, BallController* origin, bool isPushBack) {
  const bool isBot = origin->isDestroyByBot;
  const int shotsInRow = origin->gun ? origin->gun->StrikeCount : 0;
  const CoreGameSound::FromAfar opponent(isBot);
  CoreGameSound::I->PlayMatch(isBotPath ? 0 : session->ComboCount, shotsInRow);

  const int chained = int(std::ranges::count_if(run, IsChained));
  const bool hasFairy = std::ranges::any_of(run, IsFairy);
  for (BallController* ball : run) {
    if (!IsChained(ball)) ball->destroyBy = origin;
    if (gapShot.IsBeside(ball)) gapShot.Forget();
  }
  session->GetCoinFarthestCollectDistance(run);
  std::ranges::sort(run, {}, &BallController::distance);
  const Vec3 middle = run[run.size() / 2]->object->Position();
  GameVibration::I->MatchVibration();

  const BallStyle color = ColorOf(origin);
  for (BallController* ball : run) {
    ball->isDestroyByBot = isBot;
    CheckInteractNearBall(color, ball);
    const float delay = CoreGameRandom::Range(session->matchDelayRange.x, session->matchDelayRange.y);
    ball->DestroyBall({.by = color, .origin = origin, .isBot = isBot, .isQuiet = true, .delay = delay});
  }
  if (!isBotPath) {
    session->ComboCount++;
    const int score = ScoreEarnConfig::I->GetComboScore(session->ComboCount, hasFairy);
    session->AddScoreOnMatch(isBot, score, origin->gun ? origin->gun->StrikeCount : 0, middle);
  }
  Settle(isBot);
  if (!isBot) LevelBoosters::I->AddBombActivationCounter(session->GetBombActivationPointByCombo(int(run.size()), chained));
  if (isPushBack && session->IsEnabledPowerByCombo && !isBotPath) OnPathCombo(this, middle);
}

void PathController::CheckInteractNearBall(BallStyle shootBallType, BallController* ball) {
  const int index = ball->IndexOnPath;
  if (index < 0) return;  // What another ball of the match has set off has taken this one along.
  BallController* behind = BallAt(index + 1);
  BallController* ahead = BallAt(index - 1);
  for (BallController* neighbor : {behind, ahead}) {
    // The first neighbor may have taken the second one with it.
    const bool isThere = neighbor && neighbor->IndexOnPath >= 0 && IsNear(ball, neighbor);
    if (!isThere || neighbor == touched.Get() || !neighbor->ball->isDestroyOnNearMatch) continue;
    UpdateGroup();
    neighbor->NearBallMatch(neighbor == behind, ball, shootBallType);
  }
}

// ---- A gap has closed

// To be called in each frame for the last ball of a group that is pulled back.
void PathController::CheckMatchOnPushBack(BallController* ball) {
  if (session->IsEnd() || !session->isMoving() || !ball->needCheckMatchWhenPushBack) return;
  constexpr float ARRIVED = 0.01f;
  if (std::abs(ball->targetDistance - ball->distance) >= ARRIVED) return;
  if (isPushingBack()) {
    CoreGameSound::FromAfar(isBotPath)->PlaySoundOne("hit1");
    OnMeet(ball);
  }
  pushBack.End();
  if (ball->delayCheck > 0) {
    ball->delayCheck -= CoreGameTime::deltaTime();
    return;
  }
  ball->delayCheck = 0;
  ball->needCheckMatchWhenPushBack = false;

  const BallController* behind = BallAt(ball->IndexOnPath + 1);
  if (!behind) return;
  const int group = ball->groupId;
  const bool canBounce = !ball->ball->ignoreSnapBackGroup;
  const bool hasMatched = ColorOf(ball) == ColorOf(behind) && CheckMatch(ball, true);
  if (!hasMatched) {
    if (canBounce) BounceAfterMeeting(ball);
    return;
  }
  const bool isLongGroupLeft = group < int(groups.size()) && groups[size_t(group)].ballHolders.size() >= MATCH;
  if (isLongGroupLeft && canBounce) SnapBackGroup(group - 1);
}

// The groups have met without a match. They bounce if at least two balls are in front of the one that has met the others.
void PathController::BounceAfterMeeting(const BallController* ball) {
  if (ball->groupId >= int(groups.size())) return;
  const int ballsInFront = ball->IndexOnPath - groups[size_t(ball->groupId)].ballHolders.front()->IndexOnPath;
  if (ballsInFront >= 2) SnapBackGroup(ball->groupId);
}

// Only one gap closes at a time, and the chain may be faster than the group that is pulled back. Then groups meet without a pull,
// and their match is looked for here.
void PathController::CheckMeetings() {
  if (!CanMatchLate()) return;
  for (size_t i = 0; i + 1 < ballList.size(); i++) {
    BallController* ball = ballList[i];
    const BallController* behind = ballList[i + 1];
    if (!ball->isApart || !IsNear(ball, behind)) continue;
    const bool isLookedAtElsewhere = ball->isSnapping || behind->isSnapping || ball->needCheckMatchWhenPushBack;
    if (isLookedAtElsewhere) continue;
    ball->isApart = false;
    const bool isMatch = ColorOf(ball) == ColorOf(behind) && GetMatchList(ball).size() >= MATCH && CanMatchOnPushBack(ball);
    if (isMatch && CheckMatch(ball, true)) return;
  }
}

// ---- Balls have come out of the start

// `count` balls have come out, `newest` as the last one. Each may be the third one for a shot that waits there.
void PathController::CheckMatchAtGate(const BallController* newest, int count) {
  if (newest == lastOut.Get() || !CanMatchLate()) return;
  lastOut = newest;
  const int last = newest->IndexOnPath;
  const int first = std::max(0, last - std::max(count, 1) + 1);
  for (int i = last; i >= first; i--) {
    const std::vector<BallController*> run = GetMatchList(BallAt(i));
    const auto shot = std::ranges::find_if(run, [](const BallController* ball) { return ball->gun && !ball->isSnapping; });
    const bool isMatch = run.size() >= MATCH && shot != run.end();
    if (!isMatch) continue;
    CheckMatch(*shot, false);
    return;
  }
}

bool PathController::CanMatchLate() const { return !session->IsEnd() && session->isMoving() && !LevelStop::Any(eStop::Colours); }

// ---- Balls that others destroy

void PathController::DestroyCoinsWith(BallController* coin) {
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
  const bool isBot = coin->isDestroyByBot;
  for (BallController* each : coins) each->DestroyBall({.by = BallStyle::Coin, .origin = coin, .isBot = isBot});
  CloseUp(isBot, front);
}

void PathController::DestroyBall(BallStyle shootBallType, BallController* ball, BallController* agent) {
  ball->DestroyBall({.by = shootBallType, .origin = agent, .isBot = agent->isDestroyByBot});
  UpdateGroup();
}
