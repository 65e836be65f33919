// DLCManager.h: pictures that come from the home server when they are needed, and stay on the device: those of events, of
// seasons, and ball skins.
//
//   DLCManager::I->CheckAndDownloadAtlas("Xmas2023", onLoaded, onLoadFailed);   // ball skins are fetched by the same call
//   <Image with="DLCImage" texturePath="Xmas2023/Garland" sprite="…until then"/>
//
// An atlas is a folder of server/art. The build makes its pages (raw ASTC blocks, named by what is drawn on them) for the server, and
// a list of its pictures for the game. Which kind of event needs which atlases stands in Prefabs/Managers/content.xml; kinds
// that need none are always ready. A page is read from the device when one of its pictures is wanted; one that is missing or
// broken is fetched again by the next one who asks.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/render/Sprite.h"
#include "framework/core/Singleton.h"

struct DLCTextureInfo {
  FIELDS(DLCTextureInfo)
  std::string md5;  // the name of the page's file
  Int2 size;
};

struct DLCAtlasInfo {
  FIELDS(DLCAtlasInfo)
  std::string name;
  int64_t fileSize = 0;  // of all pages together
  std::vector<DLCTextureInfo> textures;
};

struct EventAtlasInfo {
  std::vector<DLCAtlasInfo> atlasInfo;
};

struct AtlasTextureInfo {
  Res<Texture> texture2D;
  std::string atlasName;
};

// What has been downloaded since the start.
struct DCLDataSave {
  FIELDS(DCLDataSave)
  std::vector<std::string> spriteDownloaded, atlasDownloaded;
};

class DLCManager : public SingletonMono<DLCManager> {
  FIELDS(DLCManager)
  // Says so at the end of an event's download, however it ends.
  static inline constinit Event<> OnDownloadCompleted;

  Map<eDynamicEventType, std::vector<std::string>> eventAtlases;  // names; an event is ready with all of its atlases
  std::vector<std::string> otherAtlases;  // fetched one by one after the start
  std::vector<eDynamicEventType> atlasAutoDownloadConfigs;  // fetched as soon as such an event is available
  bool useAutoDownload = true, forceAutoDownload = false;  // forced: at the start already

  // ---- Is it here?
  bool CheckHasAtlasInList(eDynamicEventType eventType) const { return dlcAtlasList.Contains(eventType); }
  std::vector<std::string> AtlasesOf(eDynamicEventType eventType) const;  // all that its kind may ever need
  // "{MissionPass}/Title" in layouts means the first atlas that this event needs now.
  static std::string Resolve(const std::string& path);
  // With the atlases that the event needs now: see BaseDynamicEvent::Atlases.
  bool IsDLCAtlasReady(eDynamicEventType eventType) const;
  const DLCAtlasInfo* GetAtlasByName(const std::string& name) const;
  // Reads the pages that the device has kept; false when one must be downloaded.
  bool CheckAtlasTexture(const DLCAtlasInfo& atlasInfo);
  bool CheckAtlasReady(const std::string& atlasName);
  bool IsDownloadAtlas(const std::string& atlasName) const;
  std::string GetAtlasDownloadSize(eDynamicEventType eventType) const;  // "1.2 MB"; "NA" for an unknown kind
  static std::string GetSizeInMemory(int64_t bytesize);
  void ShowTotalSize() const;
  static std::string GetName(eDynamicEventType eventType, const std::string& theme);

  // ---- Download. Pages that are here already are never asked for again
  void DownloadAtlas(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed, Action<float> onProgress);
  void CheckAndDownloadAtlas(const std::string& atlasName, Action<> onLoaded, Action<> onLoadFailed);
  // Progress counts the pages of this atlas, or so many.
  Task<bool> CRGetAtlasTexture(DLCAtlasInfo atlasInfo, Action<float> progressCallback, size_t pageCount = 0);
  // One picture of the server, by its path in the folder of downloads.
  void DownloadSprite(const std::string& filePath, Action<const Res<Sprite>&> onLoaded);

  // ---- Pictures, by "atlas/name"
  // Calls at once, or never.
  void GetSprite(const std::string& key, const Action<const Res<Sprite>&>& onLoaded);
  bool CheckSprite(const std::string& key);

  void Awake() override;
  void Start() override;
  void OnApplicationFocus(bool focused) override { SaveData(); }
  void OnApplicationQuit() override { SaveData(); }

 private:
  std::vector<DLCAtlasInfo> NeededBy(eDynamicEventType eventType) const;
  void LoadData();
  void SaveData() const;
  void OnAvailableChanged(eDynamicEventType eventType, bool available);
  Task<> CREventAtlasInfoTexture(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed, Action<float> onProgress);
  Task<> CRCheckAndDownload(DLCAtlasInfo atlasInfo, Action<> onLoaded, Action<> onLoadFailed);
  Task<> CRFetchOthers();
  Task<bool> DownloadAtlasTexture(DLCAtlasInfo atlasInfo, size_t page, Action<float> progressCallback);
  bool LoadAtlasTextureFromSave(const DLCAtlasInfo& atlasInfo, size_t page);
  void AddPage(const DLCAtlasInfo& atlasInfo, size_t page, const Res<Texture>& texture);

  Map<eDynamicEventType, EventAtlasInfo> dlcAtlasList;
  std::vector<DLCAtlasInfo> otherDlcAtlasList;
  Map<std::string, std::string> fileAvailableList;  // pages on the device, and where
  Map<std::string, AtlasTextureInfo> atlasTextures;  // pages in memory
  Map<std::string, Res<Sprite>> sprites;
  std::vector<std::string> downloading;  // pages on their way
  DCLDataSave dataSave;
};
