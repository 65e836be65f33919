// PathController.Rush.cpp: the balls that still wait at a path's start rush in as soon as only a few others are in sight.
//
//   1. CheckAceClear     notices that, rewards the player, and announces the rush
//   2. StartRushWhenDue  lets the player look for a moment, and lets the shots land that are in flight
//   3. RushIn            starts the rush. PathController.Motion.cpp then drives the chain at `pushSpeed` up to `startLength`, and
//                        `isAcePush` is true until it is there
#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

static constexpr int MOST_IN_SIGHT = 5;  // With more balls than these on the visible path, no others rush in.

// ---- 1. Only a few balls are in sight

void PathController::CheckAceClear(bool isBot) {
  if (IsPushing() || IsRushDue() || session->IsEnd()) return;
  // The list begins with the head. So if the ball behind the first few still waits at the start, all others behind it do, too.
  bool areOthersWaiting = int(ballList.size()) > MOST_IN_SIGHT && ballList[MOST_IN_SIGHT]->distance <= 0;
  if (!areOthersWaiting) return;
  if (isRevivedWithoutShot) {
    RushIn();  // The revive has pulled the chain out of sight. The player has cleared nothing, so there is no reward.
    return;
  }
  AnnounceRush();
  RewardAceClear(isBot);
}

void PathController::RewardAceClear(bool isBot) {
  Vec3 place = groups.front().ballHolders.front()->object->Position();
  // "Ace!" appears only if the level's other chains are cleared, too. In a match it would come with nearly each burst.
  // Otherwise the player sees just the number of points.
  auto isInSight = [](const BallController* ball) { return ball->distance > 0; };
  bool isAce = !session->IsPvp() && std::ranges::count_if(session->GetAllBalls(), isInSight) <= MOST_IN_SIGHT;
  ScoreTextType word = isAce ? ScoreTextType::aceClear : ScoreTextType::number;
  session->AddScoreWithText(isBotPath, ScoreEarnConfig::I->ShootOnBossScore(), place, word, ScoreTextType::number, 0);

  if (isBot) return;
  float partOfBomb = PathConfig.acePoint > 0 ? PathConfig.acePoint : session->aceClearScoreFactor;
  LevelBoosters::I->AddBombActivationCounter(partOfBomb * float(RollixGlobalConfig::I->bombCounterTarget));
}

// ---- 2. The rush is due

void PathController::AnnounceRush() {
  constexpr float SECONDS_TO_LOOK = 0.3f;
  secondsUntilRush = SECONDS_TO_LOOK;
  shotsBeforeRush = BallController::InFlight();
  OnRushDue(this);
}

void PathController::StartRushWhenDue() {
  if (!IsRushDue()) return;
  std::erase_if(shotsBeforeRush, [](const Ref<BallController>& shot) { return !shot || !shot->isShootMoving; });
  if (!shotsBeforeRush.empty() || session->IsEnd()) return;
  float time = CoreGameTime::deltaTime();
  if (secondsUntilRush > time) {
    secondsUntilRush -= time;
    return;
  }
  bool isHookOut = session->CurrentGun()->isShooting;  // only a miner's gun says so: its hook is still on its way
  if (isHookOut) return;
  if (!isLastWaitForRush) {
    // The player may have shot again meanwhile. What flies now may land, too, but no later shot delays the rush.
    isLastWaitForRush = true;
    shotsBeforeRush = BallController::InFlight();
  }
  if (shotsBeforeRush.empty()) RushIn();
}

// ---- 3. The balls rush in

void PathController::RushIn() {
  constexpr float MOST_SLOW_SECONDS = 1;
  constexpr float VOLUME_IN_MATCH = 0.63f;  // 4 dB softer, since balls rush in every few seconds there
  secondsUntilRush = 0;
  slowSecondsLeft = MOST_SLOW_SECONDS;
  isLastWaitForRush = false;
  if (ballList.empty()) return;
  if (isPushingBack()) isGapCheckDue = true;  // the gap that was closing goes on after the rush
  snapBack.End();
  pushBack.End();
  speedMultiplier = 1;
  isAcePush = true;
  UpdateGroup();
  CoreGameSound::FromAfar(isBotPath)->PlaySound("Ball_out", session->IsPvp() ? VOLUME_IN_MATCH : 1);
  OnRushIn(this);
}

bool PathController::IsRushSlowedByShots() const { return isAcePush && slowSecondsLeft > 0 && !BallController::InFlight().empty(); }

// The level's record may say how far and how fast a rush goes.
void PathController::SwitchStartLengthToAceClearLength() {
  if (PathConfig.aceCount > 0) SetStartLength(PathConfig.aceCount * session->ballSize);
  pushSpeed = PathConfig.aceSpeed > 0 ? PathConfig.aceSpeed : session->defaultPushSpeed;
}
