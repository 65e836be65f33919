// TrackingHelper.h: the words of statistics for a booster, for the coins that were spent on it, and for its use. Boosters without
// a word give None.
#pragma once

enum class BoosterType : int;
enum class eTResource : int;
enum class eTSpendReason : int;

namespace TrackingHelper {
eTResource ToResource(BoosterType type);
BoosterType ToBooster(eTResource resource);
eTSpendReason ToSpend(BoosterType type);
eTSpendReason ToSpendByUse(BoosterType type);
}  // namespace TrackingHelper
