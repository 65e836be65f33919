// RemoteLevelDownloadManager.cpp: fetches packs of levels, looks whether they are whole, and puts them in the place of older
// ones.
#include "gameplay/session/RemoteLevelDownloadManager.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/data/Compression.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "framework/core/ZipCompressor.h"
#include "gameplay/session/RollixController.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/UWRManager.h"

FIELDS_OF(RemoteLevelSaveData, normalConfig, pvpConfig)
FIELDS_OF(RemoteLevelDownloadManager, NormalLevelPackName, PVPLevelPackName)
METHODS_OF(RemoteLevelDownloadManager, TryDownloadConfig, DownloadOnlineLevels)

namespace {
const char* const SWITCH = "IsDownloadOnlineLevel";

// A pack may hold only texts, since all its files are unpacked on the device.
bool HoldsOnlyLevels(const std::string& archive, const std::string& address) {
  // An archive that can't be opened counts as refused, so nothing of it is unpacked.
  std::unique_ptr<Zip> zip = Zip::OpenFile(archive);
  if (!zip) return false;
  // One wrong name refuses the whole pack. Names that end in "/" are folders and may pass.
  for (const std::string& name : zip->Names())
    if (!name.ends_with(".txt") && !name.ends_with("/")) {
      Log::Error(address + " is refused: \"" + name + "\" is no level");
      return false;
    }
  return true;
}

// Writes the bytes into the folder as an archive, checks its names and only then unpacks it there.
bool Unpack(const std::string& bytes, const std::string& folder, const std::string& address) {
  std::string archive = folder + "/Levels.zip";
  if (!Files::Write(archive, bytes)) return false;
  const bool isUnpacked = HoldsOnlyLevels(archive, address) &&
                          Guarded("unpacking levels", [&] { ZipCompressor::DecompressFileToFolder(archive, folder); });
  // The delete stands first, so the archive also goes when the check or the unpacking failed. An
  // archive that can't be deleted makes the pack fail too, since it would otherwise lie among the
  // levels.
  return Files::Delete(archive) && isUnpacked;
}

void UseDownloaded(bool isPvp, bool on) {
  RollixController* session = RollixController::I;
  if (!session) return;
  if (isPvp) session->IsUseAlternatePvp = on;
  else session->IsUseAlternateLevel = on;
}
}  // namespace

// Counts as on until somebody has switched it off.
bool RemoteLevelDownloadManager::IsDownloadData() { return Preferences::GetInt(SWITCH, 1) == 1; }
void RemoteLevelDownloadManager::SetIsDownloadData(bool on) { Preferences::SetInt(SWITCH, on); }

// ---- Which packs

void RemoteLevelDownloadManager::Awake() {
  ManualSingletonMono::Awake();
  GameRemoteConfig::OnLevelPack.Add(this, &RemoteLevelDownloadManager::GetLevelByRemoteConfig);
}

void RemoteLevelDownloadManager::GetLevelByRemoteConfig() {
  // Without a valid configuration the name from before stays, at first "Levels", and both packs
  // are still asked for.
  if (GameRemoteConfig::IsInstanceValid()) NormalLevelPackName = GameRemoteConfig::I->LevelPack();
  DownloadOnlineLevels();
}

void RemoteLevelDownloadManager::TryDownloadConfig(const std::string& levelPackName) {
  // The name is kept, so later calls of DownloadOnlineLevels ask for this pack too.
  NormalLevelPackName = levelPackName;
  DownloadNormalLevel();
}

void RemoteLevelDownloadManager::DownloadOnlineLevels() {
  DownloadNormalLevel();
  DownloadPvpLevel();
}

static std::string AddressOf(const std::string& pack) {
  // The parts are joined as they are, so the folder's address must bring its own separator at the
  // end. Pack "Levels" asks for "Levels.zip" there.
  return OnlineConfig::GetFolderURL(eOnlineFolderKey::LEVELS) + pack + ".zip";
}

void RemoteLevelDownloadManager::DownloadNormalLevel() {
  HandleRemoteLevelConfig(AddressOf(NormalLevelPackName), NormalLevelConfigFolder, false);
}
void RemoteLevelDownloadManager::DownloadPvpLevel() {
  HandleRemoteLevelConfig(AddressOf(PVPLevelPackName), LevelPVPConfigFolder, true);
}

// ---- One pack

Task<> RemoteLevelDownloadManager::HandleRemoteLevelConfig(std::string newConfig, std::string saveFolder, bool isPvp) {
  // Each kind has its own request, so a pack of matches doesn't wait for a normal one.
  Request& request = isPvp ? matches : levels;
  request.address = newConfig;
  if (request.isRunning) co_return;  // The loop below, which runs already, does this one next.
  request.isRunning = true;
  std::string address;
  do {
    // A copy, because calls that come in during the wait overwrite request.address. If B and then
    // C are asked for while A is installed, the loop finds C after A and installs it; B is never
    // fetched.
    address = request.address;
    co_await Install(address, saveFolder, isPvp);
  } while (request.address != address);
  request.isRunning = false;
}

Task<> RemoteLevelDownloadManager::Install(std::string address, std::string folder, bool isPvp) {
  // A reference into the save data: the assignment at the end of this method is what gets saved.
  std::string& installed = isPvp ? saveData.pvpConfig : saveData.normalConfig;
  if (address.empty()) {
    Files::Empty(Files::DataFolder() + folder);
  } else if (installed == address) {
    // The pack is on the device already, so only the session's flag has to be set again, without a
    // download.
    UseDownloaded(isPvp, true);
    co_return;
  } else {
    const bool isFetched = co_await Fetch(address, folder);
    // After a failed fetch the flag goes off, and the saved address stays as it was, so the same
    // new address is tried again at the next request.
    UseDownloaded(isPvp, isFetched);
    if (!isFetched) co_return;
  }
  installed = address;
  SetDataChanged();
}

// Gives true only when the new pack has taken the old one's place. Each failure before the old
// folder is emptied leaves the old files untouched.
Task<bool> RemoteLevelDownloadManager::Fetch(std::string address, std::string folder) {
  Log::Info("Download From: " + address);
  UWRReply reply = co_await UWRManager::I->Send("GET", address);
  if (!reply) co_return false;
  // The new pack is unpacked beside the old one, which stays until the new one has proved to be whole.
  std::string place = Files::DataFolder() + folder;
  std::string aside = Files::DataFolder() + "New" + folder;
  // What an earlier attempt left behind is cleared first, or its levels would get mixed into the
  // new pack.
  if (!Files::Empty(aside) || !Files::MakeFolder(aside) || !Files::MakeFolder(place)) co_return false;
  // For "Levels/" the two folders become "NewLevels" and "Levels", side by side in the data
  // folder.
  aside.pop_back();  // the "/" at the end
  place.pop_back();
  const bool isWhole = co_await OnWorker(&Unpack, reply.text, aside, address);
  // The old pack is emptied only after the new one has been unpacked in full; the order of these
  // conditions matters.
  if (!isWhole || !Files::Empty(place) || !Files::Rename(aside, place)) co_return false;
  if (RollixController* session = RollixController::I) session->ResetLastLoadPath();
  co_return true;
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
  // Only the flags go off. Files and saved addresses stay, so asking for the same pack later
  // switches it on without a download.
  for (bool isPvp : {false, true}) UseDownloaded(isPvp, false);
}
