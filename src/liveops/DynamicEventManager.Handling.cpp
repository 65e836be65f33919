#include "liveops/DynamicEventManager.h"

#include <set>

#include "engine/core/DeviceInfo.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/StoredEvent.h"
#include "online/transport/TimeOnline.h"

// The server's list is judged again whenever some event begins. What runs already is left alone while it has not changed, and
// where it has, until its new tables are here: else levels won meanwhile would not count for it.
static bool Runs(const BaseDynamicEvent& event, const DynamicEventInfo& info) {
  return event.EventStatus() == eEventStatus::Running && !event.IsLoadFromSave && event.EventInfo->id == info.id &&
         event.CurrentEventId() == info.IdTimeMode();
}
// Some settings change without a new version: the server dresses events as the season that has begun.
static bool IsEdited(const BaseDynamicEvent& event, const DynamicEventInfo& info) {
  auto isSame = [](const DynamicEventKeyValue& a, const DynamicEventKeyValue& b) { return a.key == b.key && a.val == b.val; };
  return event.EventInfo->ver != info.ver || event.EventInfo->lastupdate != info.lastupdate ||
         !std::ranges::equal(event.EventInfo->info.keys, info.info.keys, isSame);
}

Task<> DynamicEventManager::HandleEvent(EventInfoData infoData, bool useSemaphore) {
  BaseDynamicEvent* event = GetBaseEvent(infoData.type);
  if (!event) co_return;
  if (!infoData.eventInfo) {
    event->OnNotFound();
    OnEventNotFound(infoData.type);
    co_return;
  }
  infoData.eventInfo->SetTimeModeInfo();
  if (Runs(*event, *infoData.eventInfo)) {
    if (!IsEdited(*event, *infoData.eventInfo)) co_return;
    DynamicEventInfo edited = *infoData.eventInfo;
    edited.SetCurrentInfo(event->Record().segmentName);
    bool isHere = co_await FetchTables(edited);
    if (!isHere || !Runs(*event, edited) || !IsEdited(*event, edited)) co_return;
    useSemaphore = false;  // nothing is left to wait for
  }
  event->ApplyEventInfo(*infoData.eventInfo, infoData.isLoadFromSave);
  if (!infoData.isLoadFromSave) DynamicEventConfigHandler::I->Remember(infoData.type, *infoData.eventInfo);
  co_await Lead(event, useSemaphore);
}

Task<> DynamicEventManager::ReHandleEvent(BaseDynamicEvent* event) { return Lead(event, true); }

Task<> DynamicEventManager::Lead(BaseDynamicEvent* event, bool useSemaphore) {
  if (event->CanDownLoadDLCTextureNow()) event->DownloadContentDLC();
  if (!event->CheckUnlockCondition()) {
    event->SetIsAvailable(false);
    OnEventNotUnlock(event->EventType());
    co_return;
  }
  event->HandleIfNewEvent();
  if (event->CheckEndCondition()) {
    event->OnEndEvent();
    OnEventEnded(event->EventType());
    co_return;
  }
  if (useSemaphore) co_await smpSlim.Wait();
  // Without a report nobody else would give the permit back.
  if (!event->DownloadContentEvent() && useSemaphore) smpSlim.Release();
}

// Tables also come ahead of time, for events that the manager does not lead yet, or no more.
BaseDynamicEvent* DynamicEventManager::FindCurrent(eDynamicEventType type, const std::string& originId) const {
  BaseDynamicEvent* event = GetBaseEvent(type);
  if (!event || !event->EventInfo || event->EventInfo->id != originId || !event->CurrentEventId().starts_with(originId))
    return nullptr;
  return event->EventStatus() == eEventStatus::Stopped || event->EventStatus() == eEventStatus::Closed ? nullptr : event;
}

// Its reader can't make out what was fetched.
static bool HasBrokenTable(const BaseDynamicEvent& event) {
  const auto& known = DynamicEventConfigHandler::I->LoadListConfigStatus(event.EventType());
  auto status = std::ranges::find(known, event.EventInfo->id, &ConfigStatusData::eventId);
  return status != known.end() && std::ranges::any_of(status->configList, [&](const DownloadEventConfig& table) {
    return table.Status == eEventDownloadStatus::Failed && table.Url == event.KeyUrlDict.Get(table.Key);
  });
}

void DynamicEventManager::DownloadSuccessed(eDynamicEventType type, const std::string& originId) {
  BaseDynamicEvent* event = FindCurrent(type, originId);
  if (event && event->EventStatus() == eEventStatus::Error) {  // the second try has worked: it begins again
    event->ApplyEventInfo(DynamicEventInfo(*event->EventInfo), event->IsLoadFromSave);
    ReHandleEvent(event);
  } else if (event) {
    event->OnSuccessDownload();
    if (event->EventStatus() == eEventStatus::Running && HasBrokenTable(*event)) event->OnFailDownload();
    // What was stored may be damaged in a way that only its reader notices.
    static std::set<std::string> fetchedAnew;  // once in a run
    if (event->EventStatus() == eEventStatus::Error && fetchedAnew.insert(originId).second) {
      StoredEvent::ForgetTables(type, originId);
      DynamicEventConfigHandler::I->DownloadConfig(type, *event->EventInfo, event->KeyUrlDict);
    }
  }
  OnEventSuccessDownload(type);
  smpSlim.Release();
}

void DynamicEventManager::DownloadFailed(eDynamicEventType type, const std::string& originId) {
  BaseDynamicEvent* event = FindCurrent(type, originId);
  if (event) event->OnFailDownload();
  // Nobody tells when a hotel's log-in page has been accepted: it is tried again, ever more rarely.
  static int64_t pause = 15;  // seconds
  static RoutineHandle next;
  if (event && event->EventStatus() == eEventStatus::Error && DeviceInfo::Online() && !next.Running()) {
    next = StartRoutine(CRWaitForNextEvent(TimeOnline::Now() + pause));
    pause = std::min(pause * 2, int64_t(600));
  }
  OnEventFailDownload(type);
  smpSlim.Release();
}
