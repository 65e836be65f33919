#include "services/ads/AdOnScreen.h"

#include <cassert>

#include "engine/core/Clock.h"

void AdOnScreen::Begin(AdPlaces::Place adPlace, Action<bool> callback) {
  assert(!IsRunning() && "the callbacks of the other ad would never be called");
  place = std::move(adPlace);
  callbacks = {std::move(callback)};
}

void AdOnScreen::AddCallback(Action<bool> callback) {
  assert(IsRunning() && "nobody would call it");
  callbacks.push_back(std::move(callback));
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
