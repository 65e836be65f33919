// DynamicLiveOpsConfigHandler.h: the archives of live-ops on this device. New ones take the place of the old only when all
// of them have come and can be read.
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/core/Singleton.h"

class DynamicLiveOpsConfigHandler : public Singleton<DynamicLiveOpsConfigHandler> {
 public:
  std::string encPw;  // of protected archives; never into a log

  // Addresses by the key of the setting that names them. DynamicLiveOpsManager hears once how it ended.
  void DownloadConfig(eDynamicLiveOpsType type, const std::string& id, const Map<std::string, std::string>& urls);
  // The files of an archive, by their names in it; none when there is no good one.
  std::optional<Map<std::string, std::string>> LoadConfigData(eDynamicLiveOpsType type, const std::string& key) const;

 private:
  struct Batch {
    int question = 0;  // an answer to an older one of its kind is dropped
    std::string id;
    size_t waiting = 0;                   // for answers; then for files that are being written
    Map<std::string, std::string> files;  // that have come
    bool failed = false;
  };
  Batch* Find(eDynamicLiveOpsType type, int question);  // none when a newer question has been asked
  void OnAnswer(eDynamicLiveOpsType type, int question, const std::string& key, const std::string* bytes);
  void Store(eDynamicLiveOpsType type, Batch& batch);
  void OnStored(eDynamicLiveOpsType type, int question, bool written);
  void End(eDynamicLiveOpsType type);

  Map<eDynamicLiveOpsType, Batch> downloadDict;
  int questions = 0;
};
