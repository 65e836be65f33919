// GameTracking.h: tells analytics what happens in the game.
#pragma once
#include "collection/GunConfig.h"
#include "gameplay/session/BoosterType.h"
#include "liveops/TrackSourceInfo.h"
#include "services/analytics/TrackingEnums.h"

namespace GameTracking {
constexpr int ARR_SPEND_COIN_MILESTONES[] = {100, 200, 500, 1000, 2000, 5000, 10000};

void TrackResourceEarn(eTResource currency, int amount, eTLocationType type, eTEarnLocation reason, const std::string& booster);
void TrackResourceSpend(eTResource currency, int amount, eTLocationType type, eTSpendReason reason);
void TrackCoinEarn(int amount, const TrackSourceInfo& source);
void TrackCoinSpend(int amount, const std::string& reason);
void TrackBoosterEarn(BoosterType type, int amount, const TrackSourceInfo& source);
void TrackGunCollection(const std::string& gunName, GunUnlockType unlockType);
void TrackVirtualCoinSpent(int coinMileStone);
}  // namespace GameTracking

namespace TrackingHelper {
eTResource ToResource(BoosterType type);
eTSpendReason ToSpendByUse(BoosterType type);
}  // namespace TrackingHelper
