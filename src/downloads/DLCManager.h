// DLCManager.h: downloads pictures from the home server when they are needed, and keeps them on the device. Those of events,
// seasons, ball designs and later towns come in this way.
//
//   DLCManager::I->CheckAndDownloadAtlas("Xmas2023", onLoaded, onLoadFailed);
//   <Image with="DLCImage" texturePath="Xmas2023/Garland" sprite="…until then"/>
//
// An atlas is a group of pictures, which lie together on one or more pages. Its pictures stand in a folder of server/art,
// from which the build makes the pages for the server, and a list of the pictures for the game. Prefabs/Managers/content.xml
// says which event needs which atlases; an event that needs none is always ready. A page is read from the device when one of
// its pictures is needed. If it is missing or broken, it is downloaded again.
#pragma once
#include <set>

#include "config/LiveOpsEnums.h"
#include "downloads/DownloadedPictures.h"
#include "framework/core/Singleton.h"

struct EventAtlasInfo {
  std::vector<DLCAtlasInfo> atlasInfo;
};

// What has been downloaded since the start. It is written into the preferences, but not read back.
struct DCLDataSave {
  FIELDS(DCLDataSave)
  std::vector<std::string> spriteDownloaded, atlasDownloaded;
};

class DLCManager : public SingletonMono<DLCManager> {
  FIELDS(DLCManager)
  // Raised when the download for an event ends, even if it has failed.
  static inline constinit Event<> OnDownloadCompleted;

  Map<eDynamicEventType, std::vector<std::string>> eventAtlases;  // the names of the atlases that each event needs
  std::vector<std::string> otherAtlases;                          // are downloaded one by one after the start
  // The atlases of these events are downloaded when the event becomes available, or already at the start (forceAutoDownload).
  std::vector<eDynamicEventType> atlasAutoDownloadConfigs;
  bool useAutoDownload = true, forceAutoDownload = false;

  // ---- Which atlases there are
  bool CheckHasAtlasInList(eDynamicEventType eventType) const { return dlcAtlasList.Contains(eventType); }
  std::vector<std::string> AtlasesOf(eDynamicEventType eventType) const;  // all atlases that the event may ever need
  // Null if no event needs such an atlas. Otherwise it lives as long as this manager.
  const DLCAtlasInfo* GetAtlasByName(const std::string& name) const;
  std::string GetAtlasDownloadSize(eDynamicEventType eventType) const;    // "1.2 MB", or "NA" for an unknown event
  static std::string GetSizeInMemory(int64_t bytesize);
  void ShowTotalSize() const;  // writes it into the log
  // The name of an event's atlas for a theme: "Festival_Fair".
  static std::string GetName(eDynamicEventType eventType, const std::string& theme);
  // Layouts may write "{MissionPass}/Title". This puts the name of the first atlas that
  // the event needs now in the place of the braces.
  static std::string Resolve(const std::string& path);

  // ---- What is on the device. These questions only look
  // Are all pages on the device that the event needs now? BaseDynamicEvent::Atlases names them. Pages that the server doesn't have
  // aren't waited for.
  bool IsDLCAtlasReady(eDynamicEventType eventType) const;
  // The server's copy of the game has other pictures than this one. So some pages of the atlas can't be had, and screens show the
  // pictures that the game has.
  bool IsMissingOnServer(const DLCAtlasInfo& atlas) const;
  bool IsDownloadAtlas(const std::string& atlasName) const;  // Is a page of it in memory?

  // ---- Taking pictures from the device into memory. The key of a picture is "atlas/name"
  // These three return false if something must be downloaded first.
  [[nodiscard]] bool CheckAtlasTexture(const DLCAtlasInfo& atlasInfo) { return pictures.LoadAtlas(atlasInfo); }
  [[nodiscard]] bool CheckAtlasReady(const std::string& atlasName);
  [[nodiscard]] bool CheckSprite(const std::string& key);
  // Calls back at once if the picture is on the device, and never if it isn't.
  void GetSprite(const std::string& key, const Action<const Res<Sprite>&>& onLoaded);

  // ---- Downloads. They take into memory what is on the device, and only download the rest
  void DownloadAtlas(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed, Action<float> onProgress);
  Task<> CheckAndDownloadAtlas(std::string atlasName, Action<> onLoaded, Action<> onLoadFailed);
  // Returns true when the atlas is complete. The progress of each page begins at 0, and goes up to the part of the pages that
  // are here then. If the atlas is one of several, give the number of pages of all.
  Task<bool> CRGetAtlasTexture(DLCAtlasInfo atlasInfo, Action<float> progressCallback, size_t pageCount = 0);
  // For those who need pictures as soon as they can be had: a download has failed, and `attempt` begins it again after some
  // seconds, once there is a network. If it fails again and again, the pauses grow, since the server may be in trouble. They are
  // short again once a page has arrived. Each `name` has one attempt at a time.
  void TryAgainLater(const std::string& name, const Action<>& attempt);
  // Downloads a single picture, by its path in the server's folder of downloads.
  void DownloadSprite(const std::string& filePath, Action<const Res<Sprite>&> onLoaded);

  void Awake() override;
  void Start() override;
  void OnApplicationFocus(bool focused) override { SaveData(); }
  void OnApplicationQuit() override { SaveData(); }

 private:
  std::vector<DLCAtlasInfo> NeededBy(eDynamicEventType eventType) const;  // now
  void LoadData();
  void SaveData() const;
  void OnAvailableChanged(eDynamicEventType eventType, bool available);
  Task<> CREventAtlasInfoTexture(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed, Action<float> onProgress);
  Task<> CRFetchOthers();
  Routine CRTryAgain(std::string name, double pauseSeconds);
  Task<bool> DownloadAtlasTexture(DLCAtlasInfo atlasInfo, size_t page, Action<float> progressCallback);
  Task<bool> FetchPage(DLCAtlasInfo atlasInfo, size_t page, Action<float> progressCallback);

  Map<eDynamicEventType, EventAtlasInfo> dlcAtlasList;
  std::vector<DLCAtlasInfo> otherDlcAtlasList;
  DownloadedPictures pictures;
  Map<std::string, Task<bool>> downloads;  // the last download of each page, by md5
  std::set<std::string> missingPages;  // which the server doesn't have, by md5; each start asks anew
  struct NextAttempt {
    static constexpr double SHORTEST_PAUSE = 10;
    RoutineHandle routine;  // waits until it is time
    Action<> attempt;
    double pauseSeconds = SHORTEST_PAUSE;  // before the next one
  };
  Map<std::string, NextAttempt> attempts;  // see TryAgainLater
  DCLDataSave dataSave;
};
