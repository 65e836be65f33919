// StepProgress.h: how far somebody is on a track whose steps each need an amount of their own: what is left over when a
// step is full goes on into the next one. The last step can be full, and takes no more. Who stands on one that the track
// lacks now goes on counting.
//
//   StepProgress now{1, 8};
//   now.Add(25, {10, 20, 30}, [](int step) { Track(step); });   // step 3 with 3; 1 and 2 are full
#pragma once
#include <algorithm>
#include <functional>
#include <vector>

struct StepProgress {
  int step = 1;  // the one that is being filled, from 1
  int amount = 0;

  static int LimitOf(const std::vector<int>& limits, int step) {
    return step >= 1 && step <= int(limits.size()) ? limits[size_t(step) - 1] : 0;
  }

  void Add(int more, const std::vector<int>& limits, const std::function<void(int)>& onFull) {
    amount += more;
    while (step <= int(limits.size()) && amount >= LimitOf(limits, step)) {
      if (step == int(limits.size())) {
        amount = LimitOf(limits, step);
        return;
      }
      amount -= LimitOf(limits, step);
      onFull(step++);
    }
  }

  // What was gained since then; 0 when the steps are other ones by now.
  int Since(const StepProgress& shown, const std::vector<int>& limits) const {
    if (shown.step < 1 || shown.step > step || step > int(limits.size())) return 0;
    int gained = amount - shown.amount;
    for (int full = shown.step; full < step; full++) gained += LimitOf(limits, full);
    return std::max(0, gained);
  }
};
