// RemoteLevelDownloadManager.h: levels that are newer than those of the program. They come as packs, one for normal levels
// and one for matches; levels that a pack leaves out are the program's own.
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

  // Takes the pack that remote configuration names.
  void GetLevelByRemoteConfig();
  void TryDownloadConfig(const std::string& levelPackName);
  void DownloadOnlineLevels();
  void DownloadNormalLevel();
  void DownloadPvpLevel();
  static void UseBuiltIn();  // those of the program, until packs are asked for again
  // The pack at this address takes the place of the one in the folder, once all of it is there and whole. Without an address
  // the folder is emptied. What is asked for while a pack is under way comes after it.
  Task<> HandleRemoteLevelConfig(std::string newConfig, std::string saveFolder, bool isPvp);

  void Awake() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 private:
  struct Pack {
    bool running = false;
    std::string next;  // asked for meanwhile
  };
  Task<bool> Fetch(std::string address, std::string folder);
  Pack packs[2];
};
