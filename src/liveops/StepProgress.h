// StepProgress.h: how far the player is on a track whose steps each need a certain amount. What is left over when a step is
// full counts for the next one. The last step takes no more than it needs. If designers cut the track short, a player
// beyond its end goes on collecting for the present step.
//
//   StepProgress now{1, 8};
//   now.Add(25, {10, 20, 30}, [](int step) { Track(step); });   // Steps 1 and 2 are full. Step 3 has 3.
#pragma once
#include <algorithm>
#include <cassert>
#include <functional>
#include <vector>

struct StepProgress {
  int step = 1;    // The step that is being filled, from 1 on.
  int amount = 0;  // What has been collected for it.

  // What a step needs. 0 if the track has no such step.
  static int LimitOf(const std::vector<int>& limits, int step) {
    return step >= 1 && step <= int(limits.size()) ? limits[size_t(step) - 1] : 0;
  }

  // Calls `onFull` for each step that becomes full, except the last.
  void Add(int more, const std::vector<int>& limits, const std::function<void(int)>& onFull) {
    assert(more >= 0 && "steps are never emptied");
    amount += more;
    while (step <= int(limits.size()) && amount >= LimitOf(limits, step)) {
      const bool isLastStep = step == int(limits.size());
      if (isLastStep) {
        amount = LimitOf(limits, step);
        return;
      }
      amount -= LimitOf(limits, step);
      step++;
      onFull(step - 1);
    }
  }

  // What was collected since `shown`, an earlier state. 0 if the track has other steps now.
  int Since(const StepProgress& shown, const std::vector<int>& limits) const {
    if (shown.step < 1 || shown.step > step || step > int(limits.size())) return 0;
    int gained = amount - shown.amount;
    for (int full = shown.step; full < step; full++) gained += LimitOf(limits, full);
    return std::max(0, gained);
  }
};
