// RemoteLevelDownloadManager.h: levels that are newer than those of the program, downloaded as packs.
#pragma once
#include "framework/core/Singleton.h"

class RemoteLevelDownloadManager : public ManualSingletonMono<RemoteLevelDownloadManager> {
  FIELDS(RemoteLevelDownloadManager)
  std::string NormalLevelPackName = "Levels";

  void RegisterSaveData() {}
  // Takes the pack that remote configuration names.
  void GetLevelByRemoteConfig();
};
