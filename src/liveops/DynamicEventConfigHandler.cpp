// DynamicEventConfigHandler.cpp: the lines and tables that are on this device.
#include "liveops/DynamicEventConfigHandler.h"

#include "engine/core/Log.h"
#include "engine/data/Compression.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "framework/core/SavedRecords.h"
#include "liveops/EventFiles.h"
#include "liveops/TableFaults.h"
#include "liveops/TableReader.h"

ENUM_NAMES(eCompressFormat)
ENUM_NAMES(eEventDownloadStatus)
FIELDS_OF(DownloadEventConfig, Key, Format, Status, Url, ver, isSecond)
FIELDS_OF(ConfigStatusData, eventId, version, configList, info)

DownloadEventConfig* ConfigStatusData::Find(const std::string& key) {
  // The pointer leads into configList, so it holds only until that list grows or shrinks.
  for (DownloadEventConfig& config : configList)
    if (config.Key == key) return &config;
  return nullptr;
}

// ---- Lines of the calendar

std::vector<ConfigStatusData>& DynamicEventConfigHandler::Statuses(eDynamicEventType type) {
  // The lines of a kind are read from their file on the first request and then kept in the map, so
  // later calls see changes that were made in memory.
  if (std::vector<ConfigStatusData>* known = saveConfigStatusDict.Find(type)) return *known;
  return saveConfigStatusDict[type] = EventFiles::ReadLines(type);
}

// The pointer leads into the vector of Statuses. Adding a line in Note or erasing lines in
// TryDeleteOldEvent can make it dangle, so look the line up again after either.
ConfigStatusData* DynamicEventConfigHandler::Find(eDynamicEventType type, const std::string& eventId) {
  for (ConfigStatusData& status : Statuses(type))
    if (status.eventId == eventId) return &status;
  return nullptr;
}

void DynamicEventConfigHandler::SaveStatuses(eDynamicEventType type) {
  Files::MakeFolder(EventFiles::FolderOf(type));
  // The text is built at the time of the call. A change made to the lines afterwards needs another
  // SaveStatuses to reach the file.
  Files::WriteLater(EventFiles::PathOfLines(type), SavedRecords::Seal(Json::Write(Statuses(type))));
}

// Changes the saved line in memory only.
DynamicEventConfigHandler::eChange DynamicEventConfigHandler::Note(eDynamicEventType type, const DynamicEventInfo& eventInfo) {
  ConfigStatusData* status = Find(type, eventInfo.id);
  // An equal line counts as no change, which spares Remember a write.
  if (status && status->info.Equals(eventInfo)) return eChange::None;
  // A new line starts without tables. A known line keeps its configList, as only the id, version
  // and info are set below.
  if (!status) status = &Statuses(type).emplace_back();
  status->eventId = eventInfo.id;
  status->version = eventInfo.ver;
  status->info = eventInfo;
  return eChange::Changed;
}

void DynamicEventConfigHandler::Remember(eDynamicEventType type, const DynamicEventInfo& eventInfo) {
  if (Note(type, eventInfo) == eChange::Changed) SaveStatuses(type);
}

std::optional<DynamicEventInfo> DynamicEventConfigHandler::LoadConfigStatusEventInfo(eDynamicEventType type,
                                                                                     const std::string& eventId) {
  ConfigStatusData* status = Find(type, eventId);
  // Gives a copy, which stays valid when the list of lines changes.
  return status ? std::optional(status->info) : std::nullopt;
}

void DynamicEventConfigHandler::TryDeleteOldEvent(const std::vector<DynamicEventInfo>& eventList,
                                                  const std::vector<std::string>& linesInUse) {
  // Goes over the kinds that are in memory. SaveStatuses finds its kind already in the map, so it
  // adds no entry during this loop.
  for (auto& [type, statuses] : saveConfigStatusDict) {
    const bool isKindListed = std::ranges::count(eventList, type, &DynamicEventInfo::GetEventType) > 0;
    if (!isKindListed) continue;
    auto isOld = [&](const ConfigStatusData& status) {
      const bool isListed = std::ranges::count(eventList, status.eventId, &DynamicEventInfo::id) > 0;
      // With saved lines A, B and C, an eventList that has A and linesInUse that has C, only B is
      // old.
      return !isListed && std::ranges::count(linesInUse, status.eventId) == 0;
    };
    // The tables go first, because DeleteTables needs the records that erase_if drops.
    for (const ConfigStatusData& status : statuses)
      if (isOld(status)) EventFiles::DeleteTables(type, status);
    const size_t removed = std::erase_if(statuses, isOld);
    if (removed > 0) SaveStatuses(type);
  }
}

// ---- Tables

std::optional<std::string> DynamicEventConfigHandler::LoadConfigData(eDynamicEventType type, const std::string& eventId,
                                                                     const std::string& key) {
  ConfigStatusData* status = Find(type, eventId);
  DownloadEventConfig* config = status ? status->Find(key) : nullptr;
  // A table counts only after its download has succeeded. A line or key that isn't known gives
  // none as well.
  if (!config || config->Status != eEventDownloadStatus::Successed) return {};
  const std::string path = EventFiles::PathOfTable(type, eventId, key, config->isSecond);
  std::optional<std::string> bytes = Files::Exists(path) ? Files::Read(path) : std::nullopt;
  if (bytes) bytes = SavedRecords::Unseal(std::move(*bytes));
  if (!bytes) return {};
  // The seal lies around the packed bytes, so they are unsealed before they are unpacked.
  return config->Format == eCompressFormat::Gzip ? Gzip::Unpack(*bytes, EventFiles::LARGEST_TABLE) : bytes;
}

void DynamicEventConfigHandler::GetConfig(eDynamicEventType type, const std::string& eventId, const std::string& key,
                                          const ValueType& list, void* rows) {
  // Noted before the table is loaded, so HasSlip knows the type of its rows even if this read
  // fails. Only the pointer is kept, so `list` must outlive the handler's use of it.
  readers[type].Set(key, &list);
  const std::optional<std::string> text = LoadConfigData(type, eventId, key);
  if (text) {
    if (TableFaults::onTable) TableFaults::onTable(eventId, key, *text, list);
    const std::string missing = TableReader::MissingColumn(*text, list.item->record());
    if (!missing.empty()) Log::Warning("The table " + key + " of " + eventId + " can't be used: it lacks the column " + missing);
    // A missing column skips the conversion. ConvertCsvToData throws if the table has a problem,
    // and isRead must then be false to reach the reset below.
    const bool isRead = missing.empty() && Guarded("reading an event's table", [&] { ConvertCsvToData(*text, list, rows); });
    if (isRead) return;
  }
  // Drops rows that a failed read may have left half filled.
  list.reset(rows);
  // As a failed table it is downloaded again at the next opportunity.
  ConfigStatusData* status = Find(type, eventId);
  // Without a record of the table there is nothing to mark. Once marked and saved as Failed,
  // LoadConfigData gives none for it, also after a restart.
  if (DownloadEventConfig* config = status ? status->Find(key) : nullptr) {
    config->Status = eEventDownloadStatus::Failed;
    SaveStatuses(type);
  }
}

void DynamicEventConfigHandler::ConvertCsvToData(std::string_view csv, const ValueType& list, void* records) {
  using enum TableReader::eFaultyPrizes;
  const TableReader::Findings found = TableReader::Read(csv, list, records, TableFaults::IsForDesigners() ? Shown : Withheld);
  // Faults are told before the throw, so a listener hears of them even if the table is refused.
  for (const TableReader::Fault& fault : found.faults) TableFaults::Tell(fault.line, fault.text);
  if (!found.problem.empty()) throw std::runtime_error(found.problem);
}

bool DynamicEventConfigHandler::HasSlip(eDynamicEventType type, const std::string& eventId) {
  // Only keys with a row type in `readers` are checked. A table that can't be loaded counts as
  // having no slip.
  return std::ranges::any_of(readers.Get(type), [&](const auto& reader) {
    const std::optional<std::string> table = LoadConfigData(type, eventId, reader.first);
    return table && !TableReader::Check(*table, *reader.second).faults.empty();
  });
}
