// RemoteLevelDownloadManager.h: downloads levels that are newer than the built-in ones. They come as packs, one for normal
// levels and one for matches. For levels that a pack doesn't have, the built-in ones stay in use.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "level/config/LevelPack.h"

struct RemoteLevelSaveData {
  FIELDS(RemoteLevelSaveData)
  std::string normalConfig, pvpConfig;  // where the packs that are on this device came from
};

class RemoteLevelDownloadManager : public ManualSingletonMono<RemoteLevelDownloadManager>, public ISaveData {
  FIELDS(RemoteLevelDownloadManager)
  static constexpr const char* NormalLevelConfigFolder = "Levels/";
  static constexpr const char* LevelPVPConfigFolder = "PvpLevels/";
  std::string NormalLevelPackName = "Levels", PVPLevelPackName = "PvpLevels";
  RemoteLevelSaveData saveData;

  // A switch for developers.
  static bool IsDownloadData();
  static void SetIsDownloadData(bool on);

  // Downloads the pack that the server's configuration names.
  void GetLevelByRemoteConfig();
  void TryDownloadConfig(const std::string& levelPackName);
  void DownloadOnlineLevels();
  void DownloadNormalLevel();
  void DownloadPvpLevel();
  static void UseBuiltIn();  // until packs are downloaded again
  // See LevelPack::Take.
  Task<> HandleRemoteLevelConfig(std::string newConfig, std::string saveFolder, bool isPvp);

  void Awake() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 private:
  LevelPack levels{LevelPack::eKind::Map, *this, saveData.normalConfig};
  LevelPack matches{LevelPack::eKind::Matches, *this, saveData.pvpConfig};
};
