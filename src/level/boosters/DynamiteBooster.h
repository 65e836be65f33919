// DynamiteBooster.h: dynamite (BoosterType::TNT). After its choice a fuse lies on each path, and waits until the player lights
// it. Only then the player pays. The fuses burn, and destroy the balls on the last half of each path. If there are none, the
// dynamite comes back.
#pragma once
#include "level/boosters/BoosterAtWork.h"
#include "level/boosters/LevelBooster.h"

class DynamiteBooster : public LevelBooster {
 public:
  using LevelBooster::LevelBooster;
  bool IsFree() const override;
  void Begin() override;  // lays the fuses
  bool IsLaid() const { return bool(unlit.aimed); }  // It waits for its light.
  // It lies there, and the chains stand until the player has decided. In a match they roll on.
  bool IsHoldingLevel() const { return bool(unlit.boosters); }
  void Light();
  void PutAway() { unlit = {}; }  // Dynamite that burns already isn't held up.
  void Burn(bool isBot);  // `isBot`: the computer's dynamite burns at once, and costs nothing

 private:
  Routine CRProcessDrillBooster(bool isBot);

  // The player's dynamite, from its choice until it is lit. The two stops are empty in a match.
  struct {
    BoosterAtWork aimed;
    LevelStop boosters, shots;
  } unlit;
};
