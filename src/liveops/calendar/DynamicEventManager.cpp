// DynamicEventManager.cpp: the list of managers, and events that go on from the last run.
#include "liveops/calendar/DynamicEventManager.h"

#include "config/players/ProfileConfig.h"
#include "config/rewards/RewardKeepers.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Clock.h"
#include "framework/core/HandIn.h"
#include "framework/core/SavedRecords.h"
#include "liveops/FormerWindows.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "online/accounts/AuthenManager.h"
#include "services/server/InternetChecker.h"

FIELDS_OF(DynamicEventManager)

// Lower floors of the code ask these questions. Each is passed on to all events until one of them says yes.
static const HandIn answersOfAll = [] {
  using Kind = ePrimitiveRewardType;
  // TakeReward may change the event, so stopping at the first yes matters: no second event gets
  // the same reward.
  RewardKeepers::TakeForEvent = [](const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) {
    return DynamicEventManager::Any([&](BaseDynamicEvent& event) { return event.TakeReward(reward, locationType, reason); });
  };
  ProfileCondition::IsOffered = [](Kind type, int id) {
    return DynamicEventManager::Any([=](const BaseDynamicEvent& event) { return event.OffersLook(type, id); });
  };
  ProfileCondition::IsGiven = [](Kind type, int id) {
    return DynamicEventManager::Any([=](const BaseDynamicEvent& event) { return event.HasGivenLook(type, id); });
  };
};

// ---- Managers

void DynamicEventManager::Awake() {
  ManualSingletonMono::Awake();
  // The managers are registered before anything is listened to, since the handlers below reach
  // them through registerDict and would find nobody in an empty one.
  for (BaseDynamicEvent* event : object->GetAllInChildren<BaseDynamicEvent>(true)) registerDict.Set(event->EventType(), event);
  levels.Listen();
  alarm.OnDue.Add(this, &DynamicEventManager::HandleAllEventList);
  InternetChecker::OnInternetStatusChanged.Add(this, &DynamicEventManager::OnInternetStatusChanged);
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &DynamicEventManager::OnSyncDataFromCloud);
  DynamicLiveOpsManager::OnEventSegmentDataReady.Add(this, &DynamicEventManager::OnSegmentsSettled);
  // A failure settles the question just as an answer does. Without this, a choice that needs
  // segments would wait the full WAIT_TIME in WaitForAnswers whenever they can't be had.
  DynamicLiveOpsManager::OnEventSegmentDataFailed.Add(this, &DynamicEventManager::OnSegmentsSettled);
}

BaseDynamicEvent* DynamicEventManager::GetBaseEvent(eDynamicEventType type) {
  // Null also as long as this manager itself doesn't exist, so callers need no check of their own
  // for that.
  return I ? I->registerDict.Get(type).Get() : nullptr;
}

std::vector<BaseDynamicEvent*> DynamicEventManager::GetListBaseEvent() const {
  // The list is a new one, so a caller may reorder it without touching the registry, as
  // HandleChosenLines does to put RemoteConfig first.
  std::vector<BaseDynamicEvent*> events;
  for (const auto& [type, event] : registerDict)
    if (event) events.push_back(event);
  return events;
}

std::string DynamicEventManager::GetBaseEventId(eDynamicEventType type) {
  const BaseDynamicEvent* event = GetBaseEvent(type);
  return event ? event->CurrentEventId() : "";
}

void DynamicEventManager::RegisterAllEventList() {
  ForEach([](BaseDynamicEvent& event) { event.RegisterSaveData(); });
  SavedRecords::LeaveWithDevice(EventRemoteConfigManager::SAVE_NAME);
  FormerWindows::RegisterSaveData();
}

void DynamicEventManager::OnSyncDataFromCloud() {
  ForEach([](BaseDynamicEvent& event) { event.CheckSyncData(); });
}

void DynamicEventManager::OnLevelsLeft() {
  ForEach([](BaseDynamicEvent& event) {
    event.OnLevelsLeft();
    if (event.EventInfo) event.FetchPictures();  // An earlier attempt may have failed.
  });
}

// ---- From the last run

Task<> DynamicEventManager::UpdateDynamicEventFromSave() {
  // UpdateDynamicEvent waits for this flag before it downloads the calendar, so that new lines
  // don't reach events that are still being put back into their windows.
  hasRestoredEvents = false;
  for (const BaseDynamicEvent* event : GetListBaseEvent()) {
    const eDynamicEventType type = event->EventType();
    const std::string& window = event->CurrentEventId();
    const bool isRestoredElsewhere = DynamicLiveOpsManager::IsLiveOpsEvent(type);  // OfferRules::TryLoadSaveEvent does it.
    if (window.empty() || isRestoredElsewhere) continue;
    // The device is asked by the id of the line, not of the window: "spin___DAILY_20250312" is
    // looked up as "spin".
    const std::string line = DynamicEventInfo::IdTimeModeToNormalId(window);
    EventInfoData saved{type, DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(type, line)};
    if (!saved.eventInfo) continue;
    // The device's clock may be wrong, so the event stays in its window until the server tells the time.
    saved.eventInfo->ForceIdTimeMode = window;
    // With this, HandleEvent applies the line at once. Otherwise an event that has run would first
    // wait for its tables to be fetched.
    saved.isLoadFromSave = true;
    // Not awaited, so one event's slow tables don't hold up the next. The wait below covers the
    // downloads of all of them together.
    HandleEvent(saved);
  }
  // If the loop ends 4 seconds after the start, the wait is given up once 14 seconds have passed.
  // The flag is set even then, or a download that hangs would keep the calendar away for good.
  const double giveUpTime = Clock::SinceStart() + WAIT_TIME;
  co_await Until([giveUpTime] { return !DynamicEventConfigHandler::I->IsDownloading() || Clock::SinceStart() > giveUpTime; });
  hasRestoredEvents = true;
}
