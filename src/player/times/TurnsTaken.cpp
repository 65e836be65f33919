#include "player/times/TurnsTaken.h"

#include <algorithm>

FIELDS_OF(TurnsTaken, length, taken, since, next, unproven)

// Turns up to the present time are rightful. Those behind them in the list were taken too early.
size_t TurnsTaken::CountUpTo(int64_t time) const { return size_t(std::ranges::upper_bound(taken, time) - taken.begin()); }

// The time of the first free turn that is used up by those taken too early. Each of the others uses up the next one.
int64_t TurnsTaken::FirstUsedUp(size_t rightfulTurns) const {
  if (rightfulTurns == 0) return since;
  const int64_t lastRightfulTurn = taken[rightfulTurns - 1];
  return std::max(lastRightfulTurn + length, since);
}

int64_t TurnsTaken::Next(int64_t now) const {
  if (taken.empty()) return now;
  const size_t rightfulTurns = CountUpTo(now);
  const size_t earlyTurns = taken.size() - rightfulTurns;
  if (earlyTurns == 0) return taken.back() + length;

  const int64_t next = FirstUsedUp(rightfulTurns) + int64_t(earlyTurns) * length;
  const int64_t firstEarlyTurn = taken[rightfulTurns];
  const bool isClockOnlySetBackALittle = firstEarlyTurn - now < length;
  return isClockOnlySetBackALittle ? std::max(next, firstEarlyTurn + length) : next;
}

bool TurnsTaken::Settle(int64_t now) {
  const size_t rightfulTurns = CountUpTo(now);
  const bool isAnyEarly = rightfulTurns < taken.size();
  if (!isAnyEarly) return false;
  const bool isSinceLastRightfulTurn = rightfulTurns == 0 ? since > 0 : since >= taken[rightfulTurns - 1];
  const bool isSettledAlready = isSinceLastRightfulTurn && since <= now;
  if (isSettledAlready) return false;
  since = now;
  return true;
}

void TurnsTaken::Take(int64_t now, int64_t newLength) {
  // The player has waited for the turns that were taken too early. They get the times of the free turns that they used up.
  const size_t rightfulTurns = CountUpTo(now);
  const int64_t firstUsedUp = FirstUsedUp(rightfulTurns);
  for (size_t i = rightfulTurns; i < taken.size(); i++) taken[i] = firstUsedUp + int64_t(i - rightfulTurns) * length;

  // If the last turn isn't over yet, this one takes its place.
  const bool isLastOneRunning = rightfulTurns > 0 && taken[rightfulTurns - 1] + length > now;
  if (isLastOneRunning) taken.erase(taken.begin() + ptrdiff_t(rightfulTurns) - 1);

  length = std::max<int64_t>(newLength, 1);
  next = now + length;
  taken.insert(std::ranges::upper_bound(taken, now), now);
  if (taken.size() > MOST_TURNS) taken.erase(taken.begin());
}

void TurnsTaken::TakeOverOldFields() {
  if (!taken.empty()) return;
  taken.swap(unproven);
  if (next > 0) taken.push_back(next - length);
  std::ranges::sort(taken);
}
