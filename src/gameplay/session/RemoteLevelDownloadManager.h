// RemoteLevelDownloadManager.h: downloads levels that are newer than the built-in ones. They come as packs, one for normal
// levels and one for matches. For levels that a pack doesn't have, the built-in ones stay in use.
#pragma once
#include "engine/core/Routine.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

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
  // Downloads the pack at this address. It takes the place of the one in the folder when all of it is there and can be read.
  // An empty address empties the folder. A call while another pack is on its way is done after that one; of several such
  // calls only the last one counts.
  Task<> HandleRemoteLevelConfig(std::string newConfig, std::string saveFolder, bool isPvp);

  void Awake() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 private:
  struct Request {
    std::string address;     // the pack that was asked for last
    bool isRunning = false;  // A pack is on its way.
  };
  Task<> Install(std::string address, std::string folder, bool isPvp);
  Task<bool> Fetch(std::string address, std::string folder);
  Request levels, matches;
};
