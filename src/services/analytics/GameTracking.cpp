// GameTracking.cpp: puts together the values of each report.
#include "services/analytics/GameTracking.h"

#include <cmath>
#include <ranges>

#include "config/rewards/RewardKeepers.h"
#include "engine/core/DateTime.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/LevelTrackingInfo.h"
#include "services/analytics/ResourceWords.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingHelper.h"
#include "services/analytics/TrackingManager.h"
#include "services/store/IAPManager.h"

namespace GameTracking {
// Turns events of the game into named sets of values and hands them to TrackingManager. Most
// reports go through Track, which puts the player's profile in front of their own values; reports
// that need one of the manager's standard calls build the same set with Values. Changes of a
// balance must be reported after the balance has changed, because the amount before is worked back
// from the present one. Tutorial steps leave a mark in the preferences, so that each is reported
// once.
ENUM_NAMES(eTutorialStep)
}  // namespace GameTracking

// What each report says about the player, followed by its own values.
static TrackingValues Values(const TrackingValues& own) {
  // The profile goes in first and the report's own values are set after it.
  TrackingValues values = GameTracking::UserProfileParams();
  for (const auto& [key, value] : own) values.Set(key, value);
  return values;
}
// For values that do not hold the profile yet. Sets that come from Values or LevelNow already have
// it and go straight to TrackEvent.
static void Track(const char* eventName, const TrackingValues& own) {
  TrackingValues values = Values(own);
  TrackingManager::I->TrackEvent(eventName, values);
}

TrackingValues GameTracking::UserProfileParams() {
  const GameData& player = *GameData::I;
  // The present app version is only the fallback, for when no first version has been stored.
  return {{"version_install", Preferences::GetText("FIRST_VERSION", DeviceInfo::AppVersion())},
          {"max_level", player.MaxLevelPlayed()},
          {"user_day", player.DayPlayed()},
          {"user_session", player.UserSession()}};
}

// ---- Levels

static std::string LevelMode(const LevelTrackingInfo& info) {
  // A bonus level is reported under the bonus name whatever its level_mode says. The standard
  // start and end calls still get the plain mode as their own argument, so the two can differ
  // within one report.
  return info.isBonus ? GameTracking::STR_LEVEL_BONUS_NAME : std::string(NameOf(info.level_mode));
}

void GameTracking::TrackingTutorialStep(eTutorialStep step) {
  // The key holds the number of the step, not its name: step 3 is kept as "pass_tutorial_step_3".
  // Renumbering the enum would therefore tie old marks to other steps.
  const std::string reportedKey = "pass_tutorial_step_" + std::to_string(int(step));
  const bool isReported = Preferences::GetInt(reportedKey) == 1;
  // The mark lives in the preferences, so a step that was reported in an earlier session stays
  // silent too.
  if (step == eTutorialStep::None || isReported) return;
  Track("TUTORIAL_STEP", {{"step", step}});
  Preferences::SetInt(reportedKey, 1);
}

void GameTracking::TrackingPlay(const LevelTrackingInfo& info, bool isPlayAds) {
  TrackingManager::I->StandardLevelStart(
      info.stage, NameOf(info.level_mode),
      Values({{"level", info.stage}, {"play_attempts", info.play_attempts}, {"level_mode", LevelMode(info)}}));
}

// These texts are values in the reports, so changing one splits the data. Every other reason,
// which covers levels that were not lost, gives "none".
static std::string GetLoseReason(eLoseReason reason) {
  switch (reason) {
    case eLoseReason::OutOfShoot: return "out of shot";
    case eLoseReason::UpToTheHole: return "up to the hole";
    case eLoseReason::OutOfTime: return "out of time";
    default: return "none";
  }
}

// "3,0,1"
template <class L>
static std::string Joined(const L& numbers) {
  std::string text;
  // The comma goes in front of every number but the first: 3, 0, 1 grows as "3", "3,0", "3,0,1".
  // An empty list gives an empty text.
  for (int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
  return text;
}

// Shared by the used and the charged boosters. The counts come in as finished text because the two
// callers join a different number of them.
static void TrackBoosters(const char* eventName, const std::string& result, const LevelTrackingInfo& info,
                          const LevelTrackingInfo::Used& used, const std::string& counts) {
  // A level without such boosters sends no event at all, rather than one with empty lists.
  if (used.types.empty()) return;
  Track(eventName, {{"stage", info.stage},
                    {"type", Text::Join(used.types, ",")},
                    {"result", result},
                    {"first_win", result == "win" && info.play_attempts == 1},
                    {"play_attempts", info.play_attempts},
                    {"target_type", info.target_type},
                    {"target_left", info.target_left},
                    {"move_left", Joined(used.moveLeft)},
                    {"booster_number", counts}});
}

void GameTracking::TrackingEnd(const std::string& result, const LevelTrackingInfo& info) {
  // Only the exact text "win" counts as won; any other result is reported as a loss, though the
  // text itself is sent unchanged.
  const bool isWon = result == "win";
  // A negative move_left stands for a level without a limit of shots and is sent as it is. With a
  // limit, a win sends the shots left and a loss sends 0: losing with 4 left reports 0, while -1
  // stays -1.
  const bool hasLimitedShots = info.move_left >= 0;
  // Rounds the play time to tens of seconds: 47.0 gives 4.7, then 5, and is sent as 50. Exact
  // halves go to the even number by default, so 25.0 is sent as 20.
  const int tensOfSeconds = int(std::lrint(info.play_time / 10));
  TrackingManager::I->StandardLevelEnd(info.stage, NameOf(info.level_mode), isWon,
                                       Values({{"level", info.stage},
                                               {"level_mode", LevelMode(info)},
                                               {"success", isWon},
                                               {"reason", GetLoseReason(info.reason)},
                                               {"first_win", isWon && info.play_attempts == 1},
                                               {"result", result},
                                               {"play_attempts", info.play_attempts},
                                               {"play_time", tensOfSeconds * 10},
                                               {"out_bubble", info.move_buy_outofmove_num},
                                               {"target_type", info.target_type},
                                               {"target_left", info.target_left},
                                               {"fail_shot", info.fail_shot},
                                               {"move_left", isWon || !hasLimitedShots ? info.move_left : 0}}));
  TrackBoosters("PLAY_BOOSTER", result, info, info.boosterUsed, Joined(info.boosterUsed.counts));
  // Only the first count of the charged ones is sent, that of the bomb.
  TrackBoosters("CHARGE_BOOSTER", result, info, info.boosterCharged, Joined(info.boosterCharged.counts | std::views::take(1)));
  // Sent at each end of a level, won or lost, whether or not boosters were used.
  Track("COLLECTION", {{"stage", info.stage}, {"gun_name", info.gunName}, {"ball_name", info.ballName}});
}

void GameTracking::TrackStreak(const std::string& streakType, int stage, int currentStreakLong, int maxStreakLong) {
  Track("PLAY_STREAK", {{"streak_type", streakType},
                        {"streak_stage", stage},
                        {"current_streak_long", currentStreakLong},
                        {"max_streak_long", maxStreakLong}});
}

// ---- Coins and things

// How much of it the player has now. The report comes after the change.
static int64_t Owned(eTResource resource) {
  GameData& player = *GameData::I;
  // Coins, stars and the festival time are not boosters and have their own places, so they are
  // answered before the resource is turned into a booster.
  if (resource == eTResource::coin) return player.Coin();
  if (resource == eTResource::star) return player.GetStar();
  if (resource == eTResource::double_festival) return RewardKeepers::DoubleFestivalTime();
  BoosterType booster = TrackingHelper::ToBooster(resource);
  // A resource that is no booster either has no balance to look up and counts as 0.
  if (booster == BoosterType::None) return 0;
  // Powers are stored apart from the other boosters, so the kind decides which store is asked.
  return IsPower(booster) ? player.GetRandomBoosterSave(booster)->amount : player.GetBoosterAmount(booster);
}

// Coins that are earned and spent are reported twice under the same names of events: here with the present level, and below with
// the words of the economy's tables. The values that both have in common:
static void AddChange(TrackingValues& values, eTResource resource, int amount, const TrackingValue& balance,
                      const TrackingValue& item, const TrackingValue& itemType) {
  values.Set("resource_currency", resource);
  values.Set("amount", amount);
  values.Set("balance", balance);
  values.Set("item", item);
  values.Set("item_type", itemType);
}

// Takes the level from the tracking record of the present level, and already holds the profile.
// CoinChange below differs in both: it uses the highest level played and leaves the profile to
// Track.
static TrackingValues LevelNow() {
  const LevelTrackingInfo& info = LevelTrackingInfo::Current;
  return Values({{"level", info.stage}, {"level_mode", LevelMode(info)}});
}

void GameTracking::TrackResourceEarn(eTResource currency, int amount, eTLocationType type, eTEarnLocation reason,
                                     const std::string& booster) {
  TrackingValues values = LevelNow();
  // Works back to the balance before the change: with 120 coins after earning 20, "100" is sent,
  // as text. Calling this before the coins are added would make the balance too low by the amount.
  AddChange(values, currency, amount, std::to_string(Owned(currency) - amount), reason, type);
  values.Set("booster", booster);
  // The standard call and the event get the same values, so both tell of the same change.
  TrackingManager::I->StandardEarnVirtualCurrency(NameOf(currency), amount, NameOf(reason), values);
  TrackingManager::I->TrackEvent("resource_earn", values);
  // Without a resource the two reports above are still sent, but this one is left out.
  if (currency != eTResource::None)
    Track("EARN_RESOURCES", {{"earn_type", type}, {"resource_name", currency}, {"value", amount}, {"reason", reason}});
}

void GameTracking::TrackResourceSpend(eTResource currency, int amount, eTLocationType type, eTSpendReason reason) {
  TrackingValues values = LevelNow();
  // Adds the amount back: 80 coins after spending 20 gives 100. Owned returns 64 bits, so the sum
  // does not overflow even for a balance near the limit of an int.
  AddChange(values, currency, amount, Saturated(Owned(currency) + amount), reason, type);
  TrackingManager::I->StandardSpendVirtualCurrency(NameOf(currency), amount, NameOf(reason), values);
  TrackingManager::I->TrackEvent("resource_spend", values);
}

// The balance is the one after the change here.
static std::optional<TrackingValues> CoinChange(int amount, const ResourceWords::ItemWords& words) {
  // A source or reason for which either word is missing yields nothing, and the callers then send
  // no report.
  if (words.item.empty() || words.itemType.empty()) return {};
  const bool isStory = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  TrackingValues values = {{"level", GameData::I->MaxLevelPlayed()}, {"level_mode", isStory ? "story" : "challenge"}};
  // The balance goes in as it stands: with 120 coins after earning 20, this report says 120 where
  // TrackResourceEarn says 100.
  AddChange(values, eTResource::coin, amount, GameData::I->Coin(), words.item, words.itemType);
  return values;
}

void GameTracking::TrackCoinEarn(int amount, const TrackSourceInfo& source) {
  std::optional<TrackingValues> values = CoinChange(amount, ResourceWords::ConvertSourceToItemReason(source));
  if (!values) return;
  // Fills the same key that TrackResourceEarn sends, so both kinds of "resource_earn" carry it.
  values->Set("booster", "none");
  // Track adds the profile here, because CoinChange has built the values without it.
  Track("resource_earn", *values);
}
void GameTracking::TrackCoinSpend(int amount, const std::string& reason) {
  // Nothing is sent when the reason has no pair of words in the economy's tables.
  if (const auto values = CoinChange(amount, ResourceWords::ConvertSinkToItemReason(reason))) Track("resource_spend", *values);
}

void GameTracking::TrackGunCollection(const std::string& gunName, GunUnlockType unlockType) {
  // The name of the enum value is sent in small letters, so renaming the value changes what is
  // reported.
  Track("GUN_COLLECTION", {{"gun_name", gunName}, {"unlock_type", Text::Lower(NameOf(unlockType))}});
}
void GameTracking::TrackVirtualCoinSpent(int coinMileStone) {
  // The milestone is part of the event's name, so each one is an event of its own: 500 gives
  // "spend_vir_cur_500". It carries no values, not even the profile.
  TrackingManager::I->TrackEvent("spend_vir_cur_" + std::to_string(coinMileStone));
}

// ---- Ads, menus, rewards, teams

void GameTracking::TrackAdsRewardComplete() {
  // The caller does not say where the ad was shown; the place comes from the values that
  // TrackingManager keeps for the rewarded ad. If there are none, or they have no location,
  // "unknown" is sent.
  const std::optional<TrackingValues>& asked = TrackingManager::I->RewardAdsTrackingCacheData();
  Track("ADS_RV_COMPLETE", {{"location", asked ? asked->Get("location", "unknown") : "unknown"},
                            {"ads_order", AdsManager::I->GetRewardAdsViewNumber()}});
}

void GameTracking::TrackMenuTime(const std::string& name, float time) { Track("MENU_TIME", {{"name", name}, {"time", time}}); }
void GameTracking::TrackEventAirChest(int numShow) { Track("AIR_BOOSTER", {{"order_miletones", numShow}}); }
void GameTracking::TrackingDailyReward(int day) { Track("DAILY_REWARD", {{"day", day}}); }
void GameTracking::TrackingRankingReward(const std::string& type, int rank) {
  Track("RANKING_REWARD", {{"type", type}, {"rank", rank}});
}

static int DaysSince(const std::string& date) {
  std::optional<DateTime> joined = DateTime::Parse(date);
  // Counts full days that have passed in UTC, not changes of the calendar date: 47 hours give 1. A
  // date that cannot be read gives 0, the same as joining less than a day ago.
  return joined ? int(DateTime::UtcNow().SecondsSince(*joined) / DateTime::SECONDS_PER_DAY) : 0;
}

void GameTracking::TrackingTeamJoin(const std::string& action, const std::string& teamName) {
  Track("TEAM_JOIN", {{"action", action}, {"team_name", teamName}});
}
void GameTracking::TrackingTeamHelp(int help, const std::string& dateJoinTeam) {
  // The date of joining is sent as a number of days, not as the date itself.
  Track("TEAM_HELP", {{"help", help}, {"team_day", DaysSince(dateJoinTeam)}});
}
void GameTracking::TrackingTeamLeave(const std::string& action, const std::string& oldTeam, const std::string& dateJoinOldTeam) {
  // The action is sent as "leave_reason" here, while joining a team sends it as "action".
  Track("TEAM_LEAVE", {{"team_name", oldTeam}, {"leave_reason", action}, {"team_day", DaysSince(dateJoinOldTeam)}});
}

// ---- Purchases

void GameTracking::TrackSubscription(const PackageInfo* packageInfo, int number, const std::string& transactionId) {
  // A missing pack, or one without a name, is reported as the weekly deal. If that is not found
  // either, the next line gives up and the subscription goes unreported.
  if (!packageInfo || packageInfo->PackageName.empty()) packageInfo = IAPManager::GetPack(IAPManager::SubScriptionWeekDeal);
  if (!packageInfo) return;
  // Must come after the fallback above, since the name refers to the pack that was finally chosen.
  const std::string& name = packageInfo->PackageName;
  // Weekly is the starting value and changes only for the yearly and the monthly deal, so a pack
  // with any other name is reported as weekly.
  std::string length = "weekly";
  if (name == IAPManager::SubScriptionYearDeal) length = "yearly";
  if (name == IAPManager::SubScriptionMonthDeal) length = "monthly";
  Track("cc_iap", {{"price", IAPManager::GetPriceConvert(*packageInfo)},
                   {"currency", packageInfo->Currency},
                   {"sub_type", length},
                   {"days_trial", 0},
                   {"sub_order", number},
                   {"transaction_id", transactionId}});
}

// The value becomes part of the event's name: level 10 is sent as "UA_COMPLETE_LEVEL_10".
// TrackLimitedEvent gets that name alone, without the profile or other values.
static void TrackMilestone(const char* name, int value) { TrackingManager::I->TrackLimitedEvent(name + std::to_string(value)); }
void GameTracking::TrackingUACompleteLevel(int value) { TrackMilestone("UA_COMPLETE_LEVEL_", value); }
void GameTracking::TrackingUATotalRvAds(int value) { TrackMilestone("UA_TOTAL_RV_ADS_", value); }
// The cast cuts off the fraction, so a total of 4.99 is sent as "UA_TOTAL_IAP_4".
void GameTracking::TrackingUATotalIAP(float value) { TrackMilestone("UA_TOTAL_IAP_", int(value)); }
