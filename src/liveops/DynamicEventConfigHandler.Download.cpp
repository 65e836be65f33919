// DynamicEventConfigHandler.Download.cpp: downloads new tables of a line. They come into use together, or not at all.
#include "liveops/DynamicEventConfigHandler.h"

#include "engine/core/Log.h"
#include "engine/data/Compression.h"
#include "engine/data/Files.h"
#include "engine/data/Tables.h"
#include "framework/core/GZipCompressor.h"
#include "framework/core/SavedRecords.h"
#include "liveops/EventFiles.h"
#include "liveops/RewardTable.h"
#include "liveops/TableFaults.h"
#include "liveops/TableReader.h"
#include "online/transport/UWRManager.h"

namespace {
std::string WithoutLineBreaks(std::string url) {
  std::erase_if(url, [](char c) { return c == '\r' || c == '\n'; });
  return url;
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

// The text of a table that has arrived. Empty if it hasn't, or if it is too large, damaged, or no table at all.
std::string TextOf(const NewTables& tables, const DownloadEventConfig& file) {
  const std::string* bytes = tables.bytes.Find(file.Key);
  if (!bytes || bytes->size() > EventFiles::LARGEST_TABLE) return {};
  std::string text = *bytes;
  if (file.Format == eCompressFormat::Gzip) {
    const bool isWhole = Gzip::StatedSize(text) <= EventFiles::LARGEST_TABLE && GZipCompressor::VerifyContentBuffer(text);
    if (!isWhole) return {};
    text = Gzip::Unpack(text, EventFiles::LARGEST_TABLE).value_or("");
  }
  return CanBeTable(text) ? text : "";
}

bool IsGood(const DownloadEventConfig& file) { return file.Status != eEventDownloadStatus::Failed; }
}  // namespace

bool DynamicEventConfigHandler::IsDownloading(const std::string& eventId) const {
  const Task<>* download = downloads.Find(eventId);
  return download && !download->Done();
}

bool DynamicEventConfigHandler::IsDownloading() const {
  return std::ranges::any_of(downloads, [](const auto& download) { return !download.second.Done(); });
}

void DynamicEventConfigHandler::CheckConfigStatus(const DynamicEventInfo& eventInfo, eDynamicEventType type, Urls& urls) {
  const ConfigStatusData* status = Find(type, eventInfo.id);
  if (!status) return;
  for (const DownloadEventConfig& config : status->configList) {
    const std::string* url = urls.Find(config.Key);
    const bool isCurrent = url && config.Status == eEventDownloadStatus::Successed && config.Url == *url &&
                           config.ver == eventInfo.ver;
    if (isCurrent && Files::Exists(EventFiles::PathOfTable(type, eventInfo.id, config.Key, config.isSecond)))
      urls.Remove(config.Key);
  }
}

void DynamicEventConfigHandler::DownloadConfig(eDynamicEventType type, const DynamicEventInfo& eventInfo, const Urls& urls,
                                               MayReplaceLast mayReplaceLast) {
  NewTables tables{.type = type, .line = eventInfo};
  const ConfigStatusData* last = Find(type, eventInfo.id);
  for (const auto& [key, url] : urls) {
    const bool isPacked = WithoutLineBreaks(url).ends_with(".gz");
    const DownloadEventConfig* lastTable = last ? last->Find(key) : nullptr;
    tables.files.push_back({
        .Key = key,
        .Format = isPacked ? eCompressFormat::Gzip : eCompressFormat::None,
        .Status = eEventDownloadStatus::Downloading,
        .Url = url,
        .ver = eventInfo.ver,
        .isSecond = lastTable && !lastTable->isSecond,
    });
  }
  downloads.Set(eventInfo.id, Download(tables, mayReplaceLast));
}

Task<> DynamicEventConfigHandler::Download(NewTables tables, MayReplaceLast mayReplaceLast) {
  std::vector<Task<UWRReply>> answers;  // All tables are asked for at the same time.
  for (const DownloadEventConfig& file : tables.files) answers.push_back(UWRManager::I->Send("GET", WithoutLineBreaks(file.Url)));
  for (size_t i = 0; i < answers.size(); i++) {
    const UWRReply answer = co_await answers[i];
    if (answer) tables.bytes.Set(tables.files[i].Key, answer.text);
    else tables.files[i].Status = eEventDownloadStatus::Failed;
  }
  RefuseBadTables(tables);
  if (!mayReplaceLast(tables) || !CanReplaceLast(tables)) co_return;

  // Many tables arrive at once when the game starts. It doesn't wait for the disk.
  Files::MakeFolder(EventFiles::FolderOf(tables.type));
  const auto isWritten = std::make_shared<Map<std::string, bool>>();  // By key. The disk may outlast this function.
  const size_t goodTables = size_t(std::ranges::count_if(tables.files, IsGood));
  for (const DownloadEventConfig& file : tables.files) {
    if (!IsGood(file)) continue;
    Files::WriteLater(EventFiles::PathOfTable(tables.type, tables.line.id, file.Key, file.isSecond),
                      SavedRecords::Seal(tables.bytes.Get(file.Key)),
                      [isWritten, key = file.Key](bool written) { isWritten->Set(key, written); });
  }
  co_await Until([written = isWritten.get(), goodTables] { return size_t(written->Count()) == goodTables; });
  for (DownloadEventConfig& file : tables.files)
    file.Status = isWritten->Get(file.Key) ? eEventDownloadStatus::Successed : eEventDownloadStatus::Failed;

  // The player may have paid while the tables were written, and one of them may have failed.
  if (mayReplaceLast(tables) && CanReplaceLast(tables)) TakeIntoUse(tables);
}

bool DynamicEventConfigHandler::HasGoodTable(eDynamicEventType type, const std::string& eventId, const std::string& key,
                                             const ValueType& rows) {
  const std::optional<std::string> table = LoadConfigData(type, eventId, key);
  if (!table) return false;
  const TableReader::Findings found = TableReader::Check(*table, rows);
  return found.problem.empty() && found.faults.empty();
}

// Marks tables as failed that the event can't use. A table with a single bad cell is refused only if there is a good one
// already.
void DynamicEventConfigHandler::RefuseBadTables(NewTables& tables) {
  for (DownloadEventConfig& file : tables.files) {
    const std::string text = TextOf(tables, file);
    if (text.empty()) {
      file.Status = eEventDownloadStatus::Failed;
      continue;
    }
    const ValueType* rows = readers[tables.type].Get(file.Key);
    if (!rows) continue;  // No event has read this table yet, so nobody knows what it must look like.
    const TableReader::Findings found = TableReader::Check(text, *rows);
    std::string problem = found.problem;
    if (problem.empty() && HasGoodTable(tables.type, tables.line.id, file.Key, *rows)) problem = found.FirstFault();
    if (problem.empty()) continue;
    Log::Warning("The new table " + file.Key + " of " + tables.line.id + " isn't taken: " + problem);
    if (TableFaults::onTable) TableFaults::onTable(tables.line.id, file.Key, text, *rows);
    file.Status = eEventDownloadStatus::Failed;
  }
}

bool DynamicEventConfigHandler::TakesAway(const NewTables& tables) {
  return std::ranges::any_of(tables.files, [&](const DownloadEventConfig& file) {
    const std::optional<std::string> last = LoadConfigData(tables.type, tables.line.id, file.Key);
    return last && IsGood(file) && !RewardTable(TextOf(tables, file)).OnlyAddsTo(RewardTable(*last));
  });
}

// New tables take the place of the last ones all together, or not at all. If the line had none before, whatever has arrived
// stays, and the rest is asked for again.
bool DynamicEventConfigHandler::CanReplaceLast(const NewTables& tables) {
  const ConfigStatusData* last = Find(tables.type, tables.line.id);
  const bool hasLastTables = last && std::ranges::all_of(tables.files, [&](const DownloadEventConfig& file) {
    const DownloadEventConfig* lastTable = last->Find(file.Key);
    return lastTable && IsGood(*lastTable);
  });
  return hasLastTables ? std::ranges::all_of(tables.files, IsGood) : std::ranges::any_of(tables.files, IsGood);
}

void DynamicEventConfigHandler::TakeIntoUse(const NewTables& tables) {
  const bool areComplete = std::ranges::all_of(tables.files, IsGood);
  const bool isNewLine = !Find(tables.type, tables.line.id);
  if (areComplete || isNewLine) Note(tables.type, tables.line);
  ConfigStatusData& status = *Find(tables.type, tables.line.id);
  for (const DownloadEventConfig& file : tables.files) {
    DownloadEventConfig* known = status.Find(file.Key);
    if (!known) status.configList.push_back(file);
    else if (IsGood(file)) *known = file;
  }
  SaveStatuses(tables.type);
}
