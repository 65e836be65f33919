// EventTables.cpp: downloads the tables of a line, and decides whether they may take the place of the last ones.
#include "liveops/tables/EventTables.h"

#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/DynamicEventConfigHandler.h"

// Players who are in this window already keep the group of players with which they have begun it.
static void ChooseSettings(const BaseDynamicEvent& event, DynamicEventInfo& line) {
  const bool isInWindow = event.CurrentEventId() == line.IdTimeMode();
  line.SetCurrentInfo(isInWindow ? event.Record().segmentName : "");
}

static DynamicEventConfigHandler::Urls MissingTables(const BaseDynamicEvent& event, const DynamicEventInfo& line) {
  DynamicEventConfigHandler::Urls urls;
  for (const auto& [key, url] : event.KeyUrlDict) urls.Set(key, line.CurInfo->GetValue(key));
  DynamicEventConfigHandler::I->CheckConfigStatus(line, event.EventType(), urls);
  return urls;
}

// ---- Downloading

Task<bool> EventTables::Fetch(DynamicEventInfo line) {
  DynamicEventConfigHandler& device = *DynamicEventConfigHandler::I;
  const eDynamicEventType type = line.GetEventType();
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  if (!event) co_return false;
  KeepLast(*event, line);
  if (!line.CurInfo) ChooseSettings(*event, line);
  const bool needsNoTables = !line.CurInfo;
  if (needsNoTables) co_return true;
  if (!MissingTables(*event, line).Empty()) {
    const Semaphore::Permit permit = co_await downloads.Wait();
    auto isFree = [&device, &line] { return !device.IsDownloading(line.id); };
    co_await Until(isFree);  // Another call may be downloading the same tables.
    const DynamicEventConfigHandler::Urls urls = MissingTables(*event, line);
    if (!urls.Empty())
      device.DownloadConfig(type, line, urls,
                            [self = Ref(this)](const NewTables& tables) { return self && self->MayReplaceLast(tables); });
    co_await Until(isFree);
  }
  const bool areHere = MissingTables(*event, line).Empty();
  if (areHere) device.Remember(type, line);
  co_return areHere;
}

bool EventTables::UseLastGood(DynamicEventInfo& line) {
  const eDynamicEventType type = line.GetEventType();
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  const std::optional<DynamicEventInfo> last = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(type, line.id);
  if (!event || !last) return false;
  line.TakeTablesOf(*last);
  ChooseSettings(*event, line);
  return line.CurInfo && MissingTables(*event, line).Empty();
}

// ---- Which version holds

static bool HasRunBy(const BaseDynamicEvent& event, const DynamicEventInfo& line) {
  return event.HasRun() && event.EventInfo && event.EventInfo->id == line.id;
}

bool EventTables::MustKeepLast(const BaseDynamicEvent& event, const DynamicEventInfo& line) const {
  if (!HasRunBy(event, line)) return false;
  if (event.IsPaidAhead()) {
    const bool isNewVersion = line.ver != event.EventInfo->ver;
    const bool isDeclined = declined.Get(line.id, -1) == line.ver;
    return !isNewVersion || isDeclined;
  }
  const bool isWindowOver = line.ToDate() < line.Now();
  return isWindowOver;
}

void EventTables::KeepLast(const BaseDynamicEvent& event, DynamicEventInfo& line) const {
  if (MustKeepLast(event, line)) line.TakeTablesOf(*event.EventInfo);
}

// Asked when new tables have arrived, and again when they have been written, since the player may pay meanwhile.
bool EventTables::MayReplaceLast(const NewTables& tables) {
  const DynamicEventInfo& line = tables.line;
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(tables.type);
  if (!event || !HasRunBy(*event, line)) return true;
  if (event->IsPaidAhead() && tables.TakesAway()) declined.Set(line.id, line.ver);
  const bool isDownloadedAnew = line.ver == event->EventInfo->ver;  // Its files were missing or damaged.
  return isDownloadedAnew || !MustKeepLast(*event, line);
}
