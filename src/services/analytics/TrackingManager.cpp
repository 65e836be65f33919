// TrackingManager.cpp: starts the services, and sends events to them, or keeps these until that is possible.
#include "services/analytics/TrackingManager.h"

#include <cmath>

#include "config/remote/ServiceAppInstance.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Preferences.h"
#include "framework/core/FrameworkGlobalConfig.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/util/Utility.h"
#include "services/analytics/AttributionAnalytics.h"
#include "services/analytics/LocalAnalytics.h"
#include "services/analytics/PrimaryAnalytics.h"
#include "services/analytics/SecondaryAnalytics.h"
#include "services/phone/AnalyticsService.h"

FIELDS_OF(TrackingManager, TrackCostCenter, customRuleData)

// The key is secret, so the environment holds it.
static std::string AttributionKey() {
  // getenv gives null for an unset variable, from which no std::string may be made; the key is
  // then empty.
  const char* set = std::getenv("ROLLIX_ATTRIBUTION_KEY");
  return set ? set : "";
}

// ---- Starting

void TrackingManager::Awake() { CanvasManager::OnTimedMenuCloses.Add(this, &TrackingManager::OnTimedMenuCloses); }

void TrackingManager::Start() {
  if (FrameworkGlobalConfig::I) FrameworkGlobalConfig::I->CheckTester();
  InitTracking();
  UpdateCustomRuleData(customRuleData);
}

void TrackingManager::OnTimedMenuCloses(const BaseUIMenu& menu) { TrackMenuActiveTime(menu.UIIdentifier, menu.MenuActiveTime); }

// Fills two groups of services. The attribution service alone forms the limited one. The usual
// group is either the local service for developers, which is ready at once, or the secondary and
// primary services, whose events wait until CRWaitForInstallationId has its answer.
void TrackingManager::InitTracking() {
  auto attribution = std::make_unique<AttributionAnalytics>();
  attribution->Init({AttributionKey(), DeviceInfo::AppId()});
  attributionId = attribution->UDID();
  LimitedAnalytics.push_back(std::move(attribution));

  auto developers = std::make_unique<LocalAnalytics>();
  developers->Init();
  if (developers->InitSuccess) {
    // The routine has to be started before the pointer is moved into the list, which leaves
    // developers empty.
    StartRoutine(developers->CRPostEventThread());
    Analytics.push_back(std::move(developers));
    isTrackingReady = true;
  } else {
    Analytics.push_back(std::make_unique<SecondaryAnalytics>());
    Analytics.push_back(std::make_unique<PrimaryAnalytics>());
    for (const auto& service : Analytics) Guarded("an analytics service", [&] { service->Init(); });
    // Brings back what an earlier run left unsent; SendOfflineEvents sends it later.
    offlineEventData.LoadOfflineEvent();
  }
  isInited = true;
  StartRoutine(CRWaitForInstallationId());
  TrackFirstLaunch();
}

Routine TrackingManager::CRWaitForInstallationId() {
  // The saved id serves until the service names the current one.
  primaryInstallationId = Preferences::GetText("FirebaseID");
  co_await Until([] { return ServiceAppInstance::HasInstance(); });
  primaryInstallationId = co_await AnalyticsService::I->InstallationId();
  Preferences::SetText("FirebaseID", primaryInstallationId);
  // With the local service events already flow, so there is nothing to release.
  if (!isTrackingReady) SendOfflineEvents();
  SendFirstProperties();
}

void TrackingManager::SendOfflineEvents() {
  // Set before the loop, or else TrackEvent would put each event back into the store.
  isTrackingReady = true;
  for (const OfflineEvent& event : offlineEventData.TakeAll()) {
    // A normal event meets the rules and gets its ids only now, since TrackEvent stores it
    // untouched.
    if (event.normal) TrackEvent(event.eName, event.GetParams());
    else TrackLimitedEvent(event.eName, event.GetParams());
  }
}

void TrackingManager::SendFirstProperties() {
  constexpr const char* SENT_KEY = "FirebaseFirstEvent";  // a preference, in which one bit says that this was sent
  constexpr int PROPERTIES = 1;
  const int sent = Preferences::GetInt(SENT_KEY);
  if (sent & PROPERTIES) return;
  Guarded("the player's properties", [] {
    PrimaryAnalytics::SetUserProperty("userType", "Free");
    PrimaryAnalytics::SetUserProperty("newUserVersion", DeviceInfo::AppVersion());
    PrimaryAnalytics::SetUserProperty("totalPaid", std::to_string(std::lrint(Preferences::GetFloat("total_iap"))));
    PrimaryAnalytics::SetUserProperty("totalPurchase", std::to_string(Preferences::GetInt("purchase_time")));
  });
  // Sets its own bit and keeps others: 0 becomes 1, and 2 would become 3.
  Preferences::SetInt(SENT_KEY, sent | PROPERTIES);
}

// Returns true only on the first launch. The preference is set after the events have been handed
// over, or stored if tracking isn't ready.
bool TrackingManager::TrackFirstLaunch() {
  if (Preferences::GetInt("FIRST_LAUNCH")) return false;
  TrackEvent("FIRST_LAUNCH");
  TrackHardwareInfo();
  Preferences::SetInt("FIRST_LAUNCH", 1);
  if (Preferences::GetText("FIRST_VERSION").empty()) Preferences::SetText("FIRST_VERSION", DeviceInfo::AppVersion());
  return true;
}

void TrackingManager::TrackHardwareInfo() {
  HardwareInfo device = Utility::GetHardwareInfo();
  TrackEvent("HARDWAREINFO", {{"soc", device.soc}, {"gpu", device.gpu}, {"ram", device.ram}});
}

// ---- Events

void TrackingManager::TrackEvent(const std::string& eventName, const TrackingValues& parameters) {
  if (!isTrackingReady) return offlineEventData.AddEvent(true, eventName, parameters);
  // Rules see the values without the ids. A matching rule sends its own event to the limited
  // services, without any values.
  if (const std::vector<CustomRuleEvent>* rules = customRuleEventList.Find(eventName))
    for (const CustomRuleEvent& rule : *rules)
      if (rule.ProcessEvent(parameters)) TrackLimitedEvent(rule.appsflyerEventName);
  TrackingValues withIds = parameters;
  AddInstallationIds(withIds);
  Send(Analytics, eventName, withIds);
}

// An id that isn't known yet is left out; the primary one may arrive after the first events.
void TrackingManager::AddInstallationIds(TrackingValues& parameters) const {
  if (!attributionId.empty()) parameters.Set("appsflyer_id", attributionId);
  if (!primaryInstallationId.empty()) parameters.Set("af_firebase_id", primaryInstallationId);
}

void TrackingManager::TrackLimitedEvent(const std::string& eventName, const TrackingValues& parameters) {
  if (isTrackingReady) Send(LimitedAnalytics, eventName, parameters);
  else offlineEventData.AddEvent(false, eventName, parameters);
}

void TrackingManager::Send(const Services& services, const std::string& eventName, const TrackingValues& parameters) {
  for (const auto& service : services) {
    // Caught for each service on its own, so one that fails doesn't keep the event from the rest.
    try {
      service->TrackEvent(eventName, parameters);
    } catch (const std::exception& error) {
      // Only the first failure of a service is logged; it still gets later events.
      if (std::ranges::count(failed, service.get()) > 0) continue;
      failed.push_back(service.get());
      Log::Warning(std::string("an analytics service fails: ") + error.what());
    }
  }
}

void TrackingManager::UpdateCustomRuleData(const std::string& data) {
  std::vector<CustomRuleEvent> rules;
  // Text that can't be read leaves the old rules in force, while an empty text removes them all.
  if (!data.empty() && !Guarded("the rules for events", [&] { Json::ReadItems(data, rules); })) return;
  customRuleEventList.Clear();
  // A rule that can't be built is dropped. Several rules may wait for the same event.
  for (CustomRuleEvent& rule : rules)
    if (rule.Build()) customRuleEventList[rule.eventName].push_back(rule);
}

// Saves on leaving and on return alike. The system may end a paused app without notice, and then
// this is what LoadOfflineEvent finds.
void TrackingManager::OnApplicationPause(bool paused) { offlineEventData.SaveOfflineEvent(); }
