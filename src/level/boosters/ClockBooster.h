// ClockBooster.h: a clock, which holds the chains of both sides for some seconds.
#pragma once
#include "level/boosters/LevelBooster.h"

class ClockBooster : public LevelBooster {
 public:
  using LevelBooster::LevelBooster;
  bool IsFree() const override;
  void Begin() override;
  void HoldChains(bool isBot);  // `isBot`: for the computer, which has no stock to pay from

 private:
  Routine ActiveClockBooster(bool isBot);
};
