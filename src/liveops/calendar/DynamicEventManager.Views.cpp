// DynamicEventManager.Views.cpp: texts about the events, for the panels of developers and testers. Nothing here changes an
// event.
#include "liveops/calendar/DynamicEventManager.h"

#include "engine/core/Text.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/DynamicEventConfigHandler.h"

// The number of an eEventStatus is the index here, so a new status needs its colour at the same
// position, and there must be an entry for each number from 0 to Error.
static constexpr const char* COLOR_OF_STATUS[] = {"cyan", "yellow", "orange", "lime", "purple", "teal", "red"};

// Text that is no kind is looked up as None, so callers must expect null.
static const BaseDynamicEvent* Named(const std::string& kind) {
  return DynamicEventManager::GetBaseEvent(Parse<eDynamicEventType>(kind, true).value_or(eDynamicEventType::None));
}

std::string DynamicEventManager::CheatShowEventStatus() {
  std::string text;
  // Error is taken to be the last status: events with a higher one would be left out of the text.
  for (int status = 0; status <= int(eEventStatus::Error); status++) {
    std::string names;
    for (const BaseDynamicEvent* event : I->GetListBaseEvent())
      if (event->EventStatus() == eEventStatus(status)) names += NameOf(event->EventType()) + " / ";
    if (!names.empty())
      text += Text::Format("<color={0}><b>{1}:</b></color> {2}\n", COLOR_OF_STATUS[status], NameOf(eEventStatus(status)), names);
  }
  return text;
}

std::string DynamicEventManager::CheatShowEventInfo(const std::string& kind) {
  const BaseDynamicEvent* event = Named(kind);
  if (!event) return {};
  std::string text = NameOf(event->EventType()) + ": " + NameOf(event->EventStatus()) + "\n";
  const BaseDynamicEventSaveData& record = event->Record();
  // The fields come from the type's own description, so a new saved field shows up here by itself.
  // Only trackList is left out, as it gets a row for each track below.
  for (const FieldInfo& field : BaseDynamicEventSaveData::StaticType().fields)
    if (field.name != "trackList") text += field.name + ": " + ToText(*field.type, field.In(&record)) + "\n";
  for (size_t i = 0; i < record.trackList.size(); i++) {
    const BaseDynamicEventTrackData& track = record.trackList[i];
    // A first track with id 7, progress 40, activity 3 and endTime 0 reads "0Progression:7 40 / 3
    // / 0".
    text += Text::Format("{0}Progression:{1} {2} / {3} / {4}\n", i, track.id, track.progress, track.activity, track.endTime);
  }
  return text;
}

std::string DynamicEventManager::CheatShowEventConfig(const std::string& kind) {
  const BaseDynamicEvent* event = Named(kind);
  if (!event || !event->EventInfo || !event->EventInfo->CurInfo) return {};
  std::string text = event->EventInfo->id + "\n";
  for (const auto& [key, value] : event->EventInfo->CurInfo->keys) {
    text += key + ": " + value + "\n";
    // A value with "http" anywhere in it is taken for the address of a table, and the table's text
    // follows its key.
    if (value.find("http") != std::string::npos)
      text += DynamicEventConfigHandler::I->LoadConfigData(event->EventType(), event->EventInfo->id, key).value_or("(missing)") +
              "\n";
  }
  return text;
}

std::string DynamicEventManager::CheatShowEventProgress(const std::string& kind) {
  const BaseDynamicEvent* event = Named(kind);
  return event ? event->GetEventProgressPercent() : "";
}

const DynamicEventInfo* DynamicEventManager::CheatWindow(eDynamicEventType type) {
  const DynamicEventInfo* first = nullptr;
  for (const DynamicEventInfo& info : I->calendar.Lines()) {
    // Each line is judged by its own clock. An end of 0 or less never counts as over, nor does one
    // that is exactly now.
    const bool isOver = info.ToDate() > 0 && info.ToDate() < info.Now();
    if (info.GetEventType() != type || isOver) continue;
    // With now at 200, a line from 100 to 150 is skipped above, and of two others from 180 and 300
    // the one from 180 wins. If two begin together, the one listed first stays.
    if (!first || info.FromDate() < first->FromDate()) first = &info;
  }
  return first;
}
