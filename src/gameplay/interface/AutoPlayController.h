// AutoPlayController.h: plays a gun by itself: the computer's one in a match, as well as its level says, or the player's own one
// when a tester asks for it.
//
//   AutoPlayController::I->gun = session->OpponentGun;
//   AutoPlayController::I->OpponentRunAutoPlay(3);
//
// Angles are whole degrees from straight up, with the clock, as the session's scans have them.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/balls/BotLevelConfigs.h"
#include "gameplay/session/RollixController.h"

class AutoPlayController : public SingletonMono<AutoPlayController> {
  FIELDS(AutoPlayController)
  float startDelay = 1;
  Ref<Object> thinkingBar;  // a template
  Ref<BaseGun> gun;  // the one that it plays
  Vec3 direct;       // where it has aimed last

  void OpponentRunAutoPlay(int botLevel);
  void RunAutoPlay();
  void Stop();
  void CheatBotUseBomb() { botConfig.triggerBombAndHammer = botConfig.bombRate = 100; }

  void Update() override;
  void OnEnable() override;

 private:
  void OnReady() { isReady = true; }
  void OnLevelLoaded();
  void OnEndLevel();
  void OnTriggerDangerPoint(bool isBot) { isBotDanger |= isBot; }
  void OnTriggerNearHole(bool isBot) { isNearHole |= isBot; }

  Routine OpponentCRAuto();
  void ShowThinking(float seconds);
  Routine CRAuto();
  Routine WaitForLevel();
  Routine CRShootSomething();  // the computer's look for a target
  Routine CRSwapAndShoot(int angle);
  Routine CheckShootMiss();    // nothing to match, twice in a row
  Routine CRUseBombHammer();
  void CheckUseClock();
  void CheckUseTnt();
  void UseHammer();
  static bool CheckPushBack();  // is a chain being pulled back?

  void Shoot(BallController* ball);
  void Shoot(float angle);
  void ShootIntoBlanks();
  bool ShootRandomCoin(const RollixController::BallsByAngle& coins);

  BotLevelConfig botConfig;
  Ref<Object> thinking;                         // the bar that shows how long
  std::optional<Vec3> target;                   // of the shot that leaves next
  bool isReady = false;                         // the level's opening is over
  bool isBotDanger = false, isNearHole = false;  // of its own chain
  int useClockCount = 0, useTntCount = 0;       // in this level
  int tryCount = 0;                             // looks without a target
  std::vector<int> emptyAngles, hitAngles;      // where none are, and where balls are
};
