// CollectGoal.h: what one side of a level has to collect, and how much of it has come. The keys are the kinds of balls.
//
//   if (goal.Wants(BallStyle::Red)) …
#pragma once
#include <algorithm>

#include "engine/core/Map.h"

enum class BallStyle : int;

// Progress of one thing to collect.
struct TargetInfo {
  int amount = 0;
  int current = 0;  // may grow past the amount
  bool Done() const { return current >= amount; }
};

struct CollectGoal : Map<BallStyle, TargetInfo> {
  using Map::Map;

  // More balls of this kind are needed.
  bool Wants(BallStyle style) const {
    const TargetInfo* target = Find(style);
    return target && !target->Done();
  }
  // Also if there is nothing to collect.
  bool IsReached() const {
    return std::ranges::all_of(*this, [](const Entry& entry) { return entry.second.Done(); });
  }
  // How many things have come. Those that nobody needed any more don't count.
  int Collected() const {
    int count = 0;
    for (const auto& [style, target] : *this) count += std::min(target.current, target.amount);
    return count;
  }
  // How much of the goal is reached, from 0 to 1.
  float Part() const {
    int wanted = 0;
    for (const auto& [style, target] : *this) wanted += target.amount;
    return wanted > 0 ? float(Collected()) / float(wanted) : 0;
  }
};
