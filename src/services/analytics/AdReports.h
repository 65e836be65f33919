// AdReports.h: tells statistics what becomes of an ad: it is asked for, loaded, shown, tapped, and paid. This is a part of
// TrackingManager:
//
//   TrackingManager::I->TrackAdsView(AdsType::Banner, {{"location", "home"}});
#pragma once
#include "services/ads/AdsType.h"
#include "services/analytics/TrackingValues.h"

// What the ad platform pays for showing an ad.
struct AdRevenue {
  double revenue = 0;
  std::string network, currency, adPlatform, adUnitName, adFormat, placement;
};

class AdReports {
 public:
  void TrackAdsReady(AdsType type, const TrackingValues& parameters);
  void TrackAdsView(AdsType type, const TrackingValues& parameters);
  void TrackAdsClick(AdsType type);
  void TrackAdsRewardSkip(TrackingValues parameters = {});
  void TrackAdsDownloadFail(AdsType type, const std::string& errorCode, const std::string& errorMessage);
  void TrackAdsShowFail(AdsType type, const std::string& errorCode, const std::string& errorMessage);
  void TrackAdsRevenue(AdsType type, const AdRevenue& paid);
  // The values of the last request for a rewarded video, which is an ad that the player watches for a gift.
  const std::optional<TrackingValues>& RewardAdsTrackingCacheData() const { return rewardAdsTrackingCacheData; }

 private:
  std::optional<TrackingValues> rewardAdsTrackingCacheData;
};
