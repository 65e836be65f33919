// ReplayedStart.h: lets a level begin with the difficulty, the gun and the powers of a recorded game, in place of the player's
// own. The player gets these back with GiveBack.
#pragma once
#include "player/times/GunTrial.h"
#include "tools/testing/RecordedGame.h"

class ReplayedStart {
 public:
  explicit ReplayedStart(RecordedStart recorded);

  // ---- While the level is loaded, in this order. Each is called right after the game has decided the same for the player.
  void SetRules() const;
  void SetPowers() const;

  void GiveBack() const;  // Call this when the level is cleared.

 private:
  RecordedStart recorded;
  DifficultySaveData playersDifficulty;
  GunTrial::SaveData playersTrial;
  float playersStoneSpeed = 1;
};
