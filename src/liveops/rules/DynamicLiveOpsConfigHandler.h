// DynamicLiveOpsConfigHandler.h: downloads the archives of live-ops, and keeps them on this device. New archives replace
// the last ones only when all of them have arrived and can be read.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/core/Singleton.h"

class DynamicLiveOpsConfigHandler : public Singleton<DynamicLiveOpsConfigHandler> {
 public:
  std::string encPw;  // The password of protected archives. It must not be written into a log.

  // `urls` holds the addresses by the settings that name them. At the end, this calls DownloadSuccessed or DownloadFailed
  // of DynamicLiveOpsManager once.
  void DownloadConfig(eDynamicLiveOpsType type, const std::string& id, const Map<std::string, std::string>& urls);
  // The contents of the files in an archive, by their names. None if the archive is missing or damaged.
  std::optional<Map<std::string, std::string>> LoadConfigData(eDynamicLiveOpsType type, const std::string& key) const;

 private:
  // The archives of one type that are being downloaded, and then written.
  struct Batch {
    int question = 0;  // The number of the call of DownloadConfig.
    std::string id;
    size_t waiting = 0;                   // The answers, and later the written files, that are still missing.
    Map<std::string, std::string> files;  // The archives that have arrived.
    bool failed = false;
  };
  // None if a newer call for this type has begun. Answers to the old one are dropped then.
  Batch* Find(eDynamicLiveOpsType type, int question);
  void OnAnswer(eDynamicLiveOpsType type, int question, const std::string& key, const std::string* bytes);
  void Store(eDynamicLiveOpsType type, Batch& batch);
  void OnStored(eDynamicLiveOpsType type, int question, bool written);
  void End(eDynamicLiveOpsType type);

  Map<eDynamicLiveOpsType, Batch> downloadDict;
  int questions = 0;  // The number of calls of DownloadConfig.
};
