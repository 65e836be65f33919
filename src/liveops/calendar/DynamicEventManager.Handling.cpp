// DynamicEventManager.Handling.cpp: leads one event from its line in the calendar to a running manager.
//
// An event that runs already goes on with its last line until everything is here that the new line needs. Then its record,
// its settings and its tables change in one step, and listeners are told. The same holds if another window begins: should the
// last window's tables be gone, the new ones pay what it owes. Any other event has nothing to lose: it takes its line at once,
// and waits for its tables.
#include "liveops/calendar/DynamicEventManager.h"

#include "liveops/tables/DynamicEventConfigHandler.h"

// The calendar is judged again whenever an event begins. Events that run by the same line already are left alone then.
static bool RunsByLine(const BaseDynamicEvent& event, const DynamicEventInfo& info) {
  return event.EventStatus() == eEventStatus::Running && !event.IsLoadFromSave && event.CurrentEventId() == info.IdTimeMode() &&
         event.EventInfo->Equals(info);
}

Task<> DynamicEventManager::HandleEvent(EventInfoData infoData) {
  BaseDynamicEvent* event = GetBaseEvent(infoData.type);
  if (!event) co_return;
  const LatestCall::Turn turn = handling[infoData.type].Begin();
  if (!infoData.eventInfo) {
    event->OnNotFound();
    OnEventNotFound(infoData.type);
    co_return;
  }
  DynamicEventInfo& line = *infoData.eventInfo;
  line.SetTimeModeInfo();
  tables.KeepLast(*event, line);
  if (RunsByLine(*event, line)) co_return;
  const bool isInOtherWindow = !event->CurrentEventId().empty() && event->CurrentEventId() != line.IdTimeMode();
  const bool waitsForTables = (event->HasRun() || isInOtherWindow) && !infoData.isLoadFromSave;
  if (waitsForTables) {
    const bool areHere = co_await tables.Fetch(line);
    if (turn.IsOver()) co_return;
    if (!areHere) {
      // The new days of the line count all the same, with the tables that it had before.
      AskAgainFor(line.id);
      const bool hasLastTables = EventTables::UseLastGood(line);
      if (!hasLastTables || RunsByLine(*event, line)) co_return;
    }
  }
  event->ApplyEventInfo(line, infoData.isLoadFromSave);
  co_await ReHandleEvent(event);
}

Task<> DynamicEventManager::ReHandleEvent(BaseDynamicEvent* event) {
  event->FetchPictures();
  if (!event->CheckUnlockCondition()) {
    event->SetIsAvailable(false);
    OnEventNotUnlock(event->EventType());
    co_return;
  }
  event->HandleIfNewEvent();
  const bool isOver = event->KeyUrlDict.Empty() && event->CheckEndCondition();
  if (isOver) {
    event->OnEndEvent();
    OnEventEnded(event->EventType());
    co_return;
  }
  co_await DownloadContentEvent(event);
}

// True if one of the event's tables was downloaded, but its reader couldn't use it.
static bool HasBrokenTable(const BaseDynamicEvent& event) {
  const ConfigStatusData* line = DynamicEventConfigHandler::I->FindLine(event.EventType(), event.EventInfo->id);
  if (!line) return false;
  return std::ranges::any_of(line->configList, [&](const DownloadEventConfig& table) {
    return table.Status == eEventDownloadStatus::Failed && table.Url == event.KeyUrlDict.Get(table.Key);
  });
}

Task<> DynamicEventManager::DownloadContentEvent(BaseDynamicEvent* event) {
  const eDynamicEventType type = event->EventType();
  const LatestCall::Turn turn = handling[type].Begin();
  if (!event->TakeSettings()) co_return;
  const bool areNewHere = co_await tables.Fetch(*event->EventInfo);
  if (turn.IsOver()) co_return;
  const bool areHere = areNewHere || TakeLastTables(*event);
  if (!areHere) {
    event->OnFailDownload();
    OnEventFailDownload(type);
    co_return;
  }
  event->OnSuccessDownload();
  if (event->EventStatus() == eEventStatus::Running && HasBrokenTable(*event)) event->OnFailDownload();
  OnEventSuccessDownload(type);
  const bool mayBeDamaged = event->EventStatus() == eEventStatus::Error && !event->KeyUrlDict.Empty();
  if (mayBeDamaged) co_await ReplaceDamagedTables(event, turn);
}

// The event's new tables can't be downloaded, or were refused. False if there are no others.
bool DynamicEventManager::TakeLastTables(BaseDynamicEvent& event) {
  AskAgainFor(event.EventInfo->id);
  return EventTables::UseLastGood(*event.EventInfo) && event.TakeSettings();
}

// The event can't run with the tables that are here. One of them may be damaged in a way that only its reader notices, so each
// line gets its tables anew once in a run.
Task<> DynamicEventManager::ReplaceDamagedTables(BaseDynamicEvent* event, LatestCall::Turn turn) {
  DynamicEventConfigHandler& device = *DynamicEventConfigHandler::I;
  const std::string line = event->EventInfo->id;
  const bool isFirstAttempt = linesFetchedAnew.insert(line).second;
  if (!isFirstAttempt) co_return;
  device.MarkOutdated(event->EventType(), line);
  const bool areHere = co_await tables.Fetch(*event->EventInfo);
  if (turn.IsOver()) co_return;
  if (!areHere) {
    AskAgainFor(line);
    co_return;
  }
  event->ApplyEventInfo(DynamicEventInfo(*event->EventInfo), event->IsLoadFromSave);
  co_await ReHandleEvent(event);
}
