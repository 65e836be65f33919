// TrackingManager.h: sends events to the services that collect statistics. Most events have a function of their own in
// GameTracking.h, which knows their values.
//
//   TrackingManager::I->TrackEvent("MENU_TIME", {{"name", "shop"}, {"time", 12.5f}});
//
// Until the services know this installation, events wait, and are saved when the player leaves the game. If a service fails,
// the game and the other services go on.
#pragma once
#include "framework/core/Singleton.h"
#include "services/ads/AdsType.h"
#include "services/analytics/CustomRuleEvent.h"
#include "services/analytics/IAnalytic.h"
#include "services/analytics/OfflineEvent.h"

class BaseUIMenu;

class TrackingManager : public SingletonMono<TrackingManager> {
  FIELDS(TrackingManager)
  // ---- Set in the scene
  bool TrackCostCenter = false;  // Each purchase is also reported for the makers' accounts.
  std::string customRuleData;    // The rules for UpdateCustomRuleData that hold until the server sends others.

  bool IsInited() const { return isInited; }
  bool IsTrackingReady() const { return isTrackingReady; }
  const std::string& AttributionId() const { return attributionId; }
  const std::string& PrimaryInstallationId() const { return primaryInstallationId; }

  // ---- Events. The first function also adds the ids of this installation to the caller's own `parameters`.
  void TrackEvent(const std::string& eventName, TrackingValues& parameters);
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters = {});
  const std::vector<OfflineEvent>& WaitingEvents() const { return offlineEventData.events; }
  // Only the attribution service gets this event.
  void TrackLimitedEvent(const std::string& eventName, const TrackingValues& parameters = {});
  // Takes new rules that make events of the attribution service from other events, as a JSON list: see CustomRuleEvent.h. An
  // empty text means no rules.
  void UpdateCustomRuleData(const std::string& data);

  // ---- .Standard: ads
  void TrackAdsReady(AdsType type, const TrackingValues& parameters);
  void TrackAdsView(AdsType type, const TrackingValues& parameters);
  void TrackAdsClick(AdsType type);
  void TrackAdsRewardSkip(TrackingValues parameters = {});
  void TrackAdsDownloadFail(AdsType type, const std::string& errorCode, const std::string& errorMessage);
  void TrackAdsShowFail(AdsType type, const std::string& errorCode, const std::string& errorMessage);
  void TrackAdsRevenue(AdsType type, double revenue, const std::string& network, const std::string& currency,
                       const std::string& adPlatform, const std::string& adUnitName, const std::string& adFormat,
                       const std::string& placement);
  // The values of the last request for a rewarded video.
  const std::optional<TrackingValues>& RewardAdsTrackingCacheData() const { return rewardAdsTrackingCacheData; }

  // ---- .Standard: purchases and menus
  void TrackIAPClick(const std::string& packageId, const std::string& location);
  void TrackIAPPurchase(const std::string& packageId, const std::string& transactionId, const std::string& location);
  // How long a menu was open, in seconds.
  void TrackMenuActiveTime(const std::string& menuName, float time, const TrackingValues& additionalParams = {});

  // ---- .Standard: events that every game reports in the same words
  void StandardTutorialBegin(const TrackingValues& additionalParams = {});
  void StandardTutorialComplete(const TrackingValues& additionalParams = {});
  void StandardLevelUp(const std::string& character, int level, const TrackingValues& additionalParams = {});
  void StandardPostScore(const std::string& character, int level, int64_t score, const TrackingValues& additionalParams = {});
  void StandardEarnVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                   const TrackingValues& additionalParams);
  void StandardSpendVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                    const TrackingValues& additionalParams);
  void StandardSelectContent(const std::string& contentType, const std::string& itemId,
                             const TrackingValues& additionalParams = {});
  void StandardLevelStart(int currentLevel, const std::string& currentMode, const TrackingValues& additionalParams = {});
  void StandardLevelEnd(int currentLevel, const std::string& currentMode, bool success,
                        const TrackingValues& additionalParams = {});

  // ---- The player's permission to be tracked. The game doesn't run on phones that need it yet
  static constexpr bool CanRequestATTracking() { return false; }
  static constexpr int GetATState() { return 0; }
  void RequestATTracking(float delay) { hasRequestATT = true; }

  void Awake() override;
  void Start() override;
  void OnApplicationPause(bool paused) override;

 private:
  void OnTimedMenuCloses(const BaseUIMenu& menu);
  using Services = std::vector<std::unique_ptr<IAnalytic>>;
  void InitTracking();
  void Send(const Services& services, const std::string& eventName, const TrackingValues& parameters);
  Routine CRWaitForInstallationId();
  void SendFirstProperties();
  bool TrackFirstLaunch();
  void TrackHardwareInfo();
  void SaveOfflineEvent();
  void LoadOfflineEvent();
  void SendOfflineEvents();

  Services Analytics, LimitedAnalytics;
  std::vector<const IAnalytic*> failed;                                // Only the first failure of a service is logged.
  Map<std::string, std::vector<CustomRuleEvent>> customRuleEventList;  // the rules for each event's name
  std::string attributionId, primaryInstallationId;
  bool isInited = false, isTrackingReady = false, hasNewOfflineEvent = false, hasRequestATT = false;
  OfflineEventHandler offlineEventData;
  std::optional<TrackingValues> rewardAdsTrackingCacheData;
};
