// BoosterAtWork.h: which booster is at work, and how far it is, for each side of a match. Whoever moves one on keeps this for as long
// as its step lasts, as with a LevelStop; so none is left behind when a routine is stopped or a hammer put away.
//
//   BoosterAtWork aim(BoosterType::Hammer, eBoosterStep::Aimed);
//   if (BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Working)) …
//
// A bomb lies in its gun: see BaseGun::HasBooster.
#pragma once
#include "config/BoosterType.h"
#include "gameplay/session/LevelStop.h"

enum class eBoosterStep : int {
  Due,  // its turn comes when another one has done its work
  Aimed,  // the hammer waits for a place, dynamite for a light. Until then it costs nothing, and can be put away
  Working,
  Leaving  // the hammer has struck, and flies back
};

class BoosterAtWork : public LevelHold {
 public:
  BoosterAtWork() = default;
  BoosterAtWork(BoosterType type, eBoosterStep step, bool isBot = false) : LevelHold(NumberOf(type, step, isBot)) {}
  static bool Is(BoosterType type, eBoosterStep step, bool isBot = false) { return Any(NumberOf(type, step, isBot)); }

 private:
  friend class LevelHold;
  static constexpr int STEPS = int(eBoosterStep::Leaving) + 1, PLACES = COUNT_OF<BoosterType> * STEPS * 2;
  static int NumberOf(BoosterType type, eBoosterStep step, bool isBot) {
    return STOPS + (int(type) * STEPS + int(step)) * 2 + isBot;
  }
};
