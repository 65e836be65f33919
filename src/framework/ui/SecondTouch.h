// SecondTouch.h: for what one tap switches on and the next one off. A slow hand touches twice, and would find it as it was.
//
//   if (secondTouch.IsIt()) return;
#pragma once
#include "engine/core/Clock.h"

class SecondTouch {
 public:
  // Does this tap belong to the one before?
  bool IsIt() {
    constexpr double SLOW = 0.5;  // who has changed his mind takes longer
    if (Clock::RealTime() < until) return true;
    until = Clock::RealTime() + SLOW;
    return false;
  }

 private:
  double until = 0;
};
