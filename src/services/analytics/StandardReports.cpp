// StandardReports.cpp: names the standard events, and puts together their values.
#include "services/analytics/StandardReports.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/files/Preferences.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/PrimaryAnalytics.h"
#include "services/analytics/TrackingManager.h"
#include "services/promo/APromoManager.h"
#include "services/store/IAPManager.h"

// The highest level that StandardLevelStart has been given. It is reported with coins.
static constexpr const char* MAX_LEVEL = "firebase_maxlevel";  // a preference

// All standard events leave through here. The values are a copy, so the caller's stay as they are.
// The additional ones are set afterwards, which lets a game replace a standard value by giving the
// same key.
static void Report(const char* eventName, TrackingValues values, const TrackingValues& additionalParams = {}) {
  for (const auto& [key, value] : additionalParams) values.Set(key, value);
  TrackingManager::I->TrackEvent(eventName, values);
}

// ---- Purchases and menus

void StandardReports::TrackIAPClick(const std::string& packageId, const std::string& location) {
  Report("IAP_CLICKED", {{"pack", packageId}, {"screen", location}});
}

// Asks for the pack twice: as it is configured, and as the store describes it. If neither is
// known, nothing is reported or counted.
void StandardReports::TrackIAPPurchase(const std::string& packageId, const std::string& transactionId,
                                       const std::string& location) {
  const PackageInfo* configured = IAPManager::I->PackageIdentifierToPackageInfo(packageId, true);
  const PackageInfo* ofStore = IAPManager::I->PackageIdentifierToPackageInfo(packageId, false);
  const PackageInfo* pack = ofStore ? ofStore : configured;
  if (!pack) return;
  // The sum grows by the configured price, even if the report shows the store's. Without a
  // configured pack the sum stays, but the count still rises by one: 4.99 and 2 purchases become
  // 4.99 and 3.
  const float total = Preferences::GetFloat("total_iap") + (configured ? float(configured->Price) : 0);
  const int count = Preferences::GetInt("purchase_time") + 1;
  Preferences::SetFloat("total_iap", total);
  Preferences::SetInt("purchase_time", count);

  const TrackingValues player = GameTracking::UserProfileParams();
  Report("iap_sdk",
         {{"value", pack->Price},
          {"currency", pack->Currency},
          {"pack", pack->StoreId()},
          {"product_id", pack->StoreId()},
          {"screen", location},
          {"total_iap", total},
          {"level", Preferences::GetInt(LEVEL)},
          {"level_mode", Preferences::GetText(MODE, "unknown")},
          {"transaction_order", count}},
         player);
  // In this report the roles are swapped: the player's values are the base, and those of the
  // purchase are set over them.
  if (TrackCostCenter)
    Report("cc_iap", player,
           {{"days_trial", 0}, {"price", pack->Price}, {"currency", pack->Currency}, {"transaction_id", transactionId}});
  // Comes last, when both reports are already out. The sum is rounded to a whole number, so 7.48
  // is set as "7".
  Guarded("the player's properties", [&] {
    PrimaryAnalytics::SetUserProperty("totalPaid", std::to_string(std::lrint(total)));
    PrimaryAnalytics::SetUserProperty("totalPurchase", std::to_string(count));
    PrimaryAnalytics::SetUserProperty("userType", "Paid");
  });
}

void StandardReports::TrackMenuActiveTime(const std::string& menuName, float time, const TrackingValues& additionalParams) {
  Report("MENU", {{"name", menuName}, {"time", time}}, additionalParams);
}

// ---- Levels, scores and coins

void StandardReports::StandardTutorialBegin(const TrackingValues& additionalParams) { Report("tutorial_begin", additionalParams); }
void StandardReports::StandardTutorialComplete(const TrackingValues& additionalParams) {
  Report("tutorial_complete", additionalParams);
}

void StandardReports::StandardLevelUp(const std::string& character, int level, const TrackingValues& additionalParams) {
  Report("level_up", {{"character", character}, {"level", level}}, additionalParams);
}

void StandardReports::StandardPostScore(const std::string& character, int level, int64_t score,
                                        const TrackingValues& additionalParams) {
  Report("post_score", {{"character", character}, {"level", level}, {"score", score}}, additionalParams);
}

// Fills in the saved highest level only where the caller gave none.
static TrackingValues WithMaxLevel(TrackingValues values) {
  if (!values.Contains("max_level")) values.Set("max_level", Preferences::GetInt(MAX_LEVEL));
  return values;
}

void StandardReports::StandardEarnVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                                  const TrackingValues& additionalParams) {
  Report("earn_virtual_currency", {{"virtual_currency_name", type}, {"value", amount}, {"reason", reason}},
         WithMaxLevel(additionalParams));
}

// The reason travels as item_name here, while earning calls it reason.
void StandardReports::StandardSpendVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                                   const TrackingValues& additionalParams) {
  Report("spend_virtual_currency", {{"virtual_currency_name", type}, {"value", amount}, {"item_name", reason}},
         WithMaxLevel(additionalParams));
}

void StandardReports::StandardSelectContent(const std::string& contentType, const std::string& itemId,
                                            const TrackingValues& additionalParams) {
  Report("select_content", {{"content_type", contentType}, {"item_id", itemId}}, additionalParams);
}

// The preferences written here feed later reports: TrackIAPPurchase reads the level and mode,
// WithMaxLevel the highest level.
void StandardReports::StandardLevelStart(int currentLevel, const std::string& currentMode, const TrackingValues& additionalParams) {
  Report("level_start", {{"level", currentLevel}, {"level_mode", currentMode}}, additionalParams);
  Preferences::SetInt(LEVEL, currentLevel);
  // Going back to an old level doesn't lower the maximum: with 12 saved, a start of level 5 leaves
  // 12.
  Preferences::SetInt(MAX_LEVEL, std::max(Preferences::GetInt(MAX_LEVEL), currentLevel));
  Preferences::SetText(MODE, currentMode);
  // Must follow the line that updates the maximum, since it passes on that value and not the
  // current level.
  Preferences::SetInt(APromoManager::LEVEL_KEY, Preferences::GetInt(MAX_LEVEL));
  if (AdsManager::IsInstanceValid()) AdsManager::I->SetSafeState(false);
}

// The saved level and mode are left alone, so a purchase after the level still names the level
// started last.
void StandardReports::StandardLevelEnd(int currentLevel, const std::string& currentMode, bool success,
                                       const TrackingValues& additionalParams) {
  Report("level_end", {{"level", currentLevel}, {"level_mode", currentMode}, {"success", success}}, additionalParams);
  TrackingManager::I->RequestATTracking(0);
  if (AdsManager::IsInstanceValid()) AdsManager::I->SetSafeState(true);
}
