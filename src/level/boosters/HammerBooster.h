// HammerBooster.h: the player's hammer. After its choice the level is dark, and waits for a touch. The hammer strikes there,
// and only then the player pays for it. If it strikes nothing, it comes back.
#pragma once
#include "level/boosters/LevelBooster.h"

class HammerBooster : public LevelBooster {
 public:
  using LevelBooster::LevelBooster;
  bool IsFree() const override;
  void Begin() override;
  void PutAway();  // ends the wait for a touch

 private:
  Routine ActiveHammerBooster();
  RoutineHandle waiting;  // for the touch
};
