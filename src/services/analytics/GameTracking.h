// GameTracking.h: reports to statistics what the player does. There is a function for each kind of report, which also adds
// the player's highest level, day and session. liveops/EventTracking.h reports what happens in events and offers.
//
//   GameTracking::TrackingEnd("win", LevelTrackingInfo::Current);
#pragma once
#include "services/analytics/TrackSourceInfo.h"
#include "services/analytics/TrackingValues.h"
#include "services/analytics/TutorialSteps.h"

enum class eTEarnLocation : int;
enum class eTLocationType : int;
enum class eTResource : int;
enum class eTSpendReason : int;
enum class GunUnlockType : int;
struct LevelTrackingInfo;
struct PackageInfo;
struct PrimitiveRewardInfo;

namespace GameTracking {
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
