// PathController.Rush.cpp: the balls that still wait at a path's start rush in as soon as only a few others are in sight.
//
//   1. CheckAceClear   notices that, rewards the player, and announces the rush
//   2. RushCountdown   lets the player look for a moment, and lets the shots land that are in flight
//   3. RushIn          starts the rush. Then `push` drives the chain
//   4. EndPush         the chain is where the push should bring it
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

static constexpr int MOST_IN_SIGHT = 5;  // With more balls than these on the visible path, no others rush in.

void PathController::CheckAceClear(bool isBot) {
  if (IsPushing() || IsRushDue() || session->IsEnd()) return;
  // The list begins with the head. So if the ball behind the first few still waits at the start, all others behind it do,
  // too.
  const bool areOthersWaiting = int(ballList.size()) > MOST_IN_SIGHT && ballList[MOST_IN_SIGHT]->distance <= 0;
  if (!areOthersWaiting) return;
  if (isRevivedWithoutShot) {
    RushIn();  // The revive has pulled the chain out of sight. The player has cleared nothing, so there is no reward.
    return;
  }
  AnnounceRush();
  RewardAceClear(isBot);
}

void PathController::RewardAceClear(bool isBot) {
  const Vec3 place = RearGroup().ballHolders.front()->object->Position();
  // "Ace!" appears only if the level's other chains are cleared, too. In a match it would come with nearly each burst.
  // Otherwise the player sees just the number of points.
  const auto isInSight = [](const BallController* ball) { return ball->distance > 0; };
  const bool isAce = !session->IsPvp() && std::ranges::count_if(session->GetAllBalls(), isInSight) <= MOST_IN_SIGHT;
  const ScoreTextType word = isAce ? ScoreTextType::aceClear : ScoreTextType::number;
  session->AddScoreWithText(isBotPath, ScoreEarnConfig::I->ShootOnBossScore(), place, word, ScoreTextType::number, 0);

  if (isBot) return;
  const float partOfBomb = PathConfig.acePoint > 0 ? PathConfig.acePoint : session->aceClearScoreFactor;
  LevelBoosters::I->bomb.AddBombActivationCounter(partOfBomb * float(RollixGlobalConfig::I->bombCounterTarget));
}

void PathController::AnnounceRush() {
  rushCountdown.Start();
  OnRushDue(this);
}

void PathController::RushIn() {
  constexpr float VOLUME_IN_MATCH = 0.63f;  // 4 dB softer, since balls rush in every few seconds there
  rushCountdown.Stop();
  if (ballList.empty()) return;
  gaps.Interrupt();
  drive.speedMultiplier = 1;
  push.BeginRush();
  UpdateGroup();
  CoreGameSound::FromAfar(isBotPath)->PlaySound("Ball_out", session->IsPvp() ? VOLUME_IN_MATCH : 1);
  OnRushIn(this);
}

void PathController::StopIsPush() { push.EndRush(); }

void PathController::EndPush() {
  // From now on the level's record may say how far and how fast a rush goes.
  const float length = PathConfig.aceCount > 0 ? PathConfig.aceCount * session->ballSize : push.Length();
  const float speed = PathConfig.aceSpeed > 0 ? PathConfig.aceSpeed : session->defaultPushSpeed;
  push.Aim(length, speed);
  push.End();
  session->CheckStartPushDone();
}
