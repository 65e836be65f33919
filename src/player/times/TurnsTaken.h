// TurnsTaken.h: remembers which turns the player has taken of one thing, and works out when the next one is free. It belongs to
// FreeAgain, but knows no clock. All its times are numbers of days, or seconds for things that come back after some hours.
//
// Any clock can be wrong for a while. So a turn can lie ahead of the present time: then it was taken too early, and uses up a
// free one. The free turns that are used up begin behind the last rightful turn. For example, if today is day 5:
//
//   taken = {4, 9, 10}   The turns of the days 9 and 10 were taken too early. They use up those of 5 and 6,
//   Next(5) == 7         so the next one is free on day 7.
#pragma once
#include <vector>

#include "engine/types/Fields.h"

struct TurnsTaken {
  FIELDS(TurnsTaken)
  static constexpr size_t MOST_TURNS = 28;  // So many are remembered.

  // When a turn is free, as it looks at the time `now`. If that isn't later than `now`, one is free already.
  int64_t Next(int64_t now) const;
  // Call this when `now` is surely right. Turns that were taken too early use up free ones from now on, and not those that the
  // player has missed before. Returns whether that has changed anything.
  bool Settle(int64_t now);
  // Takes the turn of `now`. The next one comes `newLength` later.
  void Take(int64_t now, int64_t newLength);
  size_t CountAfter(int64_t time) const { return taken.size() - CountUpTo(time); }
  void TakeOverOldFields();  // after loading

  int64_t length = 1;          // from one turn to the next
  std::vector<int64_t> taken;  // the last turns, in the order of their times
  int64_t since = 0;           // No free turn before this time is used up. 0: nothing was ever settled
  // A game from before 29 December 2026 on another device of the player reads and writes these two.
  int64_t next = 0;
  std::vector<int64_t> unproven;

 private:
  size_t CountUpTo(int64_t time) const;
  int64_t FirstUsedUp(size_t rightfulTurns) const;
};
