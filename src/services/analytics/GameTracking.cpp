#include "services/analytics/GameTracking.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "online/api/OnlineManager.h"

namespace GameTracking {
NAMES_OF(eTutorialStep, None, TapShoot, TapSwitchBall, TapSwitchGun, TapUseBomb, TapIntroChargeBomb, TapChargeBomb,
         TapUseChargeBomb, TapUseClock, TapChooseHammer, TapUseHammer, TapChooseTNT, TapUseTNT, SandBall, PropellerBall,
         CoinBall, ChainBall, GrassBall, Stones, ClayPot, SnowBall, Discolour, Diamond, LavaBall, Cloud, Bubble, Fish, Shell,
         PowerThunder, PowerColours, PowerRocket, PowerUpSlow, PowerUpStop, PowerUpBack, PowerUpStrike, PowerUpThunder,
         PowerUpColor, PowerUpBomb, LevelBoss)
}  // namespace GameTracking

// One line for each event.
template <class... T>
static void Track(std::string_view form, const T&... values) { Log::Info("tracking: " + Text::Format(form, values...)); }

void GameTracking::TrackResourceEarn(eTResource currency, int amount, eTLocationType type, eTEarnLocation reason,
                                     const std::string& booster) {
  Track("resource_earn {0} {1} {2} {3} {4}", NameOf(currency), amount, NameOf(type), NameOf(reason), booster);
}
void GameTracking::TrackResourceSpend(eTResource currency, int amount, eTLocationType type, eTSpendReason reason) {
  Track("resource_spend {0} {1} {2} {3}", NameOf(currency), amount, NameOf(type), NameOf(reason));
}
void GameTracking::TrackCoinEarn(int amount, const TrackSourceInfo& source) {
  Track("coin_earn {0} {1} {2}", amount, NameOf(source.currencyType), source.reason);
}
void GameTracking::TrackCoinSpend(int amount, const std::string& reason) { Track("coin_spend {0} {1}", amount, reason); }
void GameTracking::TrackBoosterEarn(BoosterType type, int amount, const TrackSourceInfo& source) {
  if (type == BoosterType::None || type == BoosterType::Random) return;
  Track("booster_earn {0} {1} {2}", NameOf(type), amount, source.reason);
}
void GameTracking::TrackGunCollection(const std::string& gunName, GunUnlockType unlockType) {
  Track("GUN_COLLECTION {0} {1}", gunName, Text::Lower(NameOf(unlockType)));
}
void GameTracking::TrackVirtualCoinSpent(int coinMileStone) { Track("spend_vir_cur_{0}", coinMileStone); }
void GameTracking::TrackingTeamLeave(const std::string& action, const std::string& oldTeam) {
  std::optional<DateTime> joined = DateTime::Parse(OnlineManager::I->DateJoinTeam());
  int64_t days = joined ? int64_t(DateTime::UtcNow().SecondsSince(*joined)) / 86400 : 0;
  Track("TEAM_LEAVE {0} {1} {2}", oldTeam, action, days);
}

void GameTracking::TrackAdsRewardComplete() { Track("ADS_RV_COMPLETE"); }

eTResource TrackingHelper::ToResource(BoosterType type) {
  switch (type) {
    case BoosterType::Clock: return eTResource::clock;
    case BoosterType::ColorBomb: return eTResource::bomb;
    case BoosterType::Hammer: return eTResource::hammer;
    case BoosterType::TNT: return eTResource::tnt;
    case BoosterType::Boomerang: return eTResource::thunder;
    case BoosterType::ColourBall: return eTResource::colours;
    case BoosterType::RocketBall: return eTResource::rocket;
    default: return eTResource::None;
  }
}

eTSpendReason TrackingHelper::ToSpend(BoosterType type) {
  switch (type) {
    case BoosterType::Clock: return eTSpendReason::buy_clock;
    case BoosterType::ColorBomb: return eTSpendReason::buy_bomb;
    case BoosterType::Hammer: return eTSpendReason::buy_hammer;
    case BoosterType::TNT: return eTSpendReason::buy_tnt;
    case BoosterType::Boomerang: return eTSpendReason::buy_horseshoe;
    case BoosterType::ColourBall: return eTSpendReason::buy_colours;
    case BoosterType::RocketBall: return eTSpendReason::buy_rocket;
    default: return eTSpendReason::None;
  }
}

eTSpendReason TrackingHelper::ToSpendByUse(BoosterType type) {
  return type >= BoosterType::Boomerang ? eTSpendReason::use_power : eTSpendReason::use_booster;
}
