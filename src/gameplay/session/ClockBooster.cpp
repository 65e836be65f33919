// ClockBooster.cpp: counts the seconds of a clock.
#include "gameplay/session/ClockBooster.h"

#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"

bool ClockBooster::IsFree() const { return !LevelBoosters::IsClockBoosterActive(); }

void ClockBooster::Begin() {
  LevelBoosters::SaveBooster(BoosterType::Clock);
  HoldChains(false);
}

// Takes nothing from the stock by itself; only Begin calls SaveBooster.
void ClockBooster::HoldChains(bool isBot) { boosters.StartRoutine(ActiveClockBooster(isBot)); }

Routine ClockBooster::ActiveClockBooster(bool isBot) {
  CoreGameSound::FromAfar(isBot)->PlaySound("PropFrozen");
  // Lives as long as the routine, so the clock counts as working until the loop ends or the
  // routine is stopped.
  const BoosterAtWork working(BoosterType::Clock, eBoosterStep::Working, isBot);
  float remainingSeconds = LevelBoosters::CLOCK_TIME;
  while (remainingSeconds > 0) {
    // While the clock isn't running, frames pass without using up its time.
    if (LevelBoosters::IsClockRunning()) remainingSeconds -= CoreGameTime::deltaTime();
    co_await NextFrame();
  }
}
