// GameTracking.h: tells analytics what happens in the game.
#pragma once
#include "collection/GunConfig.h"
#include "gameplay/session/BoosterType.h"
#include "liveops/TrackSourceInfo.h"
#include "services/analytics/TrackingEnums.h"

namespace GameTracking {
// What tutorials teach; each is told once.
enum class eTutorialStep : int {
  None = -1, TapShoot, TapSwitchBall, TapSwitchGun, TapUseBomb = 20, TapIntroChargeBomb, TapChargeBomb, TapUseChargeBomb,
  TapUseClock = 30, TapChooseHammer = 40, TapUseHammer, TapChooseTNT = 50, TapUseTNT, SandBall = 110, PropellerBall = 120,
  CoinBall = 130, ChainBall = 140, GrassBall = 150, Stones = 160, ClayPot = 170, SnowBall = 180, Discolour = 190, Diamond = 200,
  LavaBall = 210, Cloud = 220, Bubble = 230, Fish = 240, Shell = 250, PowerThunder = 400, PowerColours = 410, PowerRocket = 420,
  PowerUpSlow = 500, PowerUpStop = 510, PowerUpBack = 520, PowerUpStrike = 530, PowerUpThunder = 540, PowerUpColor = 550,
  PowerUpBomb = 560, LevelBoss = 1000
};
NAMES(eTutorialStep)

constexpr int ARR_SPEND_COIN_MILESTONES[] = {100, 200, 500, 1000, 2000, 5000, 10000};

void TrackResourceEarn(eTResource currency, int amount, eTLocationType type, eTEarnLocation reason, const std::string& booster);
void TrackResourceSpend(eTResource currency, int amount, eTLocationType type, eTSpendReason reason);
void TrackCoinEarn(int amount, const TrackSourceInfo& source);
void TrackCoinSpend(int amount, const std::string& reason);
void TrackBoosterEarn(BoosterType type, int amount, const TrackSourceInfo& source);
void TrackGunCollection(const std::string& gunName, GunUnlockType unlockType);
void TrackVirtualCoinSpent(int coinMileStone);
void TrackingTeamLeave(const std::string& action, const std::string& oldTeam);  // "leave" or "kick"
void TrackAdsRewardComplete();
}  // namespace GameTracking

namespace TrackingHelper {
eTResource ToResource(BoosterType type);
eTSpendReason ToSpend(BoosterType type);  // of coins, for buying it
eTSpendReason ToSpendByUse(BoosterType type);
}  // namespace TrackingHelper
