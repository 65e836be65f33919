// LevelStop.h: an object that holds up a part of the running level for as long as it exists. Each piece of code that needs a
// stop keeps its own object, and the part goes on when the last of them is gone.
//
//   const LevelStop stop(eStop::Chains);  // In a routine: holds until the routine ends or is stopped.
//   stop = LevelStop(eStop::Shots);       // As a member: holds from now on.
//   stop = {};                            // Lets go. Pooled objects keep their members, so they do this in OnDisable.
//
// Popups and the background stop the whole level by themselves: see LevelStatus.h. Loading a level forgets all stops.
#pragma once
#include "engine/routines/Routine.h"

enum class eStop : int {
  Play,  // the whole level: nothing moves, is shot or decided
  Chains,
  Shots,
  Boosters,  // A booster is at work: chains stand, and no other booster can be used.
  Clock,  // the time of levels that the clock ends, except matches
  Tutorial,  // Touches belong to a lesson, and play doesn't begin before its end.
  Verdict,  // Something is at work or still flies, so nothing is won or lost yet: see SpecialAction.
  Colours,  // A ball of all colors is at work: chains stand, and no gap closes.
  Fuse,  // Dynamite burns.
};

// Waits for so many seconds of play. Time in which the whole level is stopped doesn't count.
//
//   co_await LevelSeconds(3);
Routine LevelSeconds(float seconds);

// LevelHold: something that is true for as long as anybody keeps an object which says so. This is the base of LevelStop and
// BoosterAtWork. `what` numbers the things that can be true.
class LevelHold {
 public:
  LevelHold() = default;
  LevelHold(LevelHold&& other) noexcept { *this = std::move(other); }
  LevelHold& operator=(LevelHold&& other) noexcept;
  ~LevelHold() { LetGo(); }

  explicit operator bool() const { return level == currentLevel; }  // This object holds something in the running level.
  static void ForgetAll();  // for a new level

 protected:
  explicit LevelHold(int what);
  static bool Any(int what) { return counts[what] > 0; }
  static constexpr int STOPS = int(eStop::Fuse) + 1;  // The numbers of BoosterAtWork follow.

 private:
  void LetGo();
  static int counts[];  // how many objects hold each thing
  static inline int currentLevel = 1;  // counts the loaded levels
  int what = 0;
  int level = 0;  // in which this object has begun to hold; 0 if it holds nothing
};

// A stop that is kept nowhere ends at once, so the compiler warns of it.
class [[nodiscard]] LevelStop : public LevelHold {
 public:
  LevelStop() = default;
  explicit LevelStop(eStop what) : LevelHold(int(what)) {}
  static bool Any(eStop what) { return LevelHold::Any(int(what)); }
};

// SpecialAction: a special ball is at work, or something flies to its counter. The verdict on the last shot waits until no
// such object is left.
class SpecialAction {
 public:
  [[nodiscard]] static SpecialAction Begin() {
    SpecialAction action;
    action.verdict = LevelStop(eStop::Verdict);
    return action;
  }
  static bool Any() { return LevelStop::Any(eStop::Verdict); }
  explicit operator bool() const { return bool(verdict); }

 private:
  LevelStop verdict;
};
