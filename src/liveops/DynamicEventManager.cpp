/*
 * Collects the event managers found among this object's children into a registry by type, and
 * passes on to them what happens in levels, accounts and the network. Awake fills the registry
 * before it subscribes, and the handlers then loop over a fresh list of its entries. The level
 * handlers first check whether the level counts, then let each event react or, after a win that
 * doesn't count for it, clear its count. At the start of a run, saved events are led back through
 * HandleEvent with the line stored on the device, ahead of the calendar's answer.
 */
#include "liveops/DynamicEventManager.h"

#include "config/ProfileConfig.h"
#include "config/RewardKeepers.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Clock.h"
#include "framework/core/HandIn.h"
#include "framework/core/SavedRecords.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "liveops/EventRemoteConfigManager.h"
#include "liveops/FormerWindows.h"
#include "liveops/LevelEventCollect.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/transport/InternetChecker.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"
#include "player/PuzzleState.h"
#include "startup/GameManager.h"

FIELDS_OF(DynamicEventManager)

// What others ask of whichever event it concerns.
static const HandIn answersOfAll = [] {
  using Kind = ePrimitiveRewardType;
  // These lambdas capture nothing: the events are looked up at each call, not when the slots are
  // filled.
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
  for (BaseDynamicEvent* event : object->GetAllInChildren<BaseDynamicEvent>(true)) registerDict.Set(event->EventType(), event);
  LevelEvents::OnLevelPreLoad.Add(this, &DynamicEventManager::OnLevelPreload);
  LevelEvents::OnPreWin.Add(this, &DynamicEventManager::OnPreWin);
  GameManager::OnWin.Add(this, &DynamicEventManager::OnLevelWon);
  LevelEvents::OnLose.Add(this, &DynamicEventManager::OnLevelLost);
  LevelEvents::OnExit.Add(this, &DynamicEventManager::OnLevelLost);
  InternetChecker::OnInternetStatusChanged.Add(this, &DynamicEventManager::OnInternetStatusChanged);
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &DynamicEventManager::OnSyncDataFromCloud);
  DynamicLiveOpsManager::OnEventSegmentDataReady.Add(this, &DynamicEventManager::OnSegmentsSettled);
  DynamicLiveOpsManager::OnEventSegmentDataFailed.Add(this, &DynamicEventManager::OnSegmentsSettled);
}

// Null while there is no manager, so callers must check the result.
BaseDynamicEvent* DynamicEventManager::GetBaseEvent(eDynamicEventType type) {
  return I ? I->registerDict.Get(type).Get() : nullptr;
}

// The list is a copy, so an event that changes the registry during a callback doesn't upset the
// loop that called it. The pointers are not owned.
std::vector<BaseDynamicEvent*> DynamicEventManager::GetListBaseEvent() const {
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
  for (BaseDynamicEvent* event : GetListBaseEvent()) event->RegisterSaveData();
  SavedRecords::LeaveWithDevice(EventRemoteConfigManager::SAVE_NAME);
  FormerWindows::RegisterSaveData();
}

void DynamicEventManager::OnSyncDataFromCloud() {
  for (BaseDynamicEvent* event : GetListBaseEvent()) event->CheckSyncData();
}

// ---- Levels

void DynamicEventManager::OnPreWin() {
  if (!LevelEventCollect::CanCollect()) return;
  for (BaseDynamicEvent* event : GetListBaseEvent())
    if (event->IsAvailable()) event->OnPreWin();
}

void DynamicEventManager::OnLevelWon() {
  if (!LevelEventCollect::CanCollect()) return;
  bool isFirstTry = LevelUnlockData::I->GetWinFirstTry(LevelStatus::Now().LevelIndex - 1);
  bool isTooLate = false, hasMissed = false;  // for what he has gathered: the event has ended, or the network has gone
  for (BaseDynamicEvent* event : GetListBaseEvent()) {
    // An event that doesn't count this win is asked for what was gathered before its count is set
    // to 0. One that is still available sets hasMissed, any other sets isTooLate.
    if (LevelEventCollect::CountsWins(*event)) {
      event->OnLevelWon(isFirstTry);
      continue;
    }
    (event->IsAvailable() ? hasMissed : isTooLate) |= event->HasGathered();
    LevelEventCollect::SetCollect(event->EventType(), 0);  // the result shows only what has counted
  }
  // At most one message is shown. If one event has ended and another lacks the network, both with
  // something gathered, only the ended one is told of.
  if (isTooLate) TextFlyPopup::Show({.term = "EventEndedBeforeWin_Name"});
  else if (hasMissed) TextFlyPopup::Show({.term = "EventsNeedInternet_Name"});
}

void DynamicEventManager::OnLevelLost() {
  // This also runs when a level is left, so a level that is already won must not be counted as
  // lost here.
  if (!LevelEventCollect::CanCollect() || LevelStatus::Now().IsWin()) return;
  for (BaseDynamicEvent* event : GetListBaseEvent())
    if (event->IsAvailable()) event->OnLevelLost();
}

void DynamicEventManager::OnLevelsLeft() {
  for (BaseDynamicEvent* event : GetListBaseEvent()) {
    event->OnLevelsLeft();
    // EventInfo is checked first, since an event that has no line yet is in the list too.
    if (event->EventInfo && event->CanDownLoadDLCTextureNow()) event->DownloadContentDLC();  // it may have failed before
  }
}

// Only levels that bring the player further count for his events.
void DynamicEventManager::OnLevelPreload() {
  if (PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal)
    for (BaseDynamicEvent* event : GetListBaseEvent()) event->OnLevelStart();
  // With 41 as the highest level played, LevelIndex 42 passes (42 - 1 = 41), while a replay with
  // LevelIndex 30 gives 29 and stops here. OnLevelStart above is not bound by this.
  if (LevelStatus::Now().LevelIndex - 1 != GameData::I->MaxLevelPlayed()) return;
  for (BaseDynamicEvent* event : GetListBaseEvent())
    if (event->IsAvailable()) event->CountPlay();
}

// ---- From the last run

Task<> DynamicEventManager::UpdateDynamicEventFromSave() {
  isFinishUpdateFromSave = false;
  for (BaseDynamicEvent* event : GetListBaseEvent()) {
    eDynamicEventType type = event->EventType();
    if (event->CurrentEventId().empty() || DynamicLiveOpsManager::IsLiveOpsEvent(type)) continue;
    // The saved id names a window, but lines are stored by their plain id, so the window's part is
    // cut off for the search.
    EventInfoData saved{type, DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(
                                  type, DynamicEventInfo::IdTimeModeToNormalId(event->CurrentEventId()))};
    if (!saved.eventInfo) continue;
    // The device's clock may be wrong: which window it is stays as it was until the server tells the time.
    saved.eventInfo->ForceIdTimeMode = event->CurrentEventId();
    // With this mark HandleEvent applies the line without first waiting for its tables. RunsByLine
    // also never takes an event loaded from the save as up to date, so the calendar's line is
    // applied later even if it is identical.
    saved.isLoadFromSave = true;
    // Not awaited, so one event's slow download doesn't hold up the next.
    HandleEvent(saved);
  }
  // The limit covers all events together. Once it has passed, the flag below is set even if
  // downloads are still going on.
  double end = Clock::SinceStart() + WAIT_TIME;
  co_await Until([end] { return !DynamicEventConfigHandler::I->IsDownloading() || Clock::SinceStart() > end; });
  isFinishUpdateFromSave = true;
}
