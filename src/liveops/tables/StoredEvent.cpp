// StoredEvent.cpp: copies an event's line and tables out of this device's files, and writes those of another device.
#include "liveops/tables/StoredEvent.h"

#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "framework/core/SavedRecords.h"
#include "liveops/tables/EventFiles.h"

// Carries an event between devices as one record: Copy takes its line and tables out of the files
// here, and PutBack merges such records into the files of the device that gets them. In between,
// tables are plain text, and the line says so: not packed, and not in the second place. PutBack
// writes to just that place, so the two methods must change together.
FIELDS_OF(StoredEvent, type, status, tables)

std::optional<StoredEvent> StoredEvent::Copy(eDynamicEventType type, const std::string& eventId) {
  const ConfigStatusData* status = DynamicEventConfigHandler::I->FindLine(type, eventId);
  if (!status) return std::nullopt;
  StoredEvent event{type, *status, {}};
  event.status.configList.clear();
  for (DownloadEventConfig config : status->configList) {
    std::optional<std::string> table = DynamicEventConfigHandler::I->LoadConfigData(type, eventId, config.Key);
    // A table that can't be loaded is left out of the line, too, so the line names no table that
    // the copy lacks.
    if (!table) continue;
    config.Format = eCompressFormat::None;
    config.isSecond = false;
    event.status.configList.push_back(config);
    event.tables.Set(config.Key, *table);
  }
  return event;
}

bool StoredEvent::PutBack(const std::vector<StoredEvent>& events) {
  Map<std::string, std::string> files;  // Contents by path.
  Map<eDynamicEventType, std::vector<ConfigStatusData>> lines;
  for (const StoredEvent& event : events) {
    Files::MakeFolder(EventFiles::FolderOf(event.type));
    for (const auto& [key, table] : event.tables)
      files.Set(EventFiles::PathOfTable(event.type, event.status.eventId, key, false), SavedRecords::Seal(table));
    // Read once for each type. A second read would lose the events merged since.
    if (!lines.Contains(event.type)) lines.Set(event.type, EventFiles::ReadLines(event.type));
    std::vector<ConfigStatusData>& linesOfKind = lines[event.type];
    std::erase_if(linesOfKind, [&](const ConfigStatusData& known) { return known.eventId == event.status.eventId; });
    linesOfKind.push_back(event.status);
  }
  for (const auto& [type, linesOfKind] : lines)
    files.Set(EventFiles::PathOfLines(type), SavedRecords::Seal(Json::Write(linesOfKind)));
  std::vector<std::string> paths;
  for (const auto& [path, bytes] : files) paths.push_back(path);
  return Files::WriteMany(paths, [&](size_t i) { return files.Entries()[i].second; });
}
