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
static constexpr size_t LARGEST = size_t(8) << 20;  // bytes of a table, packed or not

namespace {
std::string FolderOf(eDynamicEventType type) { return Files::DataFolder() + "DynamicEvents/" + NameOf(type) + "/"; }

// Ids and keys come from outside: what a file name can't hold is escaped.
std::string DataFile(eDynamicEventType type, const std::string& eventId, const std::string& key, bool isSecond) {
  std::string name = Encoding::ForUrl(eventId + "_" + key);
  return FolderOf(type) + (Files::IsSafeName(name) ? name : Encoding::Sha256(name)) + (isSecond ? "+" : "");
}

void DeleteTables(eDynamicEventType type, const ConfigStatusData& status) {
  for (const DownloadEventConfig& config : status.configList)
    for (bool isSecond : {false, true}) Files::Delete(DataFile(type, status.eventId, config.Key, isSecond));
}

std::string Bare(std::string url) {
  std::erase_if(url, [](char c) { return c == '\r' || c == '\n'; });
  return url;
}

std::optional<std::string> Unpacked(std::string bytes, eCompressFormat format) {
  return format == eCompressFormat::Gzip ? Gzip::Unpack(bytes, LARGEST) : std::optional(std::move(bytes));
}

// A hotel's log-in page comes as a success, too.
template <class F>
bool HasColumn(std::string_view table, F&& isKnown) {
  return std::ranges::any_of(Tables::SplitLine(table.substr(0, table.find_first_of("\r\n"))), isKnown);
}
// One with semicolons in place of commas is left to its reader, which names it to designers.
bool CanBeTable(std::string_view text) {
  return HasColumn(text, [](const std::string& name) {
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == ';'; });
  });
}
}  // namespace

DownloadEventConfig* ConfigStatusData::Find(const std::string& key) {
  for (DownloadEventConfig& config : configList)
    if (config.Key == key) return &config;
  return nullptr;
}

// ---- What is known of the events of a kind, in one file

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

bool DynamicEventConfigHandler::Note(eDynamicEventType type, const DynamicEventInfo& eventInfo) {
  ConfigStatusData* status = Find(type, eventInfo.id);
  if (status && Json::Write(status->info) == Json::Write(eventInfo)) return false;
  if (!status) status = &Statuses(type).emplace_back();
  status->eventId = eventInfo.id;
  status->version = eventInfo.ver;
  status->info = eventInfo;
  return true;
}

void DynamicEventConfigHandler::Remember(eDynamicEventType type, const DynamicEventInfo& eventInfo) {
  if (Note(type, eventInfo)) SaveStatuses(type);
}

std::optional<DynamicEventInfo> DynamicEventConfigHandler::LoadConfigStatusEventInfo(eDynamicEventType type,
                                                                                     const std::string& eventId) {
  ConfigStatusData* status = Find(type, eventId);
  return status ? std::optional(status->info) : std::nullopt;
}

void DynamicEventConfigHandler::TryDeleteOldEvent(const std::vector<DynamicEventInfo>& eventList) {
  for (auto& [type, statuses] : saveConfigStatusDict) {
    auto isOfKind = [type](const DynamicEventInfo& info) { return info.GetEventType() == type; };
    if (std::none_of(eventList.begin(), eventList.end(), isOfKind)) continue;
    std::string inUse = DynamicEventInfo::IdTimeModeToNormalId(DynamicEventManager::GetBaseEventId(type));
    bool forgets = std::erase_if(statuses, [&](const ConfigStatusData& status) {
      bool isKnown = status.eventId == inUse ||
                     std::ranges::any_of(eventList, [&](const DynamicEventInfo& info) { return info.id == status.eventId; });
      if (!isKnown) DeleteTables(type, status);
      return !isKnown;
    });
    if (forgets) SaveStatuses(type);
  }
}

// ---- Downloads

void DynamicEventConfigHandler::CheckConfigStatus(const DynamicEventInfo& eventInfo, eDynamicEventType type, Urls& urls) {
  const ConfigStatusData* status = Find(type, eventInfo.id);
  if (!status) return;
  for (const DownloadEventConfig& config : status->configList) {
    const std::string* url = urls.Find(config.Key);
    bool isCurrent = url && config.Status == eEventDownloadStatus::Successed && config.Url == *url && config.ver == eventInfo.ver;
    if (isCurrent && Files::Exists(DataFile(type, eventInfo.id, config.Key, config.isSecond))) urls.Remove(config.Key);
  }
}

void DynamicEventConfigHandler::DownloadConfig(eDynamicEventType type, const DynamicEventInfo& eventInfo, const Urls& urls) {
  Batch& batch = downloadDict[eventInfo.id];
  batch.type = type;
  batch.info = eventInfo;
  const ConfigStatusData* last = Find(type, eventInfo.id);
  for (const auto& [key, url] : urls) {
    eCompressFormat format = Bare(url).ends_with(".gz") ? eCompressFormat::Gzip : eCompressFormat::None;
    const DownloadEventConfig* known = last ? last->Find(key) : nullptr;
    batch.files.push_back({key, format, eEventDownloadStatus::Downloading, url, eventInfo.ver, known && !known->isSecond});
  }
  for (const auto& [key, url] : urls)
    UWRManager::I->GetByteData(
        Bare(url), Do(this, [this, id = eventInfo.id, key = key](const std::string& bytes) { OnAnswer(id, key, &bytes); }),
        Do(this, [this, id = eventInfo.id, key = key] { OnAnswer(id, key, nullptr); }));
}

void DynamicEventConfigHandler::OnAnswer(const std::string& eventId, const std::string& key, const std::string* bytes) {
  Batch& batch = *downloadDict.Find(eventId);
  if (bytes) batch.bytes.Set(key, *bytes);
  else std::ranges::find(batch.files, key, &DownloadEventConfig::Key)->Status = eEventDownloadStatus::Failed;
  bool isComplete = std::ranges::all_of(batch.files, [&](const DownloadEventConfig& file) {
    return file.Status == eEventDownloadStatus::Failed || batch.bytes.Contains(file.Key);
  });
  if (isComplete) Accept(eventId);
}

static bool HasGoodTable(eDynamicEventType type, const std::string& eventId, const std::string& key, const ValueType& rows) {
  std::optional<std::string> last = DynamicEventConfigHandler::I->LoadConfigData(type, eventId, key);
  return last && DynamicEventConfigHandler::ProblemOf(*last, rows).empty() &&
         DynamicEventConfigHandler::BadCellOf(*last, rows).empty();
}

bool DynamicEventConfigHandler::HasSlip(eDynamicEventType type, const std::string& eventId) const {
  return std::ranges::any_of(readers.Get(type), [&](const auto& reader) {
    std::optional<std::string> table = I->LoadConfigData(type, eventId, reader.first);
    return table && !BadCellOf(*table, *reader.second).empty();
  });
}

// Is each table one that the event can use? What is refused here changes nothing.
void DynamicEventConfigHandler::Judge(Batch& batch) {
  for (DownloadEventConfig& file : batch.files) {
    const std::string* bytes = batch.bytes.Find(file.Key);
    bool isGood = bytes && bytes->size() <= LARGEST;
    if (isGood && file.Format == eCompressFormat::Gzip)
      isGood = Gzip::StatedSize(*bytes) <= LARGEST && GZipCompressor::VerifyContentBuffer(*bytes);
    std::string text = isGood ? Unpacked(*bytes, file.Format).value_or("") : "";
    isGood = CanBeTable(text);
    const ValueType* rows = readers[batch.type].Get(file.Key);
    std::string problem = isGood && rows ? ProblemOf(text, *rows) : "";
    if (isGood && rows && problem.empty() && HasGoodTable(batch.type, batch.info.id, file.Key, *rows))
      problem = BadCellOf(text, *rows);
    if (!problem.empty()) {
      Log::Warning("The new table " + file.Key + " of " + batch.info.id + " isn't taken: " + problem);
      if (TableFaults::onTable) TableFaults::onTable(batch.info.id, file.Key, text, *rows);
      isGood = false;
    }
    if (!isGood) file.Status = eEventDownloadStatus::Failed;
  }
}

// Does one of the new tables lack anything that the last one has?
bool DynamicEventConfigHandler::TakesAway(const Batch& batch) {
  return std::ranges::any_of(batch.files, [&](const DownloadEventConfig& file) {
    std::optional<std::string> last = LoadConfigData(batch.type, batch.info.id, file.Key);
    const std::string* bytes = batch.bytes.Find(file.Key);
    if (!last || !bytes || file.Status == eEventDownloadStatus::Failed) return false;
    return !RewardTable(Unpacked(*bytes, file.Format).value_or("")).OnlyAddsTo(RewardTable(*last));
  });
}

// All have come, or can't be had. An event's tables belong together: they take the place of the last ones as a whole, or not at
// all. Only where there were none yet, whatever has come stays, and the rest is asked for again. The player may have paid while they were
// on their way: so this is asked again when they are stored.
bool DynamicEventConfigHandler::MayReplace(const Batch& batch) {
  if (const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(batch.type)) {
    if (DynamicEventManager::HasPaidAhead(*event, batch.info.id) && TakesAway(batch)) declined.Set(batch.info.id, batch.info.ver);
    DynamicEventInfo kept = batch.info;
    DynamicEventManager::KeepTables(*event, kept);
    if (kept.ver != batch.info.ver) return false;
  }
  auto isGood = [](const DownloadEventConfig& file) { return file.Status != eEventDownloadStatus::Failed; };
  const ConfigStatusData* last = Find(batch.type, batch.info.id);
  bool hasLast = last && std::ranges::all_of(batch.files, [&](const DownloadEventConfig& file) {
    const DownloadEventConfig* known = last->Find(file.Key);
    return known && isGood(*known);
  });
  return hasLast ? std::ranges::all_of(batch.files, isGood) : std::ranges::any_of(batch.files, isGood);
}

void DynamicEventConfigHandler::Accept(const std::string& eventId) {
  Batch& batch = *downloadDict.Find(eventId);
  Judge(batch);
  if (!MayReplace(batch)) {
    downloadDict.Remove(eventId);
    return;
  }
  Files::MakeFolder(FolderOf(batch.type));
  // Many come at once when the game starts: it doesn't stand still for the disk.
  for (const DownloadEventConfig& file : batch.files)
    if (file.Status != eEventDownloadStatus::Failed)
      Files::WriteLater(DataFile(batch.type, eventId, file.Key, file.isSecond), SavedRecords::Seal(*batch.bytes.Find(file.Key)),
                        [self = Ref(this), eventId, key = file.Key](bool written) {
        if (self) self->SetStored(eventId, key, written);
      });
}

void DynamicEventConfigHandler::SetStored(const std::string& eventId, const std::string& key, bool isStored) {
  Batch& batch = *downloadDict.Find(eventId);
  for (DownloadEventConfig& file : batch.files)
    if (file.Key == key) file.Status = isStored ? eEventDownloadStatus::Successed : eEventDownloadStatus::Failed;
  if (std::ranges::count(batch.files, eEventDownloadStatus::Downloading, &DownloadEventConfig::Status)) return;
  if (!MayReplace(batch)) {
    downloadDict.Remove(eventId);
    return;
  }
  bool isWhole = std::ranges::all_of(batch.files, [](auto& file) { return file.Status == eEventDownloadStatus::Successed; });
  if (isWhole || !Find(batch.type, eventId)) Note(batch.type, batch.info);
  ConfigStatusData& status = *Find(batch.type, eventId);
  for (const DownloadEventConfig& file : batch.files) {
    DownloadEventConfig* known = status.Find(file.Key);
    if (!known) status.configList.push_back(file);
    else if (file.Status == eEventDownloadStatus::Successed) *known = file;
  }
  SaveStatuses(batch.type);
  downloadDict.Remove(eventId);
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
  std::optional<std::string> text = LoadConfigData(type, eventId, key);
  if (text && TableFaults::onTable) TableFaults::onTable(eventId, key, *text, list);
  std::string missing = text ? MissingColumn(*text, list.item->record()) : "";
  if (!missing.empty()) Log::Warning("The table " + key + " of " + eventId + " can't be used: it lacks the column " + missing);
  if (text && missing.empty() && Guarded("reading an event's table", [&] { ConvertCsvToData(*text, list, rows); })) return;
  list.reset(rows);
  ConfigStatusData* status = Find(type, eventId);
  if (DownloadEventConfig* config = status ? status->Find(key) : nullptr) {
    config->Status = eEventDownloadStatus::Failed;
    SaveStatuses(type);
  }
}

// ---- For the player's other devices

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
  Map<std::string, std::string> files;  // by path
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
