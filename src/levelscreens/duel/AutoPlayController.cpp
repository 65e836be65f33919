// AutoPlayController.cpp: when a gun plays by itself, and how a tester's gun does.
#include "levelscreens/duel/AutoPlayController.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

FIELDS_OF(AutoPlayController, startDelay, thinkingBar)

void AutoPlayController::OnEnable() {
  Listen(LevelEvents::OnReady, &AutoPlayController::OnReady);
  Listen(LevelEvents::OnLevelLoaded, &AutoPlayController::OnLevelLoaded);
  Listen(LevelEvents::OnEndLevel, &AutoPlayController::OnEndLevel);
  Listen(LevelEvents::OnClearLevel, &AutoPlayController::OnEndLevel);  // A level that the player quits raises no OnEndLevel.
  Listen(LevelEvents::OnTriggerDangerPoint, &AutoPlayController::OnTriggerDangerPoint);
  Listen(LevelEvents::OnTriggerNearHole, &AutoPlayController::OnTriggerNearHole);
}

// ---- Levels come and go

void AutoPlayController::OnLevelLoaded() {
  isReady = false;
  player.ForgetShot();
  computer.boosters.BeginLevel();
  StopAllRoutines();
}

void AutoPlayController::OnEndLevel() {
  isReady = false;
  StopAllRoutines();
  computer.End();
}

Routine AutoPlayController::CRWaitForStart() {
  co_await Until([this] { return isReady; });
  co_await LevelSeconds(startDelay);
  player.ForgetFailures();
}

void AutoPlayController::Stop() {
  StopAllRoutines();
  Session()->isAutoPlay = false;
}

// ---- The computer plays

void AutoPlayController::OpponentRunAutoPlay(int botLevel) {
  const std::vector<BotLevelConfig>& levels = BotLevelConfigs::I->levels;
  if (levels.empty()) return Log::Warning("The computer's player has no levels");
  computer.boosters.botConfig = levels[size_t(std::clamp(botLevel, 1, int(levels.size())) - 1)];
  player.gun = Session()->OpponentGun;
  Log::Info("Opponent Run auto play");
  StopAllRoutines();
  StartRoutine(OpponentCRAuto());
}

Routine AutoPlayController::OpponentCRAuto() {
  co_await NextFrame();
  co_await CRWaitForStart();
  while (true) co_await computer.CRTakeTurn(thinkingBar);
}

void AutoPlayController::CheatBotUseBomb() {
  BotLevelConfig& skill = computer.boosters.botConfig;
  skill.triggerBombAndHammer = skill.bombRate = 100;
}

// ---- A tester's gun plays

void AutoPlayController::RunAutoPlay() {
  Log::Info("Run auto play");
  Session()->isAutoPlay = true;
  StopAllRoutines();
  StartRoutine(CRAuto());
}

Routine AutoPlayController::CRAuto() {
  co_await NextFrame();
  player.gun = Session()->BaseGun;
  co_await CRWaitForStart();
  Session()->isAutoPlay = true;
  while (true) {
    co_await Seconds(1);
    co_await GunPlayer::CRWaitForLevel();
    co_await CRShootForPlayer();
  }
}

// These choices don't belong to the course of the level: its record may be repeated without this class, and the level must
// then draw the same numbers. So they come from Random::Game.
Routine AutoPlayController::CRShootForPlayer() {
  constexpr int PERCENT_FOR_COINS = 50;  // Otherwise this turn passes without a shot.
  Random& chance = Random::Game();
  const bool isCoinLevel = Session()->IsLevelBonus;
  const GunPlayer::BallsByAngle coins = player.FindCoins();
  if (isCoinLevel || !coins.empty()) {
    const bool isTurnUsed = isCoinLevel || chance.Range(0, 100) < PERCENT_FOR_COINS;
    if (isTurnUsed) player.ShootRandomCoin(coins, chance);
    co_return;
  }
  const GunPlayer::Aim aim = player.FindAim(1);
  if (!aim.targets.empty()) {
    co_await player.CRShootAt(aim);
    co_return;
  }
  player.CountFailure();
  if (player.HasFailedTwice()) player.Shoot(chance.Range(0, 360));
}
