// DynamicEventConfigHandler.cpp: the lines and tables that are on this device.
#include "liveops/tables/DynamicEventConfigHandler.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Compression.h"
#include "engine/files/Files.h"
#include "framework/core/SavedRecords.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventFiles.h"
#include "liveops/tables/TableCheck.h"
#include "liveops/tables/TableFaults.h"

// ---- Lines of the calendar

std::vector<ConfigStatusData>& DynamicEventConfigHandler::LinesOf(eDynamicEventType type) {
  // The first question about a kind reads its lines from the disk. After that the list in memory
  // counts, and SaveLines writes it back whole.
  if (std::vector<ConfigStatusData>* known = saveConfigStatusDict.Find(type)) return *known;
  return saveConfigStatusDict[type] = EventFiles::ReadLines(type);
}

// The result points into the list of this kind. Adding or erasing a line can move the others, so
// don't keep the pointer across ChangeLine or TryDeleteOldEvent.
ConfigStatusData* DynamicEventConfigHandler::Find(eDynamicEventType type, const std::string& lineId) {
  for (ConfigStatusData& saved : LinesOf(type))
    if (saved.eventId == lineId) return &saved;
  return nullptr;
}

void DynamicEventConfigHandler::SaveLines(eDynamicEventType type) {
  Files::MakeFolder(EventFiles::FolderOf(type));
  Files::WriteLater(EventFiles::PathOfLines(type), SavedRecords::Seal(Json::Write(LinesOf(type))));
}

// Changes the list in memory only and returns whether it did, so the caller has to call SaveLines.
// The tables of a known line stay in its configList, even if the version changes.
bool DynamicEventConfigHandler::ChangeLine(eDynamicEventType type, const DynamicEventInfo& line) {
  ConfigStatusData* saved = Find(type, line.id);
  if (saved && saved->info.Equals(line)) return false;
  if (!saved) saved = &LinesOf(type).emplace_back();
  saved->eventId = line.id;
  saved->version = line.ver;
  saved->info = line;
  return true;
}

void DynamicEventConfigHandler::Remember(eDynamicEventType type, const DynamicEventInfo& line) {
  const bool hasChanged = ChangeLine(type, line);
  // An unchanged line causes no write to the disk.
  if (hasChanged) SaveLines(type);
}

std::optional<DynamicEventInfo> DynamicEventConfigHandler::LoadConfigStatusEventInfo(eDynamicEventType type,
                                                                                     const std::string& lineId) {
  const ConfigStatusData* saved = Find(type, lineId);
  return saved ? std::optional(saved->info) : std::nullopt;
}

void DynamicEventConfigHandler::TryDeleteOldEvent(const std::vector<DynamicEventInfo>& eventList,
                                                  const std::vector<std::string>& linesInUse) {
  // SaveLines may be called inside this loop: it looks up a kind that is already in the
  // dictionary, so nothing is inserted while the loop runs.
  for (auto& [type, lines] : saveConfigStatusDict) {
    const bool isKindListed = std::ranges::count(eventList, type, &DynamicEventInfo::GetEventType) > 0;
    // A kind without any line in eventList keeps all it has, so an empty list deletes nothing.
    if (!isKindListed) continue;
    auto isOld = [&](const ConfigStatusData& line) {
      const bool isListed = std::ranges::count(eventList, line.eventId, &DynamicEventInfo::id) > 0;
      // A line that has left the calendar stays as long as it is in use, since its tables may
      // still be read.
      return !isListed && std::ranges::count(linesInUse, line.eventId) == 0;
    };
    // The files go first, because the entries that tell which tables a line has are gone after the
    // erase.
    for (const ConfigStatusData& line : lines)
      if (isOld(line)) EventFiles::DeleteTables(type, line);
    const size_t removed = std::erase_if(lines, isOld);
    if (removed > 0) SaveLines(type);
  }
}

// ---- Tables

std::optional<std::string> DynamicEventConfigHandler::LoadConfigData(eDynamicEventType type, const std::string& lineId,
                                                                     const std::string& key) {
  const ConfigStatusData* line = Find(type, lineId);
  const DownloadEventConfig* table = line ? line->Find(key) : nullptr;
  // A table that failed, or was marked so by MarkFailed, counts as absent even if its file exists.
  if (!table || table->Status != eEventDownloadStatus::Successed) return {};
  const std::string path = EventFiles::PathOfTable(type, lineId, key, table->isSecond);
  std::optional<std::string> bytes = Files::Exists(path) ? Files::Read(path) : std::nullopt;
  // Download seals the bytes as they arrived, so they must be unsealed before they can be
  // unpacked.
  if (bytes) bytes = SavedRecords::Unseal(std::move(*bytes));
  if (!bytes) return {};
  return table->Format == eCompressFormat::Gzip ? Gzip::Unpack(*bytes, EventFiles::LARGEST_TABLE) : bytes;
}

std::string DynamicEventConfigHandler::SlipIn(eDynamicEventType type, const std::map<std::string, std::string>& textsByKey) {
  // The columns are read at the first call and kept for all later ones.
  static const TableCheck check(Resources::Read("Services/TableColumns", ".json"), TableCheck::eNewRewards::Allowed);
  // An empty text means that no slip was found, so for designers each table passes this check.
  if (TableFaults::IsForDesigners()) return "";
  const std::vector<TableCheck::Slip> slips = check.SlipsIn(NameOf(type), textsByKey);
  return slips.empty() ? "" : Text::Format("{0}, line {1}: {2}", slips[0].key, slips[0].line, slips[0].text);
}

// `rows` must point to a list of the type that `list` describes. It ends up either read from the
// table or reset.
void DynamicEventConfigHandler::GetConfig(eDynamicEventType type, const std::string& lineId, const std::string& key,
                                          const ValueType& list, void* rows) {
  if (const std::optional<std::string> text = LoadConfigData(type, lineId, key)) {
    if (TableFaults::onTable) TableFaults::onTable(lineId, key, *text, list);
    const std::string slip = SlipIn(type, {{key, *text}});
    if (!slip.empty()) Log::Warning("A table of " + lineId + " can't be used: " + slip);
    // The table is read only if it has no slip. If either step fails, the code below resets the
    // list and marks the table.
    const bool isRead = slip.empty() && Guarded("reading an event's table", [&] { TableReader::Read(*text, list, rows); });
    if (isRead) return;
  }
  // Reading may have stopped halfway, so the rows that were already added are dropped too.
  list.reset(rows);
  MarkFailed(type, lineId, key);
}

// A failed table is downloaded again at the next opportunity.
void DynamicEventConfigHandler::MarkFailed(eDynamicEventType type, const std::string& lineId, const std::string& key) {
  ConfigStatusData* line = Find(type, lineId);
  DownloadEventConfig* table = line ? line->Find(key) : nullptr;
  // A table that is unknown or has already failed needs no change, so asking for it repeatedly
  // doesn't write to the disk each time.
  if (!table || !table->IsGood()) return;
  table->Status = eEventDownloadStatus::Failed;
  SaveLines(type);
}

void DynamicEventConfigHandler::MarkOutdated(eDynamicEventType type, const std::string& lineId) {
  // CheckConfigStatus wants a table's version to equal that of its line. With -1 it differs from
  // any real version, so the table's url stays among those to fetch.
  constexpr int OLDER_THAN_ALL = -1;
  ConfigStatusData* line = Find(type, lineId);
  if (!line) return;
  // The status is left alone, so LoadConfigData can still read the present tables until new ones
  // replace them.
  for (DownloadEventConfig& table : line->configList) table.ver = OLDER_THAN_ALL;
  SaveLines(type);
}
