// ChainRush.cpp: when waiting balls rush in, how far they go, and what the player gets for it.
#include "level/chain/ChainRush.h"

#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

static constexpr int MOST_IN_SIGHT = 5;  // With more balls than these on the visible path, no others rush in.

// ---- The push at the level's start

void ChainRush::ForgetLevel() {
  push.End();
  countdown.Stop();
  isRevivedWithoutShot = false;
}

void ChainRush::BeginLevel(const PathInfo& record) {
  aceCount = record.aceCount;
  aceSpeed = record.aceSpeed;
  acePoint = record.acePoint;
  AimOpeningPush(record.startCount);
  if (!path.ballList.empty()) push.BeginOpening();
}

void ChainRush::AimOpeningPush(float startCount) {
  constexpr float USUAL_PART_OF_PATH = 0.3f;
  constexpr float MOST_SECONDS = 1;  // so that play begins soon
  const RollixController* session = Session();
  const float length = startCount > 0 ? startCount * session->ballSize : USUAL_PART_OF_PATH * path.totalLength;
  const float leastSpeed = length / MOST_SECONDS / std::max(path.moveSpeed * session->scaleSpeed, 0.1f);
  push.Aim(length, std::max(session->defaultPushSpeed, leastSpeed));
}

void ChainRush::EndPush() {
  // From now on the level's record may say how far and how fast a rush goes.
  const float length = aceCount > 0 ? aceCount * Session()->ballSize : push.Length();
  const float speed = aceSpeed > 0 ? aceSpeed : Session()->defaultPushSpeed;
  push.Aim(length, speed);
  push.End();
  Session()->CheckStartPushDone();
}

// ---- A rush is due

void ChainRush::CheckAceClear(bool isBot) {
  if (push.IsRunning() || IsDue() || Session()->IsEnd()) return;
  // The list begins with the head. So if the ball behind the first few still waits at the start, all others behind it do,
  // too.
  const BallController* behindFirstFew = path.BallAt(MOST_IN_SIGHT);
  const bool areOthersWaiting = behindFirstFew && behindFirstFew->distance <= 0;
  if (!areOthersWaiting) return;
  if (isRevivedWithoutShot) {
    RushIn();  // The revive has pulled the chain out of sight. The player has cleared nothing, so there is no reward.
    return;
  }
  Announce();
  RewardAceClear(isBot);
}

void ChainRush::RewardAceClear(bool isBot) {
  RollixController* session = Session();
  const Vec3 place = path.RearGroup().ballHolders.front()->object->Position();
  // "Ace!" appears only if the level's other chains are cleared, too. In a match it would come with nearly each burst.
  // Otherwise the player sees just the number of points.
  const auto isInSight = [](const BallController* ball) { return ball->distance > 0; };
  const bool isAce = !session->IsPvp() && std::ranges::count_if(session->GetAllBalls(), isInSight) <= MOST_IN_SIGHT;
  const ScoreTextType word = isAce ? ScoreTextType::aceClear : ScoreTextType::number;
  session->AddScoreWithText(path.isBotPath, ScoreEarnConfig::I->ShootOnBossScore(), place, word, ScoreTextType::number, 0);

  if (isBot) return;
  const float partOfBomb = acePoint > 0 ? acePoint : session->aceClearScoreFactor;
  LevelBoosters::I->bomb.AddBombActivationCounter(partOfBomb * float(RollixGlobalConfig::I->bombCounterTarget));
}

void ChainRush::Announce() {
  countdown.Start();
  PathController::OnRushDue(&path);
}

// ---- It begins

void ChainRush::Update() {
  countdown.Update();
  if (countdown.IsOver()) RushIn();
}

void ChainRush::RushIn() {
  constexpr float VOLUME_IN_MATCH = 0.63f;  // 4 dB softer, since balls rush in every few seconds there
  countdown.Stop();
  if (path.ballList.empty()) return;
  path.gaps.Interrupt();
  path.drive.speedMultiplier = 1;
  push.BeginRush();
  path.UpdateGroup();
  CoreGameSound::FromAfar(path.isBotPath)->PlaySound("Ball_out", Session()->IsPvp() ? VOLUME_IN_MATCH : 1);
  PathController::OnRushIn(&path);
}
