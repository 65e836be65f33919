// GameTracking.h: tells analytics what happens in this game: one call for each kind of event. Each adds what is known of the
// player; calls about events that do not exist send nothing.
#pragma once
#include "services/analytics/TrackSourceInfo.h"
#include "startup/config/LiveOpsEnums.h"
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
// What tutorials teach; each is told once.
enum class eTutorialStep : int {
  None = -1,
  TapShoot,
  TapSwitchBall,
  TapSwitchGun,
  TapUseBomb = 20,
  TapIntroChargeBomb,
  TapChargeBomb,
  TapUseChargeBomb,
  TapUseClock = 30,
  TapChooseHammer = 40,
  TapUseHammer,
  TapChooseTNT = 50,
  TapUseTNT,
  SandBall = 110,
  PropellerBall = 120,
  CoinBall = 130,
  ChainBall = 140,
  GrassBall = 150,
  Stones = 160,
  ClayPot = 170,
  SnowBall = 180,
  Discolour = 190,
  Diamond = 200,
  LavaBall = 210,
  Cloud = 220,
  Bubble = 230,
  Fish = 240,
  Shell = 250,
  PowerThunder = 400,
  PowerColours = 410,
  PowerRocket = 420,
  PowerUpSlow = 500,
  PowerUpStop = 510,
  PowerUpBack = 520,
  PowerUpStrike = 530,
  PowerUpThunder = 540,
  PowerUpColor = 550,
  PowerUpBomb = 560,
  LevelBoss = 1000,
  Ice = 260,
  Vines = 265,
  Crystal = 270,
  Ghost = 275,
  Honeycomb = 280,
  Octopus = 285,
  Barrel = 290,
  BombBall = 320,
  BoomerangBall = 335,
  RingBall = 345,
  Portal = 600,
  TwoChains = 605,
  CountedShots = 610,
  HoldOut = 615,
  SlidingGun = 620,
  Tunnel = 625,
  Miner = 630,
  Combos = 635,
  Drill = 640
};
NAMES(eTutorialStep)

constexpr const char *INGAMEMENU_NAME = "in-game", *MAINMENU_NAME = "main menu", *SHOP_NAME = "shop";  // for TrackMenuTime
constexpr const char* STR_LEVEL_BONUS_NAME = "LevelBonus";
constexpr int ARR_SPEND_COIN_MILESTONES[] = {100, 200, 500, 1000, 2000, 5000, 10000};

TrackingValues UserProfileParams();

// ---- Levels
void TrackingTutorialStep(eTutorialStep step);
void TrackingPlay(const LevelTrackingInfo& info, bool isPlayAds);
void TrackingEnd(const std::string& result, const LevelTrackingInfo& info);  // "win", "lose" or "exit"
// Of the first streak that is shown: "power", "move" or "elevator".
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
void TrackingTeamJoin(const std::string& action);  // the player's team
void TrackingTeamJoin(const std::string& action, const std::string& teamName);
void TrackingTeamHelp(int help);
void TrackingTeamLeave(const std::string& action, const std::string& oldTeam);  // "leave" or "kick"
void TrackingTeamLeave(const std::string& action, const std::string& oldTeam, const std::string& dateJoinOldTeam);

// ---- Purchases, and what tells which ads bring good players
void TrackSubscription(const PackageInfo* packageInfo, int number, const std::string& transactionId);
void TrackingUACompleteLevel(int value);
void TrackingUATotalRvAds(int value);
void TrackingUATotalIAP(float value);

// ---- .Events: events and offers of the calendar. That one has begun for the player, and that a pack of it was bought, is told
// by those who know it for all kinds: BaseDynamicEvent and GameIAP.
void TrackEventStart(eDynamicEventType kind);
void TrackEventBuy(eDynamicEventType kind, const std::string& packageName);
// Anything else of an event: its day ("event_day"), the player's day in it ("event_user_day") and how often he has joined
// ("event_order") are filled in where these keys stand.
//   TrackEventOf(eDynamicEventType::Endless, "EVENT_OFFER_ENDLESSSALE", {{"milestone_endlesssale", 3}, DAY, USER_DAY, ORDER});
void TrackEventOf(eDynamicEventType kind, const std::string& eventName, TrackingValues values);
inline const TrackingValues::Entry DAY{"event_day", 0}, USER_DAY{"event_user_day", 0}, ORDER{"event_order", 0};

void TrackMissionPassMilestone(int milestone, bool isUnlockedPass);
void TrackEventFestivalMilestone(const std::string& festivalType, int milestone);  // "laser" or "color_pop"
void TrackEventFestivalSale(const std::string& festivalType, int milestone, int numBuyIAP);
void TrackEventEndlessSale(int milestone);
void TrackEventEndless2(int milestone);
void TrackEventPurchaseBonus(int milestone);
void TrackEventQuest(int questLevel);  // from 1
void TrackEventUserLeagueStart(const std::string& raceType, const std::string& currentLeague, const std::string& maxLeague);
void TrackEventUserLeagueEnd(const std::string& raceType, int score, int rank, const std::string& league,
                             const std::string& maxLeague);
void TrackEventShowdownStart();
void TrackEventShowdown(bool isWin, int numMatch, int totalWinCount);
void TrackEventSpaceQuestMilestone(bool isWin, int numMatch, int levelChallenge);
void TrackEventDailyBonusAdsPackMilestone(int milestone);
void TrackEventDailyBonusAdsPackClaim(int milestone);
void TrackEventTopRacerEnd(int numMatch, int rank, int score, int totalWinCount);  // from 1
void TrackEventCollectItemsStart();
void TrackEventCollectItemsEnd(int score, int rank);
void TrackEventWeeklyContestStart();
void TrackEventWeeklyContestEnd(int score, int rank);
void TrackEventWelcomeBackStart(int offlineTimeDay);

// Offers about one level. `order`: how often it was shown there.
void TrackEventHardOffer(const std::string& location, const std::string& packageName, int order);
void TrackEventKeepItUpOffer(const std::string& location, const std::string& packageName, int order);
void TrackEventLevelClearOffer(const std::string& location, const std::string& packageName, int order);
}  // namespace GameTracking

namespace TrackingHelper {
eTResource ToResource(BoosterType type);
BoosterType ToBooster(eTResource resource);
eTSpendReason ToSpend(BoosterType type);  // of coins, for buying it
eTSpendReason ToSpendByUse(BoosterType type);
}  // namespace TrackingHelper
