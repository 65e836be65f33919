// TrackingManager.h: sends events to the services that collect statistics. Most events have a function of their own in
// GameTracking.h, which knows their values.
//
//   TrackingManager::I->TrackEvent("MENU_TIME", {{"name", "shop"}, {"time", 12.5f}});
//
// Until the services know this installation, events wait, and are saved when the player leaves the game. If a service fails,
// the game and the other services go on.
#pragma once
#include "framework/core/Singleton.h"
#include "services/analytics/AdReports.h"
#include "services/analytics/CustomRuleEvent.h"
#include "services/analytics/IAnalytic.h"
#include "services/analytics/OfflineEvent.h"
#include "services/analytics/StandardReports.h"

class BaseUIMenu;

class TrackingManager : public SingletonMono<TrackingManager>, public AdReports, public StandardReports {
  FIELDS(TrackingManager)
  std::string customRuleData;  // The rules for UpdateCustomRuleData that hold until the server sends others. Set in the scene

  bool IsInited() const { return isInited; }
  bool IsTrackingReady() const { return isTrackingReady; }
  const std::string& AttributionId() const { return attributionId; }
  const std::string& PrimaryInstallationId() const { return primaryInstallationId; }

  // ---- Events
  void TrackEvent(const std::string& eventName, const TrackingValues& parameters = {});
  const std::vector<OfflineEvent>& WaitingEvents() const { return offlineEventData.events; }
  // Only the attribution service gets this event. It has just the given values, without the ids of this installation.
  void TrackLimitedEvent(const std::string& eventName, const TrackingValues& parameters = {});
  void AddInstallationIds(TrackingValues& parameters) const;
  // Takes new rules that make events of the attribution service from other events, as a JSON list: see CustomRuleEvent.h. An
  // empty text means no rules.
  void UpdateCustomRuleData(const std::string& data);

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
  void SendOfflineEvents();

  Services Analytics, LimitedAnalytics;
  std::vector<const IAnalytic*> failed;                                // Only the first failure of a service is logged.
  Map<std::string, std::vector<CustomRuleEvent>> customRuleEventList;  // the rules for each event's name
  std::string attributionId, primaryInstallationId;
  bool isInited = false, isTrackingReady = false, hasRequestATT = false;
  OfflineEventHandler offlineEventData;  // events that wait until the services know this installation
};
