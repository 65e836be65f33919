// NewTables.cpp: compares new tables with what their event reads, and with the tables that it has.
#include "liveops/tables/NewTables.h"

#include "engine/core/Log.h"
#include "engine/data/Tables.h"
#include "engine/files/Compression.h"
#include "framework/core/GZipCompressor.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "liveops/tables/EventFiles.h"
#include "liveops/tables/RewardTable.h"
#include "liveops/tables/TableVersions.h"

NewTables::NewTables(eDynamicEventType type, const DynamicEventInfo& line, const Map<std::string, std::string>& urls)
    : type(type), line(line) {
  const ConfigStatusData* last = DynamicEventConfigHandler::I->FindLine(type, line.id);
  for (const auto& [key, url] : urls) {
    DownloadEventConfig& file = files.emplace_back();
    file.Key = key;
    file.Status = eEventDownloadStatus::Downloading;
    file.Url = url;
    file.ver = line.ver;
    if (file.Address().ends_with(".gz")) file.Format = eCompressFormat::Gzip;
    const DownloadEventConfig* lastTable = last ? last->Find(key) : nullptr;
    file.isSecond = lastTable && !lastTable->isSecond;
  }
}

// The log-in page of a hotel's network arrives as a success, too. A table differs from it by the names of columns in its
// first line. Semicolons are allowed, since a table that was exported with them is refused later, with a message that helps
// designers.
static bool CanBeTable(std::string_view text) {
  const std::string_view firstLine = text.substr(0, text.find_first_of("\r\n"));
  return std::ranges::any_of(Tables::SplitLine(firstLine), [](const std::string& name) {
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == ';'; });
  });
}

// The text of a table that has arrived. Empty if it hasn't, or if it is too large, damaged, or no table at all.
std::string NewTables::TextOf(const DownloadEventConfig& file) const {
  const std::string* packed = bytes.Find(file.Key);
  if (!packed || packed->size() > EventFiles::LARGEST_TABLE) return {};
  std::string text = *packed;
  if (file.Format == eCompressFormat::Gzip) {
    const bool isWhole = Gzip::StatedSize(text) <= EventFiles::LARGEST_TABLE && GZipCompressor::VerifyContentBuffer(text);
    if (!isWhole) return {};
    text = Gzip::Unpack(text, EventFiles::LARGEST_TABLE).value_or("");
  }
  return CanBeTable(text) ? text : "";
}

void NewTables::RefuseBad() {
  std::map<std::string, std::string> texts;
  for (DownloadEventConfig& file : files) {
    const std::string text = TextOf(file);
    const bool isRefused = text.empty() && bytes.Contains(file.Key);
    if (isRefused) Log::Warning("The new table " + file.Key + " of " + line.id + " is too large, damaged, or no table at all");
    if (text.empty()) file.Status = eEventDownloadStatus::Failed;
    else texts[file.Key] = text;
  }
  const std::string slip = DynamicEventConfigHandler::SlipIn(type, texts);
  if (slip.empty()) return;
  Log::Warning("The new tables of " + line.id + " aren't taken: " + slip);
  for (DownloadEventConfig& file : files) file.Status = eEventDownloadStatus::Failed;
}

// ---- Together

bool NewTables::TakesAway() const {
  return std::ranges::any_of(files, [this](const DownloadEventConfig& file) {
    const std::optional<std::string> last = DynamicEventConfigHandler::I->LoadConfigData(type, line.id, file.Key);
    return last && file.IsGood() && !TableVersions::OnlyAdds(RewardTable(TextOf(file)), RewardTable(*last));
  });
}

bool NewTables::CanReplaceLast() const {
  const ConfigStatusData* last = DynamicEventConfigHandler::I->FindLine(type, line.id);
  const bool hasLastTables = last && std::ranges::all_of(files, [last](const DownloadEventConfig& file) {
    const DownloadEventConfig* lastTable = last->Find(file.Key);
    return lastTable && lastTable->IsGood();
  });
  return hasLastTables ? std::ranges::all_of(files, &DownloadEventConfig::IsGood)
                       : std::ranges::any_of(files, &DownloadEventConfig::IsGood);
}
