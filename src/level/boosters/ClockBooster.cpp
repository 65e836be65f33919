// ClockBooster.cpp: counts the seconds of a clock.
#include "level/boosters/ClockBooster.h"

#include "level/boosters/LevelBoosters.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"

bool ClockBooster::IsFree() const { return !LevelBoosters::IsClockBoosterActive(); }

void ClockBooster::Begin() {
  LevelBoosters::SaveBooster(BoosterType::Clock);
  HoldChains(false);
}

void ClockBooster::HoldChains(bool isBot) { boosters.StartRoutine(ActiveClockBooster(isBot)); }

Routine ClockBooster::ActiveClockBooster(bool isBot) {
  CoreGameSound::FromAfar(isBot)->PlaySound("PropFrozen");
  const BoosterAtWork working(BoosterType::Clock, eBoosterStep::Working, isBot);
  float remainingSeconds = LevelBoosters::CLOCK_TIME;
  while (remainingSeconds > 0) {
    co_await NextFrame();  // The frame in which the clock is used doesn't count, so that a replay takes just as long.
    if (LevelBoosters::IsClockRunning()) remainingSeconds -= CoreGameTime::deltaTime();
  }
}
