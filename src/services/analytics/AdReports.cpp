// AdReports.cpp: names the events about ads, and puts together their values.
#include "services/analytics/AdReports.h"

#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "services/analytics/TrackingManager.h"

// The manager must exist before anything is reported, because the pointer is used without a check.
static TrackingManager& Manager() { return *TrackingManager::I; }

static bool IsForReward(AdsType type) { return type == AdsType::RewardedVideo || type == AdsType::InterstitialRewardedVideo; }

// "ADS_REWARD_CLICK"
static std::string NameOfEvent(AdsType type, const char* what) {
  // Only the two kinds with a reward get names of their own. Other kinds use the enum's name, as
  // in "ADS_BANNER_LOADFAIL".
  std::string name = Text::Upper(NameOf(type));
  if (type == AdsType::RewardedVideo) name = "REWARD";
  if (type == AdsType::InterstitialRewardedVideo) name = "REWARD_INTERSTITIAL";
  return "ADS_" + name + "_" + what;
}

// Leaves out a value that isn't known.
static void SetKnown(TrackingValues& values, const char* key, const std::string& value) {
  if (!value.empty()) values.Set(key, value);
}

// The services take only short texts, so a long message is cut into several values: message, message2, and so on.
static TrackingValues ErrorValues(const std::string& errorCode, const std::string& errorMessage) {
  // Lengths are in bytes. With 15 pieces of 95, nothing beyond the first 1425 bytes is sent.
  constexpr size_t LENGTH = 95, PIECES = 15;
  TrackingValues values = {{"error", errorCode.empty() ? "unknown" : errorCode}};
  // A message of exactly 95 bytes still goes out whole, under the single key. An empty one becomes
  // "unknown".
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

void AdReports::TrackAdsReady(AdsType type, const TrackingValues& parameters) {
  // Kept from the request on, so that a video which is skipped before any view can still be
  // reported with its values.
  if (type == AdsType::RewardedVideo) rewardAdsTrackingCacheData = parameters;
  Manager().TrackEvent(NameOfEvent(type, "REQUEST"), parameters);
}

void AdReports::TrackAdsView(AdsType type, const TrackingValues& parameters) {
  // The view of any other kind clears the values of the last reward. Without this, a click on a
  // plain interstitial would be taken for one that stands in for a video.
  rewardAdsTrackingCacheData.reset();
  if (IsForReward(type)) rewardAdsTrackingCacheData = parameters;
  Manager().TrackEvent(NameOfEvent(type, "IMPRESSION"), parameters);
  if (IsForReward(type)) Manager().TrackLimitedEvent("af_ad_view_rewarded", parameters);
  if (type == AdsType::Interstitial) Manager().TrackLimitedEvent("af_ad_view_interstitial", parameters);
}

void AdReports::TrackAdsClick(AdsType type) {
  // An interstitial may have been shown in place of a rewarded video.
  const bool isInPlaceOfVideo = type == AdsType::Interstitial && rewardAdsTrackingCacheData;
  const bool isForReward = IsForReward(type) || isInPlaceOfVideo;
  // The click event itself only says Interstitial, so the kept values tell the two cases apart:
  // with them the name is "ADS_REWARD_INTERSTITIAL_CLICK", without them "ADS_INTERSTITIAL_CLICK".
  // This relies on the view being reported before the click.
  const std::string name = NameOfEvent(isInPlaceOfVideo ? AdsType::InterstitialRewardedVideo : type, "CLICK");
  // A click without a reward is sent without values, and so is one for a reward if none are kept.
  Manager().TrackEvent(name, isForReward && rewardAdsTrackingCacheData ? *rewardAdsTrackingCacheData : TrackingValues());
  Manager().TrackLimitedEvent("af_ad_click", {{"af_adrev_ad_type", type}});
}

void AdReports::TrackAdsRewardSkip(TrackingValues parameters) {
  const TrackingValues unknown = {{"location", "unknown"}, {"type", "unknown"}};
  // The kept values win over the caller's: a kept location "shop" replaces another location in
  // `parameters`. They aren't cleared here, so a later report can use them again.
  for (const auto& [key, value] : rewardAdsTrackingCacheData.value_or(unknown)) parameters.Set(key, value);
  Manager().TrackEvent("ADS_REWARD_SKIP", parameters);
}

void AdReports::TrackAdsDownloadFail(AdsType type, const std::string& errorCode, const std::string& errorMessage) {
  Manager().TrackEvent(NameOfEvent(type, "LOADFAIL"), ErrorValues(errorCode, errorMessage));
}
void AdReports::TrackAdsShowFail(AdsType type, const std::string& errorCode, const std::string& errorMessage) {
  Manager().TrackEvent(NameOfEvent(type, "SHOWFAIL"), ErrorValues(errorCode, errorMessage));
}

// Reports one payment as several events, each with keys of its own. All of them carry the same
// amount, so adding them up would count the payment more than once.
void AdReports::TrackAdsRevenue(AdsType type, const AdRevenue& paid) {
  TrackingValues value = {{"value", paid.revenue}};
  SetKnown(value, "network", paid.network);
  SetKnown(value, "currency", paid.currency);
  // This name is built from the enum's name directly, not by NameOfEvent, so a rewarded video
  // doesn't appear as "REWARD" here.
  Manager().TrackEvent("ADS_" + Text::Upper(NameOf(type)) + "_ADVALUE", value);

  // These keys are always sent, even with an empty network or placement. Only the currency gets a
  // default, while the events around this one leave it out or pass it on as it is. Level and mode
  // come from the saved preferences, since the payment doesn't know them.
  Manager().TrackEvent("ad_revenue_sdk", {{"ad_format", Text::Lower(NameOf(type))},
                                          {"value", paid.revenue},
                                          {"currency", paid.currency.empty() ? "USD" : paid.currency},
                                          {"level", Preferences::GetInt(StandardReports::LEVEL)},
                                          {"level_mode", Preferences::GetText(StandardReports::MODE, "unknown")},
                                          {"placement", paid.placement},
                                          {"ad_network", paid.network}});

  TrackingValues impression;
  SetKnown(impression, "ad_platform", paid.adPlatform);
  SetKnown(impression, "ad_source", paid.network);
  SetKnown(impression, "ad_unit_name", paid.adUnitName);
  SetKnown(impression, "ad_format", paid.adFormat);
  impression.Set("value", paid.revenue);
  SetKnown(impression, "currency", paid.currency);
  Manager().TrackEvent("ad_impression", impression);
  // The ids are added after the first "ad_impression" has gone out, so only the limited event of
  // that name carries them. Moving this line up would put them into both.
  Manager().AddInstallationIds(impression);
  Manager().TrackLimitedEvent("ad_impression", impression);
  Manager().TrackLimitedEvent("ad_revenue", {{"network", paid.network},
                                             {"mediation", paid.adPlatform},
                                             {"revenue", paid.revenue},
                                             {"currency", paid.currency},
                                             {"adType", type}});
}
