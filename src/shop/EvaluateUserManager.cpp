/*
 * Passes a won level on to tracking only if it is a milestone: 50 is reported, 51 is not.
 */
#include "shop/EvaluateUserManager.h"

#include <algorithm>

#include "services/analytics/GameTracking.h"

FIELDS_OF(EvaluateUserManager)

void EvaluateUserManager::TrackingUACompleteLevel(int levelView) {
  constexpr int ListCompleteLevelTrack[] = {10, 50, 100, 300, 500};
  if (std::ranges::count(ListCompleteLevelTrack, levelView)) GameTracking::TrackingUACompleteLevel(levelView);
}
