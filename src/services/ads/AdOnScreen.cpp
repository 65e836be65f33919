#include "services/ads/AdOnScreen.h"

#include "engine/core/Clock.h"

void AdOnScreen::Begin(AdPlaces::Place adPlace, Action<bool> callback) {
  place = std::move(adPlace);
  callbacks = {std::move(callback)};
}

void AdOnScreen::End(bool result) {
  if (place) place->OnAdAvailabilityUpdate(false);  // This ad is used up.
  place = nullptr;
  if (isShown) closedAt = Clock::RealTime();
  isShown = false;
  // A callback may show the next ad, which has callbacks of its own. So the old ones are taken out first.
  for (const Action<bool>& callback : std::exchange(callbacks, {})) callback(result);
}

bool AdOnScreen::IsRunningOrJustOver() const {
  constexpr double SECONDS_AFTER_END = 1.5;
  return IsRunning() || (closedAt && Clock::RealTime() < *closedAt + SECONDS_AFTER_END);
}
