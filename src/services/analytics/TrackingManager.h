// TrackingManager.h: tells the analytics service what happens in the game.
#pragma once
#include "engine/core/Map.h"
#include "framework/core/Singleton.h"
#include "services/ads/AdsType.h"

using TrackingValues = Map<std::string, std::string>;

class TrackingManager : public SingletonMono<TrackingManager> {
  FIELDS(TrackingManager)

  bool IsInited() const { return true; }
  std::string AttributionId() const { return ""; }
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters = {});
  // Rules for events of the attribution service, as JSON.
  void UpdateCustomRuleData(const std::string& data) {}
  // How long a menu was open, in seconds.
  virtual void TrackMenuActiveTime(const std::string& menuName, float time);

  // ---- Ads
  void TrackAdsReady(AdsType type, const TrackingValues& parameters) {}
  void TrackAdsView(AdsType type, const TrackingValues& parameters) {}
  void TrackAdsClick(AdsType type) {}
  void TrackAdsRewardSkip(const TrackingValues& parameters = {}) {}
  void TrackAdsDownloadFail(AdsType type, const std::string& errorCode, const std::string& errorMessage) {}
  void TrackAdsShowFail(AdsType type, const std::string& errorCode, const std::string& errorMessage) {}
  void TrackAdsRevenue(AdsType type, double revenue, const std::string& network, const std::string& currency,
                       const std::string& adPlatform, const std::string& adUnitName, const std::string& adFormat,
                       const std::string& placement) {}

  // ---- Purchases
  void TrackIAPClick(const std::string& packageId, const std::string& location) {}
  void TrackIAPPurchase(const std::string& packageId, const std::string& transactionId, const std::string& location) {}
};
