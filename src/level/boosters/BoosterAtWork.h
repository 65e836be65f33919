// BoosterAtWork.h: which booster is at work, and how far it is, for each side of a match. The code that moves a booster on
// keeps such an object for as long as the step lasts, as with a LevelStop. So no booster stays at work when a routine is
// stopped or a hammer put away.
//
//   BoosterAtWork aim(BoosterType::Hammer, eBoosterStep::Aimed);
//   if (BoosterAtWork::Is(BoosterType::TNT, eBoosterStep::Working)) …
//
// A bomb lies in its gun: see BaseGun::HasBooster.
#pragma once
#include <cassert>

#include "config/BoosterType.h"
#include "level/session/LevelStop.h"

enum class eBoosterStep : int {
  Due,    // Its turn comes when another booster has done its work.
  Aimed,  // The hammer waits for a place, or dynamite for its light. Until then it costs nothing, and can be put away.
  Working,
  Leaving  // The hammer has struck, and flies back.
};

class [[nodiscard]] BoosterAtWork : public LevelHold {
 public:
  BoosterAtWork() = default;
  BoosterAtWork(BoosterType type, eBoosterStep step, bool isBot = false) : LevelHold(NumberOf(type, step, isBot)) {}
  static bool Is(BoosterType type, eBoosterStep step, bool isBot = false) { return Any(NumberOf(type, step, isBot)); }

 private:
  friend class LevelHold;
  static constexpr int STEPS = int(eBoosterStep::Leaving) + 1, PLACES = COUNT_OF<BoosterType> * STEPS * 2;
  static int NumberOf(BoosterType type, eBoosterStep step, bool isBot) {
    assert(type != BoosterType::None);  // Its number would be that of another stop.
    return STOPS + (int(type) * STEPS + int(step)) * 2 + isBot;
  }
};
