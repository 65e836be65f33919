// DLCManager.h: pictures of events that are downloaded when they are needed.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/eDynamicEventType.h"

class DLCManager : public SingletonMono<DLCManager> {
  FIELDS(DLCManager)
  // "1.2 MB"; "NA" when there is nothing to download.
  std::string GetAtlasDownloadSize(eDynamicEventType eventType) const { return "NA"; }
  bool CheckHasAtlasInList(eDynamicEventType eventType) const { return false; }
  bool IsDLCAtlasReady(eDynamicEventType eventType) const { return true; }  // all art comes with the game
  // Says so at its end, however it ends.
  static inline constinit Event<> OnDownloadCompleted;
  void DownloadAtlas(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed, Action<float> onProgress) {}
  void CheckAndDownloadAtlas(eDynamicEventType eventType, Action<> onLoaded) { onLoaded(); }
};
