// DynamicEventConfigHandler.Download.cpp: downloads new tables of a line, and takes them into use.
#include "liveops/tables/DynamicEventConfigHandler.h"

#include <cassert>

#include "engine/files/Files.h"
#include "framework/core/SavedRecords.h"
#include "liveops/tables/EventFiles.h"
#include "services/server/UWRManager.h"

// Each line has one entry in `downloads`, which stays there when the download is done, so both
// questions look at Done. CheckConfigStatus strikes out the tables that needn't be fetched, and
// DownloadConfig starts a task for the urls it is given. That task fetches the tables, writes the
// good ones and waits for the disk, and only then does TakeIntoUse change the saved lines.
bool DynamicEventConfigHandler::IsDownloading(const std::string& lineId) const {
  const Task<>* download = downloads.Find(lineId);
  return download && !download->Done();
}

bool DynamicEventConfigHandler::IsDownloading() const {
  return std::ranges::any_of(downloads, [](const auto& download) { return !download.second.Done(); });
}

void DynamicEventConfigHandler::CheckConfigStatus(const DynamicEventInfo& line, eDynamicEventType type, Urls& urls) {
  const ConfigStatusData* saved = Find(type, line.id);
  if (!saved) return;
  for (const DownloadEventConfig& table : saved->configList) {
    const std::string* url = urls.Find(table.Key);
    // A new address or a new version is enough to fetch a table again, and so is an earlier
    // failure.
    const bool isCurrent = url && table.Status == eEventDownloadStatus::Successed && table.Url == *url && table.ver == line.ver;
    // The saved status doesn't prove that the file is still on the disk, so this looks for it.
    if (isCurrent && Files::Exists(EventFiles::PathOfTable(type, line.id, table.Key, table.isSecond))) urls.Remove(table.Key);
  }
}

void DynamicEventConfigHandler::DownloadConfig(eDynamicEventType type, const DynamicEventInfo& line, const Urls& urls,
                                               MayReplaceLast mayReplaceLast) {
  assert(!IsDownloading(line.id));  // The new download would end the one that runs.
  downloads.Set(line.id, Download(NewTables(type, line, urls), mayReplaceLast));
}

// The parameters are taken by value because the coroutine goes on after DownloadConfig has
// returned. A reference to the temporary NewTables would dangle after the first wait.
Task<> DynamicEventConfigHandler::Download(NewTables tables, MayReplaceLast mayReplaceLast) {
  std::vector<Task<UWRReply>> answers;  // All tables are asked for at the same time.
  for (const DownloadEventConfig& file : tables.files) answers.push_back(UWRManager::I->Send("GET", file.Address()));
  for (size_t i = 0; i < answers.size(); i++) {
    const UWRReply answer = co_await answers[i];
    // Answers and files share their index, so an answer finds its table in whatever order the
    // replies arrive.
    if (answer) tables.bytes.Set(tables.files[i].Key, answer.text);
    else tables.files[i].Status = eEventDownloadStatus::Failed;
  }
  tables.RefuseBad();
  // Asked before anything is written, so that a refused set of tables costs no work on the disk.
  if (!mayReplaceLast(tables) || !tables.CanReplaceLast()) co_return;

  // Many tables arrive at once when the game starts. It doesn't wait for the disk.
  Files::MakeFolder(EventFiles::FolderOf(tables.type));
  const auto isWritten = std::make_shared<Map<std::string, bool>>();  // By key. The disk may outlast this function.
  const size_t goodTables = size_t(std::ranges::count_if(tables.files, &DownloadEventConfig::IsGood));
  for (const DownloadEventConfig& file : tables.files) {
    if (!file.IsGood()) continue;
    Files::WriteLater(EventFiles::PathOfTable(tables.type, tables.line.id, file.Key, file.isSecond),
                      SavedRecords::Seal(tables.bytes.Get(file.Key)),
                      [isWritten, key = file.Key](bool written) { isWritten->Set(key, written); });
  }
  // This counts results, not successes, so a failed write ends the wait too. If 1 of 3 tables
  // failed to download, it waits for 2. The keys must differ, or the count would never get there.
  co_await Until([written = isWritten.get(), goodTables] { return size_t(written->Count()) == goodTables; });
  for (DownloadEventConfig& file : tables.files)
    file.Status = isWritten->Get(file.Key) ? eEventDownloadStatus::Successed : eEventDownloadStatus::Failed;

  // The player may have paid while the tables were written, and one of them may have failed.
  if (mayReplaceLast(tables) && tables.CanReplaceLast()) TakeIntoUse(tables);
}

void DynamicEventConfigHandler::TakeIntoUse(const NewTables& tables) {
  const bool areComplete = std::ranges::all_of(tables.files, &DownloadEventConfig::IsGood);
  const bool isNewLine = !Find(tables.type, tables.line.id);
  // If a table of a known line is missing, the line keeps its former version and info, while the
  // good tables are still taken over below.
  if (areComplete || isNewLine) ChangeLine(tables.type, tables.line);
  // Find can't return null here, because a line that was unknown has just been added by
  // ChangeLine.
  ConfigStatusData& saved = *Find(tables.type, tables.line.id);
  for (const DownloadEventConfig& file : tables.files) {
    DownloadEventConfig* known = saved.Find(file.Key);
    // A new table is noted even if it failed, but a failed one never replaces an entry that is
    // already known.
    if (!known) saved.configList.push_back(file);
    else if (file.IsGood()) *known = file;
  }
  // The tables are on the disk by now, so the saved list doesn't name a new one before its file is
  // written.
  SaveLines(tables.type);
}
