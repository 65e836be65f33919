// One event from its description to a running manager.
//
// An event stays whole. What the player has of it goes on until all is here that a new description needs; then its record, its
// settings, its tables and the word that it has changed come in one step. Only what has nothing to lose begins at once, and waits
// for its tables.
#include "liveops/DynamicEventManager.h"

#include <set>

#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/StoredEvent.h"
#include "online/transport/TimeOnline.h"

// Does the player have anything of what it is now, if only a prize to claim?
static bool Stands(const BaseDynamicEvent& event) {
  eEventStatus status = event.EventStatus();
  return status == eEventStatus::Running || status == eEventStatus::Stopped || status == eEventStatus::Closed;
}

void DynamicEventManager::TakeTables(const DynamicEventInfo& from, DynamicEventInfo& info) {
  std::tie(info.ver, info.info, info.eventMode, info.segments) = std::tie(from.ver, from.info, from.eventMode, from.segments);
}

bool DynamicEventManager::HasPaidAhead(const BaseDynamicEvent& event, const std::string& line) {
  return Stands(event) && event.EventInfo && event.EventInfo->id == line && event.IsPaidAhead();
}

// The next window's tables are often saved before the player has claimed what he has won in the last one. Only its days follow the line:
// when that makes it longer, so do its tables again. A table with a slip isn't kept, since a prize may wait for the mended one. And whether
// new tables take something away from a buyer, is known once they have come.
void DynamicEventManager::KeepTables(const BaseDynamicEvent& event, DynamicEventInfo& info) {
  if (!Stands(event) || !event.EventInfo || event.EventInfo->id != info.id) return;
  const DynamicEventConfigHandler& tables = *DynamicEventConfigHandler::I;
  bool isNewer = info.ver != event.EventInfo->ver, isOver = info.ToDate() < info.Now();
  bool keeps = event.IsPaidAhead() ? !isNewer || tables.HasDeclined(info)
                                   : isOver && !(isNewer && tables.HasSlip(event.EventType(), info.id));
  if (keeps) TakeTables(*event.EventInfo, info);
}

// The server's list is judged again whenever some event begins: what runs already as it says is left alone.
static bool IsApplied(const BaseDynamicEvent& event, const DynamicEventInfo& info) {
  return event.EventStatus() == eEventStatus::Running && !event.IsLoadFromSave && event.CurrentEventId() == info.IdTimeMode() &&
         Json::Write(*event.EventInfo) == Json::Write(info);
}

Task<> DynamicEventManager::HandleEvent(EventInfoData infoData) {
  BaseDynamicEvent* event = GetBaseEvent(infoData.type);
  if (!event) co_return;
  int mine = ++turns[infoData.type];
  if (!infoData.eventInfo) {
    event->OnNotFound();
    OnEventNotFound(infoData.type);
    co_return;
  }
  infoData.eventInfo->SetTimeModeInfo();
  KeepTables(*event, *infoData.eventInfo);
  if (IsApplied(*event, *infoData.eventInfo)) co_return;
  if (Stands(*event) && !infoData.isLoadFromSave) {
    bool isHere = co_await FetchTables(*infoData.eventInfo);
    if (mine != turns.Get(infoData.type)) co_return;
    // Its new days hold all the same.
    if (!isHere && (!FallBack(*infoData.eventInfo) || IsApplied(*event, *infoData.eventInfo))) co_return;
  }
  event->ApplyEventInfo(*infoData.eventInfo, infoData.isLoadFromSave);
  co_await ReHandleEvent(event);
}

Task<> DynamicEventManager::ReHandleEvent(BaseDynamicEvent* event) {
  if (event->CanDownLoadDLCTextureNow()) event->DownloadContentDLC();
  if (!event->CheckUnlockCondition()) {
    event->SetIsAvailable(false);
    OnEventNotUnlock(event->EventType());
    co_return;
  }
  event->HandleIfNewEvent();
  if (event->KeyUrlDict.Empty() && event->CheckEndCondition()) {
    event->OnEndEvent();
    OnEventEnded(event->EventType());
    co_return;
  }
  co_await DownloadContentEvent(event);
}

// Its reader can't make out what was fetched.
static bool HasBrokenTable(const BaseDynamicEvent& event) {
  const auto& known = DynamicEventConfigHandler::I->LoadListConfigStatus(event.EventType());
  auto status = std::ranges::find(known, event.EventInfo->id, &ConfigStatusData::eventId);
  return status != known.end() && std::ranges::any_of(status->configList, [&](const DownloadEventConfig& table) {
    return table.Status == eEventDownloadStatus::Failed && table.Url == event.KeyUrlDict.Get(table.Key);
  });
}

Task<> DynamicEventManager::DownloadContentEvent(BaseDynamicEvent* event) {
  eDynamicEventType type = event->EventType();
  int mine = ++turns[type];
  if (!event->TakeSettings()) co_return;
  bool isHere = co_await FetchTables(*event->EventInfo);
  if (mine != turns.Get(type)) co_return;
  if (!isHere && !(FallBack(*event->EventInfo) && event->TakeSettings())) {
    event->OnFailDownload();
    OnEventFailDownload(type);
    co_return;
  }
  event->OnSuccessDownload();
  if (event->EventStatus() == eEventStatus::Running && HasBrokenTable(*event)) event->OnFailDownload();
  OnEventSuccessDownload(type);
  // What was stored may be damaged in a way that only its reader notices.
  static std::set<std::string> fetchedAnew;  // once in a run
  bool isDamaged = event->EventStatus() == eEventStatus::Error && !event->KeyUrlDict.Empty();
  if (!isDamaged || !fetchedAnew.insert(event->EventInfo->id).second) co_return;
  StoredEvent::ForgetTables(type, event->EventInfo->id);
  isHere = co_await FetchTables(*event->EventInfo);
  if (!isHere || mine != turns.Get(type)) co_return;
  event->ApplyEventInfo(DynamicEventInfo(*event->EventInfo), event->IsLoadFromSave);
  co_await ReHandleEvent(event);
}

// Nobody tells when a hotel's log-in page has been accepted: it is tried again, ever more rarely.
void DynamicEventManager::AskAgain(const std::string& eventId) {
  static constexpr int64_t LONGEST = 600;  // seconds
  missing.push_back(eventId);
  if (!DeviceInfo::Online() || allEventCache.empty() || askAgain.Running()) return;
  askAgain = StartRoutine(CRWaitForNextEvent(TimeOnline::Now() + pause));
  pause = std::min(pause * 2, LONGEST);
}
