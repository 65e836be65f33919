/*
 * Translates between boosters and the words of statistics by looking them up in the table of
 * BoosterInfo.
 */
#include "services/analytics/TrackingHelper.h"

#include <algorithm>

#include "config/BoosterType.h"
#include "services/analytics/TrackingEnums.h"

eTResource TrackingHelper::ToResource(BoosterType type) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  return info ? info->resource : eTResource::None;
}
BoosterType TrackingHelper::ToBooster(eTResource resource) {
  auto info = std::ranges::find(BoosterInfo::All(), resource, &BoosterInfo::resource);
  // None is turned away even if the search hits, since a booster without a word may hold None as
  // its resource.
  return resource == eTResource::None || info == BoosterInfo::All().end() ? BoosterType::None : info->type;
}
eTSpendReason TrackingHelper::ToSpend(BoosterType type) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  return info ? info->purchase : eTSpendReason::None;
}
eTSpendReason TrackingHelper::ToSpendByUse(BoosterType type) {
  // Whatever AllPowers doesn't list counts as a booster.
  return std::ranges::count(AllPowers(), type) > 0 ? eTSpendReason::use_power : eTSpendReason::use_booster;
}
