// DynamicLiveOpsConfigHandler.cpp: downloads, checks and stores the archives of live-ops.
#include "liveops/rules/DynamicLiveOpsConfigHandler.h"

#include "engine/data/Encoding.h"
#include "engine/files/Files.h"
#include "framework/core/SavedRecords.h"
#include "framework/core/ZipCompressor.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "services/server/UWRManager.h"

// Brings the archives of one type from the server to the disk in stages: DownloadConfig asks for
// them, OnAnswer tests each one, Store writes them once all are readable, and End reports the
// outcome to DynamicLiveOpsManager. A Batch counts what is still awaited in each stage. Callbacks
// carry the number of their DownloadConfig call, so that Find can turn away those of a batch that
// was replaced. LoadConfigData reads the files back from the same paths, and undoes first the seal
// and then the compression.
static std::string PathOf(eDynamicLiveOpsType type, const std::string& key) {
  return Files::DataFolder() + "DynamicLiveOps/" + NameOf(type) + "/" + Encoding::ForUrl(key);
}

void DynamicLiveOpsConfigHandler::DownloadConfig(eDynamicLiveOpsType type, const std::string& id,
                                                 const Map<std::string, std::string>& urls) {
  questions++;
  const int question = questions;
  // The batch must be in place with its full count before the first request goes out, since each
  // answer looks it up and lowers the count. It replaces an older batch of this type.
  downloadDict.Set(type, {question, id, urls.Count()});
  for (const auto& [key, given] : urls) {
    std::string url = given;
    std::erase_if(url, [](char c) { return c == '\r' || c == '\n'; });
    UWRManager::I->GetByteData(url,
                               Do(this, [=, this, key = key](const std::string& bytes) { OnAnswer(type, question, key, &bytes); }),
                               Do(this, [=, this, key = key] { OnAnswer(type, question, key, nullptr); }));
  }
}

DynamicLiveOpsConfigHandler::Batch* DynamicLiveOpsConfigHandler::Find(eDynamicLiveOpsType type, int question) {
  Batch* batch = downloadDict.Find(type);
  return batch && batch->question == question ? batch : nullptr;
}

void DynamicLiveOpsConfigHandler::OnAnswer(eDynamicLiveOpsType type, int question, const std::string& key,
                                           const std::string* bytes) {
  Batch* batch = Find(type, question);
  if (!batch) return;
  // The contents are unpacked merely as a test and then dropped. The batch keeps the packed bytes,
  // which LoadConfigData unpacks again.
  const bool isReadable = bytes && ZipCompressor::IsZipBufferValid(*bytes) &&
                          Guarded("reading a live-ops archive", [&] { ZipCompressor::DecompressBuffer(*bytes, encPw); });
  if (isReadable) batch->files.Set(key, *bytes);
  else batch->failed = true;
  batch->waiting--;
  if (batch->waiting > 0) return;
  // One bad archive spoils the batch. Nothing has been written by then, so the archives from last
  // time remain.
  if (batch->failed) End(type);
  else Store(type, *batch);
}

// Archives arrive while the game starts. It doesn't wait for the disk.
void DynamicLiveOpsConfigHandler::Store(eDynamicLiveOpsType type, Batch& batch) {
  // The counter is used a second time: with two archives it fell from 2 to 0 for the answers, and
  // now does so for the writes.
  batch.waiting = batch.files.Count();
  Files::MakeFolder(Files::DataFolder() + "DynamicLiveOps/" + NameOf(type));
  for (const auto& [key, bytes] : batch.files)
    Files::WriteLater(PathOf(type, key), SavedRecords::Seal(bytes),
                      [self = Ref(this), type, question = batch.question](bool written) {
      if (self) self->OnStored(type, question, written);
    });
}

void DynamicLiveOpsConfigHandler::OnStored(eDynamicLiveOpsType type, int question, bool written) {
  Batch* batch = Find(type, question);
  if (!batch) return;
  if (!written) batch->failed = true;
  batch->waiting--;
  if (batch->waiting == 0) End(type);
}

void DynamicLiveOpsConfigHandler::End(eDynamicLiveOpsType type) {
  // The batch leaves the map before the manager is told. If the manager's reaction starts a new
  // download of this type, that batch isn't removed by mistake.
  Batch batch = std::move(*downloadDict.Find(type));
  downloadDict.Remove(type);
  if (batch.failed) DynamicLiveOpsManager::I->DownloadFailed(type);
  else DynamicLiveOpsManager::I->DownloadSuccessed(type, batch.id);
}

std::optional<Map<std::string, std::string>> DynamicLiveOpsConfigHandler::LoadConfigData(eDynamicLiveOpsType type,
                                                                                         const std::string& key) const {
  std::string path = PathOf(type, key);
  std::optional<std::string> bytes = Files::Exists(path) ? Files::Read(path) : std::nullopt;
  if (bytes) bytes = SavedRecords::Unseal(std::move(*bytes));
  if (!bytes) return {};
  // This stays empty unless unpacking succeeds, so the caller gets the same answer for a missing,
  // an unsealable and an unreadable archive.
  std::optional<Map<std::string, std::string>> files;
  Guarded("reading a live-ops archive", [&] { files = ZipCompressor::DecompressBuffer(*bytes, encPw); });
  return files;
}
