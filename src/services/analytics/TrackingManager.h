// TrackingManager.h: tells the analytics services what happens in the game. Most events have a call of their own in
// GameTracking.h.
//
//   TrackingManager::I->TrackEvent("MENU_TIME", {{"name", "shop"}, {"time", 12.5f}});
//
// Until the services know this installation, events wait; they are saved when the player leaves. A service that fails
// disturbs neither the others nor the game.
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
  bool TrackCostCenter = false;  // purchases are also told to those who count the money
  std::string customRuleData;    // rules that hold until others come from outside

  bool IsInited() const { return isInited; }
  bool IsTrackingReady() const { return isTrackingReady; }
  const std::string& AttributionId() const { return attributionId; }
  const std::string& PrimaryInstallationId() const { return primaryInstallationId; }

  // ---- Events. The ids of this installation are added to the values, also to the caller's own.
  void TrackEvent(const std::string& eventName, TrackingValues& parameters);
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters = {});
  const std::vector<OfflineEvent>& WaitingEvents() const { return offlineEventData.events; }
  // For the attribution service alone.
  void TrackLimitedEvent(const std::string& eventName, const TrackingValues& parameters = {});
  // Rules for events of the attribution service, as a JSON list; see CustomRuleEvent.h. Empty text: none.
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
  // What was said of the last video that was asked for.
  const std::optional<TrackingValues>& RewardAdsTrackingCacheData() const { return rewardAdsTrackingCacheData; }

  // ---- .Standard: purchases and menus
  void TrackIAPClick(const std::string& packageId, const std::string& location);
  void TrackIAPPurchase(const std::string& packageId, const std::string& transactionId, const std::string& location);
  // How long a menu was open, in seconds.
  void TrackMenuActiveTime(const std::string& menuName, float time, const TrackingValues& additionalParams = {});

  // ---- .Standard: what every game tells in the same words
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

  // ---- The player's permission to be tracked. Phones that ask for it are not served yet.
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

  Services Analytics, LimitedAnalytics;
  std::vector<const IAnalytic*> failed;                                // those whose first failure is in the log
  Map<std::string, std::vector<CustomRuleEvent>> customRuleEventList;  // by the event that they watch
  std::string attributionId, primaryInstallationId;
  bool isInited = false, isTrackingReady = false, hasNewOfflineEvent = false, hasRequestATT = false;
  OfflineEventHandler offlineEventData;
  std::optional<TrackingValues> rewardAdsTrackingCacheData;
};
