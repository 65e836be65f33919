// DynamicEventConfigHandler.cpp: downloads the tables of events, and keeps them on this device.
#include "liveops/DynamicEventConfigHandler.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Compression.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Tables.h"
#include "framework/core/GZipCompressor.h"
#include "framework/core/SavedRecords.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/RewardTable.h"
#include "liveops/StoredEvent.h"
#include "liveops/TableFaults.h"
#include "online/transport/UWRManager.h"

ENUM_NAMES(eCompressFormat)
ENUM_NAMES(eEventDownloadStatus)
FIELDS_OF(DownloadEventConfig, Key, Format, Status, Url, ver, isSecond)
FIELDS_OF(ConfigStatusData, eventId, version, configList, info)
FIELDS_OF(StoredEvent, type, status, tables)

static constexpr const char* FILE_CONFIG_STATUS = "_ConfigStatusV2";
static constexpr size_t LARGEST = 8 * 1024 * 1024;  // Bytes of a table, packed or not.

namespace {
std::string FolderOf(eDynamicEventType type) { return Files::DataFolder() + "DynamicEvents/" + NameOf(type) + "/"; }

// Ids and keys come from the server, so characters that a file name can't hold are escaped.
std::string DataFile(eDynamicEventType type, const std::string& eventId, const std::string& key, bool isSecond) {
  std::string name = Encoding::ForUrl(eventId + "_" + key);
  return FolderOf(type) + (Files::IsSafeName(name) ? name : Encoding::Sha256(name)) + (isSecond ? "+" : "");
}

void DeleteTables(eDynamicEventType type, const ConfigStatusData& status) {
  for (const DownloadEventConfig& config : status.configList)
    for (bool isSecond : {false, true}) Files::Delete(DataFile(type, status.eventId, config.Key, isSecond));
}

std::string WithoutLineBreaks(std::string url) {
  std::erase_if(url, [](char c) { return c == '\r' || c == '\n'; });
  return url;
}

std::optional<std::string> Unpacked(std::string bytes, eCompressFormat format) {
  return format == eCompressFormat::Gzip ? Gzip::Unpack(bytes, LARGEST) : std::optional(std::move(bytes));
}

// The log-in page of a hotel's network arrives as a success, too. A table differs from it by the names of columns in its
// first line. Semicolons are allowed, since a table that was exported with them is refused later, with a message that helps
// designers.
bool CanBeTable(std::string_view text) {
  const std::string_view firstLine = text.substr(0, text.find_first_of("\r\n"));
  return std::ranges::any_of(Tables::SplitLine(firstLine), [](const std::string& name) {
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == ';'; });
  });
}

// The text of a table as it has arrived. Empty if it is too large, damaged, or no table at all.
std::string TextOfDownload(const std::string& bytes, eCompressFormat format) {
  if (bytes.size() > LARGEST) return {};
  if (format == eCompressFormat::Gzip) {
    const bool isWhole = Gzip::StatedSize(bytes) <= LARGEST && GZipCompressor::VerifyContentBuffer(bytes);
    if (!isWhole) return {};
  }
  std::string text = Unpacked(bytes, format).value_or("");
  return CanBeTable(text) ? text : "";
}
}  // namespace

DownloadEventConfig* ConfigStatusData::Find(const std::string& key) {
  for (DownloadEventConfig& config : configList)
    if (config.Key == key) return &config;
  return nullptr;
}

// ---- The lines of a kind of event, in one file

static std::vector<ConfigStatusData> ReadStatuses(eDynamicEventType type) {
  std::vector<ConfigStatusData> statuses;
  std::string path = FolderOf(type) + FILE_CONFIG_STATUS;
  if (!Files::Exists(path)) return statuses;
  std::optional<std::string> text = SavedRecords::Unseal(Files::Read(path).value_or(""));
  try {
    if (!text) throw JsonError("");
    Json::Read(*text, statuses);
  } catch (const JsonError&) {
    Log::Error("\"" + path + "\" is damaged: its events are fetched anew");
  }
  return statuses;
}

std::vector<ConfigStatusData>& DynamicEventConfigHandler::Statuses(eDynamicEventType type) {
  if (std::vector<ConfigStatusData>* known = saveConfigStatusDict.Find(type)) return *known;
  return saveConfigStatusDict[type] = ReadStatuses(type);
}

ConfigStatusData* DynamicEventConfigHandler::Find(eDynamicEventType type, const std::string& eventId) {
  for (ConfigStatusData& status : Statuses(type))
    if (status.eventId == eventId) return &status;
  return nullptr;
}

void DynamicEventConfigHandler::SaveStatuses(eDynamicEventType type) {
  Files::MakeFolder(FolderOf(type));
  Files::WriteLater(FolderOf(type) + FILE_CONFIG_STATUS, SavedRecords::Seal(Json::Write(Statuses(type))));
}

// Changes the saved line in memory only.
DynamicEventConfigHandler::eChange DynamicEventConfigHandler::Note(eDynamicEventType type, const DynamicEventInfo& eventInfo) {
  ConfigStatusData* status = Find(type, eventInfo.id);
  if (status && Json::Write(status->info) == Json::Write(eventInfo)) return eChange::None;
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
  return status ? std::optional(status->info) : std::nullopt;
}

void DynamicEventConfigHandler::TryDeleteOldEvent(const std::vector<DynamicEventInfo>& eventList) {
  for (auto& [type, statuses] : saveConfigStatusDict) {
    const bool isKindListed = std::ranges::count(eventList, type, &DynamicEventInfo::GetEventType) > 0;
    if (!isKindListed) continue;
    const std::string lineOfPlayer = DynamicEventInfo::IdTimeModeToNormalId(DynamicEventManager::GetBaseEventId(type));
    const size_t countBefore = statuses.size();
    std::erase_if(statuses, [&](const ConfigStatusData& status) {
      const bool isListed = std::ranges::count(eventList, status.eventId, &DynamicEventInfo::id) > 0;
      const bool isOld = !isListed && status.eventId != lineOfPlayer;
      if (isOld) DeleteTables(type, status);
      return isOld;
    });
    if (statuses.size() < countBefore) SaveStatuses(type);
  }
}

// ---- Downloads

void DynamicEventConfigHandler::CheckConfigStatus(const DynamicEventInfo& eventInfo, eDynamicEventType type, Urls& urls) {
  const ConfigStatusData* status = Find(type, eventInfo.id);
  if (!status) return;
  for (const DownloadEventConfig& config : status->configList) {
    const std::string* url = urls.Find(config.Key);
    const bool isCurrent = url && config.Status == eEventDownloadStatus::Successed && config.Url == *url &&
                           config.ver == eventInfo.ver;
    if (isCurrent && Files::Exists(DataFile(type, eventInfo.id, config.Key, config.isSecond))) urls.Remove(config.Key);
  }
}

void DynamicEventConfigHandler::DownloadConfig(eDynamicEventType type, const DynamicEventInfo& eventInfo, const Urls& urls) {
  Batch& batch = downloadDict[eventInfo.id];
  batch.type = type;
  batch.info = eventInfo;
  const ConfigStatusData* last = Find(type, eventInfo.id);
  for (const auto& [key, url] : urls) {
    const bool isPacked = WithoutLineBreaks(url).ends_with(".gz");
    const DownloadEventConfig* lastTable = last ? last->Find(key) : nullptr;
    batch.files.push_back({
        .Key = key,
        .Format = isPacked ? eCompressFormat::Gzip : eCompressFormat::None,
        .Status = eEventDownloadStatus::Downloading,
        .Url = url,
        .ver = eventInfo.ver,
        .isSecond = lastTable && !lastTable->isSecond,
    });
  }
  for (const auto& [key, url] : urls)
    UWRManager::I->GetByteData(
        WithoutLineBreaks(url),
        Do(this, [this, id = eventInfo.id, key = key](const std::string& bytes) { OnAnswer(id, key, &bytes); }),
        Do(this, [this, id = eventInfo.id, key = key] { OnAnswer(id, key, nullptr); }));
}

// `bytes` is null if the table can't be downloaded.
void DynamicEventConfigHandler::OnAnswer(const std::string& eventId, const std::string& key, const std::string* bytes) {
  Batch& batch = *downloadDict.Find(eventId);
  if (bytes) batch.bytes.Set(key, *bytes);
  else std::ranges::find(batch.files, key, &DownloadEventConfig::Key)->Status = eEventDownloadStatus::Failed;
  const bool isComplete = std::ranges::all_of(batch.files, [&](const DownloadEventConfig& file) {
    return file.Status == eEventDownloadStatus::Failed || batch.bytes.Contains(file.Key);
  });
  if (isComplete) Store(eventId);
}

bool DynamicEventConfigHandler::HasSlip(eDynamicEventType type, const std::string& eventId) const {
  return std::ranges::any_of(readers.Get(type), [&](const auto& reader) {
    std::optional<std::string> table = I->LoadConfigData(type, eventId, reader.first);
    return table && !BadCellOf(*table, *reader.second).empty();
  });
}

static bool HasGoodTable(eDynamicEventType type, const std::string& eventId, const std::string& key, const ValueType& rows) {
  const std::optional<std::string> last = DynamicEventConfigHandler::I->LoadConfigData(type, eventId, key);
  return last && DynamicEventConfigHandler::ProblemOf(*last, rows).empty() &&
         DynamicEventConfigHandler::BadCellOf(*last, rows).empty();
}

// Marks tables as failed that the event can't use. A table with a single bad cell is refused only if there is a good one
// already.
void DynamicEventConfigHandler::RefuseBadTables(Batch& batch) {
  for (DownloadEventConfig& file : batch.files) {
    const std::string* bytes = batch.bytes.Find(file.Key);
    const std::string text = bytes ? TextOfDownload(*bytes, file.Format) : "";
    if (text.empty()) {
      file.Status = eEventDownloadStatus::Failed;
      continue;
    }
    const ValueType* rows = readers[batch.type].Get(file.Key);
    if (!rows) continue;  // No event has read this table yet, so nobody knows what it must look like.
    std::string problem = ProblemOf(text, *rows);
    if (problem.empty() && HasGoodTable(batch.type, batch.info.id, file.Key, *rows)) problem = BadCellOf(text, *rows);
    if (problem.empty()) continue;
    Log::Warning("The new table " + file.Key + " of " + batch.info.id + " isn't taken: " + problem);
    if (TableFaults::onTable) TableFaults::onTable(batch.info.id, file.Key, text, *rows);
    file.Status = eEventDownloadStatus::Failed;
  }
}

// True if one of the new tables lacks something that the last one has.
bool DynamicEventConfigHandler::TakesAway(const Batch& batch) {
  return std::ranges::any_of(batch.files, [&](const DownloadEventConfig& file) {
    const std::optional<std::string> last = LoadConfigData(batch.type, batch.info.id, file.Key);
    const std::string* bytes = batch.bytes.Find(file.Key);
    if (!last || !bytes || file.Status == eEventDownloadStatus::Failed) return false;
    return !RewardTable(Unpacked(*bytes, file.Format).value_or("")).OnlyAddsTo(RewardTable(*last));
  });
}

void DynamicEventConfigHandler::DeclineIfPaidAhead(const Batch& batch) {
  const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(batch.type);
  const bool mustDecline = event && DynamicEventManager::HasPaidAhead(*event, batch.info.id) && TakesAway(batch);
  if (mustDecline) declined.Set(batch.info.id, batch.info.ver);
}

// May these tables take the place of the last ones? They do so all together, or not at all. If the line had none before,
// whatever has arrived stays, and the rest is asked for again.
bool DynamicEventConfigHandler::MayReplace(const Batch& batch) {
  if (const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(batch.type)) {
    DynamicEventInfo kept = batch.info;
    DynamicEventManager::KeepTables(*event, kept);
    const bool keepsLastTables = kept.ver != batch.info.ver;
    if (keepsLastTables) return false;
  }
  auto isGood = [](const DownloadEventConfig& file) { return file.Status != eEventDownloadStatus::Failed; };
  const ConfigStatusData* last = Find(batch.type, batch.info.id);
  const bool hasLastTables = last && std::ranges::all_of(batch.files, [&](const DownloadEventConfig& file) {
    const DownloadEventConfig* lastTable = last->Find(file.Key);
    return lastTable && isGood(*lastTable);
  });
  return hasLastTables ? std::ranges::all_of(batch.files, isGood) : std::ranges::any_of(batch.files, isGood);
}

void DynamicEventConfigHandler::Store(const std::string& eventId) {
  Batch& batch = *downloadDict.Find(eventId);
  RefuseBadTables(batch);
  DeclineIfPaidAhead(batch);
  if (!MayReplace(batch)) {
    downloadDict.Remove(eventId);
    return;
  }
  Files::MakeFolder(FolderOf(batch.type));
  // Many tables arrive at once when the game starts. It doesn't wait for the disk.
  for (const DownloadEventConfig& file : batch.files) {
    if (file.Status == eEventDownloadStatus::Failed) continue;
    Files::WriteLater(DataFile(batch.type, eventId, file.Key, file.isSecond), SavedRecords::Seal(*batch.bytes.Find(file.Key)),
                      [self = Ref(this), eventId, key = file.Key](bool isStored) {
      if (self) self->OnStored(eventId, key, isStored);
    });
  }
}

void DynamicEventConfigHandler::OnStored(const std::string& eventId, const std::string& key, bool isStored) {
  Batch& batch = *downloadDict.Find(eventId);
  for (DownloadEventConfig& file : batch.files)
    if (file.Key == key) file.Status = isStored ? eEventDownloadStatus::Successed : eEventDownloadStatus::Failed;
  const bool areOthersWaiting = std::ranges::count(batch.files, eEventDownloadStatus::Downloading, &DownloadEventConfig::Status) >
                                0;
  if (areOthersWaiting) return;
  DeclineIfPaidAhead(batch);  // The player may have paid while the tables were written.
  if (MayReplace(batch)) TakeIntoUse(batch);
  downloadDict.Remove(eventId);
}

void DynamicEventConfigHandler::TakeIntoUse(const Batch& batch) {
  const bool isWhole = std::ranges::all_of(
      batch.files, [](const DownloadEventConfig& file) { return file.Status == eEventDownloadStatus::Successed; });
  const bool isNewLine = !Find(batch.type, batch.info.id);
  if (isWhole || isNewLine) Note(batch.type, batch.info);
  ConfigStatusData& status = *Find(batch.type, batch.info.id);
  for (const DownloadEventConfig& file : batch.files) {
    DownloadEventConfig* known = status.Find(file.Key);
    if (!known) status.configList.push_back(file);
    else if (file.Status == eEventDownloadStatus::Successed) *known = file;
  }
  SaveStatuses(batch.type);
}

// ---- Tables

std::optional<std::string> DynamicEventConfigHandler::LoadConfigData(eDynamicEventType type, const std::string& eventId,
                                                                     const std::string& key) {
  ConfigStatusData* status = Find(type, eventId);
  DownloadEventConfig* config = status ? status->Find(key) : nullptr;
  if (!config || config->Status != eEventDownloadStatus::Successed) return {};
  std::string path = DataFile(type, eventId, key, config->isSecond);
  std::optional<std::string> bytes = Files::Exists(path) ? Files::Read(path) : std::nullopt;
  if (bytes) bytes = SavedRecords::Unseal(std::move(*bytes));
  if (!bytes) return {};
  return Unpacked(std::move(*bytes), config->Format);
}

void DynamicEventConfigHandler::GetConfig(eDynamicEventType type, const std::string& eventId, const std::string& key,
                                          const ValueType& list, void* rows) {
  readers[type].Set(key, &list);
  const std::optional<std::string> text = LoadConfigData(type, eventId, key);
  if (text) {
    if (TableFaults::onTable) TableFaults::onTable(eventId, key, *text, list);
    const std::string missing = MissingColumn(*text, list.item->record());
    if (!missing.empty()) Log::Warning("The table " + key + " of " + eventId + " can't be used: it lacks the column " + missing);
    const bool isRead = missing.empty() && Guarded("reading an event's table", [&] { ConvertCsvToData(*text, list, rows); });
    if (isRead) return;
  }
  list.reset(rows);
  // As a failed table it is downloaded again at the next opportunity.
  ConfigStatusData* status = Find(type, eventId);
  if (DownloadEventConfig* config = status ? status->Find(key) : nullptr) {
    config->Status = eEventDownloadStatus::Failed;
    SaveStatuses(type);
  }
}

// ---- For the player's other devices: see StoredEvent.h

std::optional<StoredEvent> StoredEvent::Copy(eDynamicEventType type, const std::string& eventId) {
  const std::vector<ConfigStatusData>& statuses = DynamicEventConfigHandler::I->LoadListConfigStatus(type);
  auto status = std::ranges::find(statuses, eventId, &ConfigStatusData::eventId);
  if (status == statuses.end()) return std::nullopt;
  StoredEvent event{type, *status, {}};
  event.status.configList.clear();
  for (DownloadEventConfig config : status->configList) {
    std::optional<std::string> table = DynamicEventConfigHandler::I->LoadConfigData(type, eventId, config.Key);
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
  for (const StoredEvent& event : events) {
    Files::MakeFolder(FolderOf(event.type));
    for (const auto& [key, table] : event.tables)
      files.Set(DataFile(event.type, event.status.eventId, key, false), SavedRecords::Seal(table));
    std::vector<ConfigStatusData> statuses = ReadStatuses(event.type);
    std::erase_if(statuses, [&](const ConfigStatusData& known) { return known.eventId == event.status.eventId; });
    statuses.push_back(event.status);
    files.Set(FolderOf(event.type) + FILE_CONFIG_STATUS, SavedRecords::Seal(Json::Write(statuses)));
  }
  std::vector<std::string> paths;
  for (const auto& [path, bytes] : files) paths.push_back(path);
  return Files::WriteMany(paths, [&](size_t i) { return files.Entries()[i].second; });
}

void StoredEvent::ForgetTables(eDynamicEventType type, const std::string& eventId) {
  for (const ConfigStatusData& status : DynamicEventConfigHandler::I->LoadListConfigStatus(type))
    if (status.eventId == eventId) DeleteTables(type, status);
}
