// TrackingManager.Standard.cpp: the events about ads, purchases, menus and levels that every game reports in the same words.
#include "services/analytics/TrackingManager.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/PrimaryAnalytics.h"
#include "services/promo/APromoManager.h"
#include "shop/store/IAPManager.h"

namespace {
constexpr const char *LEVEL = "firebase_currentlevel", *MAX_LEVEL = "firebase_maxlevel", *MODE = "firebase_currentmode";

// Builds names such as "ADS_REWARD_CLICK". The table is read by the number of the type, so its
// order must follow AdsType: number 2 gives REWARD. A type outside the table, also a negative one,
// which becomes huge as size_t, uses its own name in capitals.
std::string AdsEvent(AdsType type, const char* what) {
  constexpr const char* WORDS[] = {"BANNER", "INTERSTITIAL", "REWARD", "REWARD_INTERSTITIAL", "OFFERWALL"};
  std::string name = size_t(type) < std::size(WORDS) ? WORDS[size_t(type)] : Text::Upper(NameOf(type));
  return "ADS_" + name + "_" + what;
}

// The later values win where both have the same key, so the order of the arguments decides whose
// value is reported.
void Merge(TrackingValues& into, const TrackingValues& more) {
  for (const auto& [key, value] : more) into.Set(key, value);
}

// Leaves out a value that isn't known.
void SetKnown(TrackingValues& values, const char* key, const std::string& value) {
  if (!value.empty()) values.Set(key, value);
}

// The services take only short texts, so a long message is cut into several values: message, message2, and so on.
TrackingValues ErrorValues(const std::string& errorCode, const std::string& errorMessage) {
  constexpr size_t LENGTH = 95, PIECES = 15;
  TrackingValues values = {{"error", errorCode.empty() ? "unknown" : errorCode}};
  // Up to 95 characters go out whole under one key; an empty message is named unknown, as is an
  // empty code.
  if (errorMessage.size() <= LENGTH) {
    values.Set("message", errorMessage.empty() ? "unknown" : errorMessage);
    return values;
  }
  for (size_t i = 0; i < PIECES && (i + 1) * LENGTH <= errorMessage.size(); i++) {
    const std::string key = i == 0 ? "message" : "message" + std::to_string(i + 1);
    values.Set(key, errorMessage.substr(i * LENGTH, LENGTH));
  }
  return values;
}
}  // namespace

// ---- Ads

void TrackingManager::TrackAdsReady(AdsType type, const TrackingValues& parameters) {
  // Remembered because TrackAdsClick gets no values of its own and takes these.
  if (type == AdsType::RewardedVideo) rewardAdsTrackingCacheData = parameters;
  TrackEvent(AdsEvent(type, "REQUEST"), parameters);
}

void TrackingManager::TrackAdsView(AdsType type, const TrackingValues& parameters) {
  // Forgets the last rewarded ad before anything else, so that a plain interstitial or banner
  // leaves nothing behind that a later click could be credited with.
  rewardAdsTrackingCacheData.reset();
  bool isReward = type == AdsType::RewardedVideo || type == AdsType::InterstitialRewardedVideo;
  if (isReward) rewardAdsTrackingCacheData = parameters;
  TrackEvent(AdsEvent(type, "IMPRESSION"), parameters);
  // A rewarded interstitial counts as a rewarded view for the limited services, not as an
  // interstitial.
  if (isReward) TrackLimitedEvent("af_ad_view_rewarded", parameters);
  if (type == AdsType::Interstitial) TrackLimitedEvent("af_ad_view_interstitial", parameters);
}

void TrackingManager::TrackAdsClick(AdsType type) {
  bool isReward = type == AdsType::RewardedVideo || type == AdsType::InterstitialRewardedVideo;
  // An interstitial that is clicked while values of a rewarded ad are remembered counts as shown
  // in its place. Its event is then named like that of a rewarded interstitial and carries those
  // values.
  const bool isInPlaceOfVideo = type == AdsType::Interstitial && rewardAdsTrackingCacheData;
  TrackingValues parameters;
  // The memory may be empty even for a rewarded ad; the click is then reported without values.
  if (isReward || isInPlaceOfVideo) parameters = rewardAdsTrackingCacheData.value_or(TrackingValues());
  std::string name = type == AdsType::OfferWall ? "ADS_" + Text::Upper(NameOf(type)) + "_CLICK"
                                                : AdsEvent(isInPlaceOfVideo ? AdsType::InterstitialRewardedVideo : type, "CLICK");
  TrackEvent(name, parameters);
  // The limited services get the true type, even if the name above was changed.
  TrackLimitedEvent("af_ad_click", {{"af_adrev_ad_type", type}});
}

void TrackingManager::TrackAdsRewardSkip(TrackingValues parameters) {
  // Without a remembered ad, the place and the type are reported as unknown. The memory isn't
  // cleared, so TrackAdsClick can still use it.
  Merge(parameters, rewardAdsTrackingCacheData.value_or(TrackingValues{{"location", "unknown"}, {"type", "unknown"}}));
  TrackEvent("ADS_REWARD_SKIP", parameters);
}

void TrackingManager::TrackAdsDownloadFail(AdsType type, const std::string& errorCode, const std::string& errorMessage) {
  TrackEvent(AdsEvent(type, "LOADFAIL"), ErrorValues(errorCode, errorMessage));
}
void TrackingManager::TrackAdsShowFail(AdsType type, const std::string& errorCode, const std::string& errorMessage) {
  TrackEvent(AdsEvent(type, "SHOWFAIL"), ErrorValues(errorCode, errorMessage));
}

// One payment is reported in several forms. TrackEvent serves the usual services and
// TrackLimitedEvent the limited ones. Each event spells out its own keys for the same sum, so a
// change in one doesn't reach the others.
void TrackingManager::TrackAdsRevenue(AdsType type, double revenue, const std::string& network, const std::string& currency,
                                      const std::string& adPlatform, const std::string& adUnitName, const std::string& adFormat,
                                      const std::string& placement) {
  TrackingValues value = {{"value", revenue}};
  SetKnown(value, "network", network);
  SetKnown(value, "currency", currency);
  TrackEvent("ADS_" + Text::Upper(NameOf(type)) + "_ADVALUE", value);

  // Only ad_revenue_sdk assumes dollars when the currency is missing.
  std::string money = currency.empty() ? "USD" : currency;
  // Level and mode are those of the last StandardLevelStart; before the first one the mode is
  // "unknown".
  TrackEvent("ad_revenue_sdk", {{"ad_format", Text::Lower(NameOf(type))},
                                {"value", revenue},
                                {"currency", money},
                                {"level", Preferences::GetInt(LEVEL)},
                                {"level_mode", Preferences::GetText(MODE, "unknown")},
                                {"placement", placement},
                                {"ad_network", network}});

  TrackingValues impression;
  SetKnown(impression, "ad_platform", adPlatform);
  SetKnown(impression, "ad_source", network);
  SetKnown(impression, "ad_unit_name", adUnitName);
  SetKnown(impression, "ad_format", adFormat);
  impression.Set("value", revenue);
  SetKnown(impression, "currency", currency);
  TrackEvent("ad_impression", impression);
  TrackLimitedEvent("ad_impression", impression);
  TrackLimitedEvent(
      "ad_revenue",
      {{"network", network}, {"mediation", adPlatform}, {"revenue", revenue}, {"currency", currency}, {"adType", type}});
}

// ---- Purchases and menus

void TrackingManager::TrackIAPClick(const std::string& packageId, const std::string& location) {
  TrackEvent("IAP_CLICKED", {{"pack", packageId}, {"screen", location}});
}

// The sum and the count are saved before the events go out. An identifier that neither lookup
// knows changes and reports nothing.
void TrackingManager::TrackIAPPurchase(const std::string& packageId, const std::string& transactionId,
                                       const std::string& location) {
  const PackageInfo* configured = IAPManager::I->PackageIdentifierToPackageInfo(packageId, true);
  const PackageInfo* pack = IAPManager::I->PackageIdentifierToPackageInfo(packageId, false);
  if (!pack) pack = configured;
  if (!pack) return;
  // Adds the configured price, which may differ from the reported one: with 10 saved and a
  // configured price of 2.5, the sum becomes 12.5, whatever pack->Price says.
  float total = Preferences::GetFloat("total_iap") + (configured ? float(configured->Price) : 0);
  int count = Preferences::GetInt("purchase_time") + 1;
  Preferences::SetFloat("total_iap", total);
  Preferences::SetInt("purchase_time", count);

  TrackingValues values = {{"value", pack->Price},
                           {"currency", pack->Currency},
                           {"pack", pack->StoreId()},
                           {"product_id", pack->StoreId()},
                           {"screen", location},
                           {"total_iap", total},
                           {"level", Preferences::GetInt(LEVEL)},
                           {"level_mode", Preferences::GetText(MODE, "unknown")},
                           {"transaction_order", count}};
  // The player's values are set over those of the sale.
  Merge(values, GameTracking::UserProfileParams());
  TrackEvent("iap_sdk", values);
  if (TrackCostCenter) {
    TrackingValues cost = GameTracking::UserProfileParams();
    // Here it is the other way round: the sale's values are set last and win over the player's.
    Merge(cost, {{"days_trial", 0}, {"price", pack->Price}, {"currency", pack->Currency}, {"transaction_id", transactionId}});
    TrackEvent("cc_iap", cost);
  }
  Guarded("the player's properties", [&] {
    // Rounded to a whole number: 12.5 becomes "12", as lrint takes the even neighbour of a half in
    // the default rounding mode.
    PrimaryAnalytics::SetUserProperty("totalPaid", std::to_string(std::lrint(total)));
    PrimaryAnalytics::SetUserProperty("totalPurchase", std::to_string(count));
    PrimaryAnalytics::SetUserProperty("userType", "Paid");
  });
}

void TrackingManager::TrackMenuActiveTime(const std::string& menuName, float time, const TrackingValues& additionalParams) {
  TrackingValues values = {{"name", menuName}, {"time", time}};
  Merge(values, additionalParams);
  TrackEvent("MENU", values);
}

// ---- Levels, scores and coins

void TrackingManager::StandardTutorialBegin(const TrackingValues& additionalParams) {
  TrackEvent("tutorial_begin", additionalParams);
}
void TrackingManager::StandardTutorialComplete(const TrackingValues& additionalParams) {
  TrackEvent("tutorial_complete", additionalParams);
}

void TrackingManager::StandardLevelUp(const std::string& character, int level, const TrackingValues& additionalParams) {
  TrackingValues values = {{"character", character}, {"level", level}};
  Merge(values, additionalParams);
  TrackEvent("level_up", values);
}

void TrackingManager::StandardPostScore(const std::string& character, int level, int64_t score,
                                        const TrackingValues& additionalParams) {
  TrackingValues values = {{"character", character}, {"level", level}, {"score", score}};
  Merge(values, additionalParams);
  TrackEvent("post_score", values);
}

void TrackingManager::StandardEarnVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                                  const TrackingValues& additionalParams) {
  TrackingValues values = {{"virtual_currency_name", type}, {"value", amount}, {"reason", reason}};
  Merge(values, additionalParams);
  // Checked after the merge, so that a max_level given by the game stays.
  if (!values.Contains("max_level")) values.Set("max_level", Preferences::GetInt(MAX_LEVEL));
  TrackEvent("earn_virtual_currency", values);
}

void TrackingManager::StandardSpendVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                                   const TrackingValues& additionalParams) {
  TrackingValues values = {{"virtual_currency_name", type}, {"value", amount}, {"item_name", reason}};
  Merge(values, additionalParams);
  if (!values.Contains("max_level")) values.Set("max_level", Preferences::GetInt(MAX_LEVEL));
  TrackEvent("spend_virtual_currency", values);
}

void TrackingManager::StandardSelectContent(const std::string& contentType, const std::string& itemId,
                                            const TrackingValues& additionalParams) {
  TrackingValues values = {{"content_type", contentType}, {"item_id", itemId}};
  Merge(values, additionalParams);
  TrackEvent("select_content", values);
}

// The event goes out first and the preferences change after it; from then on purchases, ad revenue
// and coins are reported with this level.
void TrackingManager::StandardLevelStart(int currentLevel, const std::string& currentMode, const TrackingValues& additionalParams) {
  TrackingValues values = {{"level", currentLevel}, {"level_mode", currentMode}};
  Merge(values, additionalParams);
  TrackEvent("level_start", values);
  Preferences::SetInt(LEVEL, currentLevel);
  // Only ever rises: after level 30, a replay of level 8 still leaves 30.
  Preferences::SetInt(MAX_LEVEL, std::max(Preferences::GetInt(MAX_LEVEL), currentLevel));
  Preferences::SetText(MODE, currentMode);
  // Gets the maximum, not the current level, and so has to come after it is updated.
  Preferences::SetInt(APromoManager::LEVEL_KEY, Preferences::GetInt(MAX_LEVEL));
  // The pair to the call in StandardLevelEnd: false while a level runs, true once it has ended.
  // Without an AdsManager the step is skipped.
  if (AdsManager::IsInstanceValid()) AdsManager::I->SetSafeState(false);
}

// Leaves the level and mode in the preferences, so what is sold or shown between two levels counts
// for the last one started.
void TrackingManager::StandardLevelEnd(int currentLevel, const std::string& currentMode, bool success,
                                       const TrackingValues& additionalParams) {
  TrackingValues values = {{"level", currentLevel}, {"level_mode", currentMode}, {"success", success}};
  Merge(values, additionalParams);
  TrackEvent("level_end", values);
  RequestATTracking(0);
  if (AdsManager::IsInstanceValid()) AdsManager::I->SetSafeState(true);
}
