// GameTracking.h: reports to statistics what the player does. There is a function for each kind of report, which also adds
// the player's highest level, day and session. liveops/EventTracking.h reports what happens in events and offers.
//
//   GameTracking::TrackingEnd("win", LevelTrackingInfo::Current);
#pragma once
#include "services/analytics/TrackSourceInfo.h"
#include "services/analytics/TrackingValues.h"

enum class BoosterType : int;
enum class eTEarnLocation : int;
enum class eTLocationType : int;
enum class eTResource : int;
enum class eTSpendReason : int;
enum class GunUnlockType : int;
struct LevelTrackingInfo;
struct PackageInfo;
struct PrimitiveRewardInfo;

namespace GameTracking {
// What the lessons of the game teach. Each step is reported once for a device, which remembers its number.
ENUM(eTutorialStep, None = -1, TapShoot, TapSwitchBall, TapSwitchGun, TapUseBomb = 20, TapIntroChargeBomb, TapChargeBomb,
     TapUseChargeBomb, TapUseClock = 30, TapChooseHammer = 40, TapUseHammer, TapChooseTNT = 50, TapUseTNT, SandBall = 110,
     PropellerBall = 120, CoinBall = 130, ChainBall = 140, GrassBall = 150, Stones = 160, ClayPot = 170, SnowBall = 180,
     Discolour = 190, Diamond = 200, LavaBall = 210, LavaCrust = 215, Cloud = 220, Bubble = 230, Fish = 240, Shell = 250,
     PowerThunder = 400, PowerColours = 410, PowerRocket = 420, PowerUpSlow = 500, PowerUpStop = 510, PowerUpBack = 520,
     PowerUpStrike = 530, PowerUpThunder = 540, PowerUpColor = 550, PowerUpBomb = 560, LevelBoss = 1000, Ice = 260, Vines = 265,
     Crystal = 270, Ghost = 275, Honeycomb = 280, Octopus = 285, Barrel = 290, BombBall = 320, BoomerangBall = 335, RingBall = 345,
     Portal = 600, TwoChains = 605, CountedShots = 610, HoldOut = 615, SlidingGun = 620, Tunnel = 625, Miner = 630, Combos = 635,
     Drill = 640)

constexpr const char *INGAMEMENU_NAME = "in-game", *MAINMENU_NAME = "main menu", *SHOP_NAME = "shop";  // for TrackMenuTime
constexpr const char* STR_LEVEL_BONUS_NAME = "LevelBonus";
// The sums of spent coins that are reported once each.
constexpr int ARR_SPEND_COIN_MILESTONES[] = {100, 200, 500, 1000, 2000, 5000, 10000};

TrackingValues UserProfileParams();  // what each report says about the player

// ---- Levels
void TrackingTutorialStep(eTutorialStep step);
void TrackingPlay(const LevelTrackingInfo& info, bool isPlayAds);
void TrackingEnd(const std::string& result, const LevelTrackingInfo& info);  // The result is "win", "lose" or "exit".
// The type is "power", "move" or "elevator". If several streaks run, the one that is shown first is reported.
void TrackStreak(const std::string& streakType, int stage, int currentStreakLong, int maxStreakLong);

// ---- Coins and things
void TrackResourceEarn(eTResource currency, int amount, eTLocationType type, eTEarnLocation reason, const std::string& booster);
void TrackResourceSpend(eTResource currency, int amount, eTLocationType type, eTSpendReason reason);
void TrackCoinEarn(int amount, const TrackSourceInfo& source);
void TrackCoinSpend(int amount, const std::string& reason);
void TrackGunCollection(const std::string& gunName, GunUnlockType unlockType);
void TrackVirtualCoinSpent(int coinMileStone);

// ---- Ads, menus, rewards, teams
void TrackAdsRewardComplete();
void TrackMenuTime(const std::string& name, float time);  // seconds
void TrackEventAirChest(int numShow);
void TrackingDailyReward(int day);
void TrackingRankingReward(const std::string& type, int rank);
void TrackingTeamJoin(const std::string& action, const std::string& teamName);  // "create" or "join"
void TrackingTeamHelp(int help, const std::string& dateJoinTeam);
void TrackingTeamLeave(const std::string& action, const std::string& oldTeam,
                       const std::string& dateJoinOldTeam);  // "leave", "kick"

// ---- Purchases, and milestones (UA, user acquisition) that show which ads bring players who stay
void TrackSubscription(const PackageInfo* packageInfo, int number, const std::string& transactionId);
void TrackingUACompleteLevel(int value);
void TrackingUATotalRvAds(int value);
void TrackingUATotalIAP(float value);
}  // namespace GameTracking

namespace TrackingHelper {
// The words of statistics for a booster, for the coins that were spent on it, and
// for its use. Those without a word give None.
eTResource ToResource(BoosterType type);
BoosterType ToBooster(eTResource resource);
eTSpendReason ToSpend(BoosterType type);
eTSpendReason ToSpendByUse(BoosterType type);
}  // namespace TrackingHelper
