// LevelBooster.h: base of the boosters that a player uses in a level. Each class says when its booster is free to be used, and
// what it does then. LevelBoosters has one object of each, and does what is the same for all of them.
#pragma once
#include "engine/routines/Routine.h"

class LevelBoosters;

class LevelBooster {
 public:
  explicit LevelBooster(LevelBoosters& boosters) : boosters(boosters) {}
  LevelBooster(const LevelBooster&) = delete;  // Its routines need this very object.
  virtual ~LevelBooster() = default;

  virtual bool IsFree() const = 0;  // It isn't in use already.
  virtual void Begin() = 0;  // The player has chosen it.

 protected:
  LevelBoosters& boosters;  // runs the routines of all boosters
};
