// ComputerPlayer.h: the computer as the player's opponent in a match. It plays as well as its level of skill allows:
// BotLevelConfigs.h has the numbers, and BotBoosters.h decides about boosters.
#pragma once
#include "levelscreens/duel/BotBoosters.h"
#include "levelscreens/duel/GunPlayer.h"

class ComputerPlayer {
 public:
  explicit ComputerPlayer(GunPlayer& player) : player(player) {}
  ComputerPlayer(const ComputerPlayer&) = delete;  // Its routines need this very object.

  BotBoosters boosters;  // with the computer's skill

  // Thinks for a while, and then perhaps uses a booster, and shoots. `thinkingBar` is the template of a bar that shows how long
  // the computer thinks.
  Routine CRTakeTurn(Ref<Object> thinkingBar);
  void End();  // The match is over.

 private:
  // Where a shot would hit a ball, and where it would hit nothing.
  struct Angles {
    std::vector<int> hitAngles, emptyAngles;
  };
  void ShowThinking(const Object* thinkingBar, float seconds);
  Routine CRShoot();
  Angles LookAround() const;
  Routine CheckShootMiss();
  Routine CRUseBombHammer(Angles angles);
  void ShootIntoBlanks(const Angles& angles);

  GunPlayer& player;      // Both belong to AutoPlayController.
  Ref<Object> thinking;  // the bar that is shown now
};
