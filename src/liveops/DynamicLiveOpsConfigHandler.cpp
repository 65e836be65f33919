/*
 * Downloads the archives of a live-op as one batch per type and keeps them only if each one has
 * come and can be unpacked. Each answer counts its batch down, and the last one writes the files
 * and reports to DynamicLiveOpsManager. LoadConfigData reads an archive back in reverse: first the
 * seal, then the zip.
 */
#include "liveops/DynamicLiveOpsConfigHandler.h"

#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "framework/core/SavedRecords.h"
#include "framework/core/ZipCompressor.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "online/transport/UWRManager.h"

// The type is part of the path, so the same key under two types gives two files.
static std::string PathOf(eDynamicLiveOpsType type, const std::string& key) {
  return Files::DataFolder() + "DynamicLiveOps/" + NameOf(type) + "/" + Encoding::ForUrl(key);
}

void DynamicLiveOpsConfigHandler::DownloadConfig(eDynamicLiveOpsType type, const std::string& id,
                                                 const Map<std::string, std::string>& urls) {
  int question = ++questions;
  // Replaces a batch of this type that still waits; its late answers carry a lower number and are
  // dropped in OnAnswer.
  downloadDict.Set(type, {question, id, urls.Count()});
  for (const auto& [key, given] : urls) {
    std::string url = given;
    std::erase_if(url, [](char c) { return c == '\r' || c == '\n'; });
    UWRManager::I->GetByteData(url,
                               Do(this, [=, this, key = key](const std::string& bytes) { OnAnswer(type, question, key, &bytes); }),
                               Do(this, [=, this, key = key] { OnAnswer(type, question, key, nullptr); }));
  }
}

void DynamicLiveOpsConfigHandler::OnAnswer(eDynamicLiveOpsType type, int question, const std::string& key,
                                           const std::string* bytes) {
  Batch* batch = downloadDict.Find(type);
  if (!batch || batch->question != question) return;
  // Unpacking is only a test here: the bytes are kept and stored still zipped.
  bool good = bytes && ZipCompressor::IsZipBufferValid(*bytes) &&
              Guarded("reading a live-ops archive", [&] { ZipCompressor::DecompressBuffer(*bytes, encPw); });
  if (good) batch->files.Set(key, *bytes);
  else batch->failed = true;
  // A failure doesn't end the batch early. With three archives, waiting goes 3, 2, 1, 0, and only
  // then is the outcome reported.
  if (--batch->waiting > 0) return;

  // The batch leaves the dictionary before the manager is called, so a download begun from that
  // call isn't removed here.
  Batch finished = std::move(*batch);
  downloadDict.Remove(type);
  if (!finished.failed && Store(type, finished.files)) DynamicLiveOpsManager::I->DownloadSuccessed(type, finished.id);
  else DynamicLiveOpsManager::I->DownloadFailed(type);
}

bool DynamicLiveOpsConfigHandler::Store(eDynamicLiveOpsType type, const Map<std::string, std::string>& files) const {
  std::vector<std::string> paths;
  for (const auto& [key, bytes] : files) paths.push_back(PathOf(type, key));
  Files::MakeFolder(Files::DataFolder() + "DynamicLiveOps/" + NameOf(type));
  // Paths and entries share the map's order, so index i means the same archive in both.
  return Files::WriteMany(paths, [&](size_t i) { return SavedRecords::Seal(files.Entries()[i].second); });
}

std::optional<Map<std::string, std::string>> DynamicLiveOpsConfigHandler::LoadConfigData(eDynamicLiveOpsType type,
                                                                                         const std::string& key) const {
  std::string path = PathOf(type, key);
  std::optional<std::string> bytes = Files::Exists(path) ? Files::Read(path) : std::nullopt;
  if (bytes) bytes = SavedRecords::Unseal(std::move(*bytes));
  if (!bytes) return {};
  std::optional<Map<std::string, std::string>> files;
  Guarded("reading a live-ops archive", [&] { files = ZipCompressor::DecompressBuffer(*bytes, encPw); });
  return files;
}
