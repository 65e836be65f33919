// DynamicEventManager.Handling.cpp: leads one event from its line in the calendar to a running manager.
//
// An event that runs already goes on with its last line until everything is here that the new line needs. Then its record,
// its settings and its tables change in one step, and listeners are told. An event that doesn't run yet has nothing to
// lose: it takes its line at once, and waits for its tables.
#include "liveops/DynamicEventManager.h"

#include <set>

#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/StoredEvent.h"
#include "online/transport/TimeOnline.h"

// True if the event runs, or has run: the player may still have a prize to claim.
static bool HasSomethingToLose(const BaseDynamicEvent& event) {
  const eEventStatus status = event.EventStatus();
  return status == eEventStatus::Running || status == eEventStatus::Stopped || status == eEventStatus::Closed;
}

// ---- Which tables hold

bool DynamicEventManager::HasPaidAhead(const BaseDynamicEvent& event, const std::string& line) {
  const bool isLineOfEvent = HasSomethingToLose(event) && event.EventInfo && event.EventInfo->id == line;
  return isLineOfEvent && event.IsPaidAhead();
}

void DynamicEventManager::KeepTables(const BaseDynamicEvent& event, DynamicEventInfo& info) {
  const bool isLineOfEvent = HasSomethingToLose(event) && event.EventInfo && event.EventInfo->id == info.id;
  if (!isLineOfEvent) return;
  const DynamicEventConfigHandler& tables = *DynamicEventConfigHandler::I;
  const bool isNewVersion = info.ver != event.EventInfo->ver;
  bool mustKeep;
  if (event.IsPaidAhead()) {
    // Whether a new version takes away something that the player has paid for is known only when its tables have come.
    mustKeep = !isNewVersion || tables.HasDeclined(info);
  } else {
    // Designers often save the tables of the next window before the player has claimed the prizes of the last one. If the
    // last tables had a mistake, the new ones count after all, since a prize may wait for them.
    const bool isWindowOver = info.ToDate() < info.Now();
    mustKeep = isWindowOver && !(isNewVersion && tables.HasSlip(event.EventType(), info.id));
  }
  if (mustKeep) info.TakeTablesOf(*event.EventInfo);
}

// ---- The steps

// The calendar is judged again whenever an event begins. Events that run by the same line already are left alone then.
static bool RunsByLine(const BaseDynamicEvent& event, const DynamicEventInfo& info) {
  return event.EventStatus() == eEventStatus::Running && !event.IsLoadFromSave && event.CurrentEventId() == info.IdTimeMode() &&
         Json::Write(*event.EventInfo) == Json::Write(info);
}

Task<> DynamicEventManager::HandleEvent(EventInfoData infoData) {
  BaseDynamicEvent* event = GetBaseEvent(infoData.type);
  if (!event) co_return;
  const int turn = ++turns[infoData.type];
  if (!infoData.eventInfo) {
    event->OnNotFound();
    OnEventNotFound(infoData.type);
    co_return;
  }
  DynamicEventInfo& line = *infoData.eventInfo;
  line.SetTimeModeInfo();
  KeepTables(*event, line);
  if (RunsByLine(*event, line)) co_return;
  const bool waitsForTables = HasSomethingToLose(*event) && !infoData.isLoadFromSave;
  if (waitsForTables) {
    const bool isHere = co_await FetchTables(line);
    const bool isOutdated = turn != turns.Get(infoData.type);
    if (isOutdated) co_return;
    if (!isHere) {
      // The new days of the line count all the same, with the tables that it had before.
      const bool hasLastTables = FallBack(line);
      if (!hasLastTables || RunsByLine(*event, line)) co_return;
    }
  }
  event->ApplyEventInfo(line, infoData.isLoadFromSave);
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
  const std::vector<ConfigStatusData>& lines = DynamicEventConfigHandler::I->LoadListConfigStatus(event.EventType());
  auto line = std::ranges::find(lines, event.EventInfo->id, &ConfigStatusData::eventId);
  if (line == lines.end()) return false;
  return std::ranges::any_of(line->configList, [&](const DownloadEventConfig& table) {
    return table.Status == eEventDownloadStatus::Failed && table.Url == event.KeyUrlDict.Get(table.Key);
  });
}

// A stored table may be damaged in a way that only its reader notices. Each line may be downloaded anew for that once in a
// run.
static bool MayFetchAnew(const BaseDynamicEvent& event) {
  static std::set<std::string> fetchedAnew;
  const bool mayBeDamaged = event.EventStatus() == eEventStatus::Error && !event.KeyUrlDict.Empty();
  return mayBeDamaged && fetchedAnew.insert(event.EventInfo->id).second;
}

Task<> DynamicEventManager::DownloadContentEvent(BaseDynamicEvent* event) {
  const eDynamicEventType type = event->EventType();
  const int turn = ++turns[type];
  if (!event->TakeSettings()) co_return;
  bool isHere = co_await FetchTables(*event->EventInfo);
  if (turn != turns.Get(type)) co_return;
  if (!isHere) isHere = FallBack(*event->EventInfo) && event->TakeSettings();
  if (!isHere) {
    event->OnFailDownload();
    OnEventFailDownload(type);
    co_return;
  }
  event->OnSuccessDownload();
  if (event->EventStatus() == eEventStatus::Running && HasBrokenTable(*event)) event->OnFailDownload();
  OnEventSuccessDownload(type);

  if (!MayFetchAnew(*event)) co_return;
  StoredEvent::ForgetTables(type, event->EventInfo->id);
  isHere = co_await FetchTables(*event->EventInfo);
  if (!isHere || turn != turns.Get(type)) co_return;
  event->ApplyEventInfo(DynamicEventInfo(*event->EventInfo), event->IsLoadFromSave);
  co_await ReHandleEvent(event);
}

// The game isn't told when the network lets answers through again, for example after the log-in page of a hotel. So it asks
// again by itself, with longer and longer pauses.
void DynamicEventManager::AskAgainFor(const std::string& line) {
  constexpr int64_t LONGEST_PAUSE = 600;  // Seconds.
  linesWithoutTables.push_back(line);
  if (!DeviceInfo::Online() || allEventCache.empty() || askAgain.Running()) return;
  askAgain = StartRoutine(CRJudgeAgainAt(TimeOnline::Now() + pauseBeforeAskingAgain));
  pauseBeforeAskingAgain = std::min(pauseBeforeAskingAgain * 2, LONGEST_PAUSE);
}
