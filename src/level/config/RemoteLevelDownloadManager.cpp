// RemoteLevelDownloadManager.cpp: finds out which packs of levels are wanted, and where they are.
#include "level/config/RemoteLevelDownloadManager.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/data/Json.h"
#include "engine/files/Preferences.h"
#include "framework/core/SavedRecords.h"
#include "services/server/OnlineConfig.h"

// Turns the names of two packs into addresses of zip files and hands each to its own LevelPack.
// When the saved data has loaded, or when the server's configuration names a pack,
// GetLevelByRemoteConfig updates the normal pack's name and then asks for both packs. With the
// developers' switch off, loading the saved data puts the built-in levels in use instead.
FIELDS_OF(RemoteLevelSaveData, normalConfig, pvpConfig)
FIELDS_OF(RemoteLevelDownloadManager, NormalLevelPackName, PVPLevelPackName)
METHODS_OF(RemoteLevelDownloadManager, TryDownloadConfig, DownloadOnlineLevels)

static const char* const SWITCH = "IsDownloadOnlineLevel";

// A device without this setting counts as switched on, since the default is 1.
bool RemoteLevelDownloadManager::IsDownloadData() { return Preferences::GetInt(SWITCH, 1) == 1; }
void RemoteLevelDownloadManager::SetIsDownloadData(bool on) { Preferences::SetInt(SWITCH, on); }

// ---- Which packs

void RemoteLevelDownloadManager::Awake() {
  ManualSingletonMono::Awake();
  GameRemoteConfig::OnLevelPack.Add(this, &RemoteLevelDownloadManager::GetLevelByRemoteConfig);
}

void RemoteLevelDownloadManager::GetLevelByRemoteConfig() {
  // Without a configuration the name stays as it is: "Levels" at first, or what TryDownloadConfig
  // has set. The pack for matches isn't named by the configuration.
  if (GameRemoteConfig::IsInstanceValid()) NormalLevelPackName = GameRemoteConfig::I->LevelPack();
  DownloadOnlineLevels();
}

void RemoteLevelDownloadManager::TryDownloadConfig(const std::string& levelPackName) {
  NormalLevelPackName = levelPackName;
  DownloadNormalLevel();
}

void RemoteLevelDownloadManager::DownloadOnlineLevels() {
  DownloadNormalLevel();
  DownloadPvpLevel();
}

static std::string AddressOf(const std::string& pack) {
  // Nothing is put between folder and name, so the folder's address has to bring its own
  // separator.
  return OnlineConfig::GetFolderURL(eOnlineFolderKey::LEVELS) + pack + ".zip";
}

void RemoteLevelDownloadManager::DownloadNormalLevel() {
  HandleRemoteLevelConfig(AddressOf(NormalLevelPackName), NormalLevelConfigFolder, false);
}
void RemoteLevelDownloadManager::DownloadPvpLevel() {
  HandleRemoteLevelConfig(AddressOf(PVPLevelPackName), LevelPVPConfigFolder, true);
}

Task<> RemoteLevelDownloadManager::HandleRemoteLevelConfig(std::string newConfig, std::string saveFolder, bool isPvp) {
  // The pack is chosen by isPvp alone, not by the folder, so both arguments have to fit together.
  return (isPvp ? matches : levels).Take(newConfig, saveFolder);
}

// ---- Saving

std::string RemoteLevelDownloadManager::GetData() { return Json::Write(saveData); }
void RemoteLevelDownloadManager::SetData(const std::string& data) { saveData = Json::ReadNew<RemoteLevelSaveData>(data); }
// The name is a slip, but saved games have it.
void RemoteLevelDownloadManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("RemoveLevelSaveData", this); }

void RemoteLevelDownloadManager::OnAllDataLoaded() {
  if (IsDownloadData()) GetLevelByRemoteConfig();
  else UseBuiltIn();
}

void RemoteLevelDownloadManager::UseBuiltIn() {
  // Only the marks are changed here; saveData still tells where the packs came from.
  LevelPack::SetInUse(LevelPack::eKind::Map, false);
  LevelPack::SetInUse(LevelPack::eKind::Matches, false);
}
