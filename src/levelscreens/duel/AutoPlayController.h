// AutoPlayController.h: lets a gun play by itself. In a match that is the gun of the computer (ComputerPlayer.h). Testers can
// also let the player's own gun play. Only one of them plays at a time.
//
//   AutoPlayController::I->OpponentRunAutoPlay(3);  // The computer plays, at its third level of skill.
#pragma once
#include "framework/core/Singleton.h"
#include "levelscreens/duel/ComputerPlayer.h"

class AutoPlayController : public SingletonMono<AutoPlayController> {
  FIELDS(AutoPlayController)
  float startDelay = 1;  // seconds until the first shot
  Ref<Object> thinkingBar;  // the template of a bar that shows how long the computer will wait

  void OpponentRunAutoPlay(int botLevel);  // plays for the computer
  void RunAutoPlay();  // plays for the player
  void Stop();
  void CheatBotUseBomb();  // From now on the computer uses a bomb whenever it has nothing to shoot at.

  void Update() override { player.Update(); }
  void OnEnable() override;

 private:
  void OnReady() { isReady = true; }
  void OnLevelLoaded();
  void OnEndLevel();
  void OnTriggerDangerPoint(bool isBot) { computer.boosters.OnDanger(isBot); }
  void OnTriggerNearHole(bool isBot) { computer.boosters.OnNearHole(isBot); }

  Routine OpponentCRAuto();
  Routine CRAuto();
  Routine CRWaitForStart();
  Routine CRShootForPlayer();

  GunPlayer player;
  ComputerPlayer computer{player};
  bool isReady = false;  // Play has begun.
};
