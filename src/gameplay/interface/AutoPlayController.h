// AutoPlayController.h: plays a gun by itself. In a match that is the computer's gun. Testers can also let the player's own
// gun play.
//
//   AutoPlayController::I->OpponentRunAutoPlay(3);  // The computer plays, at its third level of skill.
//
// Angles are whole degrees, clockwise from straight up.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/interface/BotBoosters.h"
#include "gameplay/session/ShotRays.h"

class AutoPlayController : public SingletonMono<AutoPlayController> {
  FIELDS(AutoPlayController)
  float startDelay = 1;  // seconds until its first shot
  Ref<Object> thinkingBar;  // the template of a bar that shows how long the computer will wait
  Ref<BaseGun> gun;  // the gun that it plays
  Vec3 direct;  // the direction of its last shot

  void OpponentRunAutoPlay(int botLevel);  // plays for the computer
  void RunAutoPlay();  // plays for the player
  void Stop();
  void CheatBotUseBomb() { boosters.skill.triggerBombAndHammer = boosters.skill.bombRate = 100; }

  void Update() override;
  void OnEnable() override;

 private:
  using BallsByAngle = ShotRays::BallsByAngle;
  // What the gun would shoot at now.
  struct Aim {
    BallsByAngle targets;    // Empty if there are none.
    bool needsSwap = false;  // They fit the gun's next ball, not the loaded one.
  };
  // Where a shot would hit a ball, and where it would hit nothing.
  struct Angles {
    std::vector<int> hits, blanks;
  };

  void OnReady() { isReady = true; }
  void OnLevelLoaded();
  void OnEndLevel();
  void OnTriggerDangerPoint(bool isBot) { boosters.OnDanger(isBot); }
  void OnTriggerNearHole(bool isBot) { boosters.OnNearHole(isBot); }

  // ---- For the computer
  Routine OpponentCRAuto();
  Routine CRShootForComputer();
  Routine CheckShootMiss();
  Routine CRUseBombHammer(Angles angles);
  void ShowThinking(float seconds);
  // ---- For the player
  Routine CRAuto();
  Routine CRShootForPlayer();
  // ---- For both
  static Routine CRWaitForLevel();
  Aim FindAim(size_t leastBalls) const;
  Routine CRShootAt(Aim aim);
  bool HasFailedTwice();  // Counts a look that has found no target. The first one in a row is no reason to shoot anywhere.
  void Shoot(BallController* ball);
  void Shoot(float angle);
  void ShootIntoBlanks(const Angles& angles);
  bool ShootRandomCoin(const BallsByAngle& coins);  // false if there are none

  BotBoosters boosters;
  Ref<Object> thinking;  // the bar that is shown now
  std::optional<Vec3> target;  // Update shoots there.
  bool isReady = false;  // Play has begun.
  int tryCount = 0;  // how many looks in a row have found nothing to shoot at
};
