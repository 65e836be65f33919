// AutoPlayController.h: plays a gun by itself. In a match that is the computer's gun, and BotLevelConfigs says how well the
// computer plays. Testers can also let the player's own gun play.
//
//   AutoPlayController::I->gun = session->OpponentGun;
//   AutoPlayController::I->OpponentRunAutoPlay(3);
//
// Angles are whole degrees, clockwise from straight up.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/balls/BotLevelConfigs.h"
#include "gameplay/session/RollixController.h"

class AutoPlayController : public SingletonMono<AutoPlayController> {
  FIELDS(AutoPlayController)
  float startDelay = 1;  // seconds until its first shot
  Ref<Object> thinkingBar;  // the template of a bar that shows how long the computer will wait
  Ref<BaseGun> gun;  // the gun that it plays
  Vec3 direct;  // the direction of its last shot

  void OpponentRunAutoPlay(int botLevel);  // plays for the computer, at this one of its skill levels
  void RunAutoPlay();  // plays for the player
  void Stop();
  void CheatBotUseBomb() { botConfig.triggerBombAndHammer = botConfig.bombRate = 100; }

  void Update() override;
  void OnEnable() override;

 private:
  // Angles, each with the balls that a shot in that direction can hit.
  using BallsByAngle = ShotRays::BallsByAngle;
  // What the gun would shoot at now.
  struct Aim {
    BallsByAngle targets;    // Empty if there are none.
    bool needsSwap = false;  // They fit the gun's next ball, not the loaded one.
  };

  void OnReady() { isReady = true; }
  void OnLevelLoaded();
  void OnEndLevel();
  void OnTriggerDangerPoint(bool isBot) { isBotDanger |= isBot; }
  void OnTriggerNearHole(bool isBot) { isNearHole |= isBot; }

  // ---- Playing
  Routine OpponentCRAuto();
  Routine CRShootSomething();
  Routine CheckShootMiss();
  Routine CRAuto();
  Routine CRShootForPlayer();
  Routine WaitForLevel();
  static bool CheckPushBack();  // A gap of some chain is closing.
  void ShowThinking(float seconds);
  // ---- Shooting
  void Shoot(BallController* ball);
  void Shoot(float angle);
  Aim FindAim(size_t leastBalls) const;
  void ShootFirst(const BallsByAngle& found);
  void ShootIntoBlanks();
  bool ShootRandomCoin(const BallsByAngle& coins);  // false if there are none
  Routine CRSwapAndShoot(int angle);
  // ---- The computer's boosters
  void CheckUseClock();
  void CheckUseTnt();
  Routine CRUseBombHammer();
  void UseHammer();

  BotLevelConfig botConfig;
  Ref<Object> thinking;  // the bar that is shown now
  std::optional<Vec3> target;  // Update shoots there.
  bool isReady = false;  // Play has begun.
  bool isBotDanger = false, isNearHole = false;  // One of the computer's chains is in danger, or near its hole.
  int useClockCount = 0, useTntCount = 0;  // in this level
  int tryCount = 0;  // How many times in a row it has found nothing to shoot at.
  std::vector<int> emptyAngles, hitAngles;  // where a shot hits nothing, and where it hits a ball
};
