// LevelPack.cpp: fetches a pack of levels, looks whether it is whole, and puts it in the place of the older one.
#include "level/config/LevelPack.h"

#include "engine/core/Log.h"
#include "engine/files/Compression.h"
#include "engine/files/Files.h"
#include "engine/routines/Worker.h"
#include "framework/core/ZipCompressor.h"
#include "level/session/RollixController.h"
#include "services/server/UWRManager.h"

void LevelPack::SetInUse(eKind kind, bool on) {
  RollixController* session = RollixController::I;
  if (!session) return;
  if (kind == eKind::Matches) session->IsUseAlternatePvp = on;
  else session->IsUseAlternateLevel = on;
}

Task<> LevelPack::Take(std::string address, std::string folder) {
  wanted = address;
  if (taking.Done()) taking = TakeWanted(folder);
  co_await taking;
}

Task<> LevelPack::TakeWanted(std::string folder) {
  std::string taken;
  do {
    taken = wanted;
    co_await Install(taken, folder);
  } while (wanted != taken);  // Take may have been called meanwhile.
}

Task<> LevelPack::Install(std::string address, std::string folder) {
  if (address.empty()) {
    Files::Empty(Files::DataFolder() + folder);
  } else if (installed == address) {
    SetInUse(kind, true);
    co_return;
  } else {
    const bool isFetched = co_await Fetch(address, folder);
    SetInUse(kind, isFetched);
    if (!isFetched) co_return;
  }
  installed = address;
  record.SetDataChanged();
}

// ---- The download

namespace {
// A pack may hold only texts, since all its files are unpacked on the device.
bool HoldsOnlyLevels(const std::string& archive, const std::string& address) {
  std::unique_ptr<Zip> zip = Zip::OpenFile(archive);
  if (!zip) return false;
  for (const std::string& name : zip->Names())
    if (!name.ends_with(".txt") && !name.ends_with("/")) {
      Log::Error(address + " is refused: \"" + name + "\" is no level");
      return false;
    }
  return true;
}

bool Unpack(const std::string& bytes, const std::string& folder, const std::string& address) {
  std::string archive = folder + "/Levels.zip";
  if (!Files::Write(archive, bytes)) return false;
  const bool isUnpacked = HoldsOnlyLevels(archive, address) &&
                          Guarded("unpacking levels", [&] { ZipCompressor::DecompressFileToFolder(archive, folder); });
  return Files::Delete(archive) && isUnpacked;
}
}  // namespace

Task<bool> LevelPack::Fetch(std::string address, std::string folder) {
  Log::Info("Download From: " + address);
  UWRReply reply = co_await UWRManager::I->Send("GET", address);
  if (!reply) co_return false;
  // The new pack is unpacked beside the old one, which stays until the new one has proved to be whole.
  std::string place = Files::DataFolder() + folder;
  std::string aside = Files::DataFolder() + "New" + folder;
  if (!Files::Empty(aside) || !Files::MakeFolder(aside) || !Files::MakeFolder(place)) co_return false;
  aside.pop_back();  // the "/" at the end
  place.pop_back();
  const bool isWhole = co_await OnWorker(&Unpack, reply.text, aside, address);
  if (!isWhole || !Files::Empty(place) || !Files::Rename(aside, place)) co_return false;
  if (RollixController* session = RollixController::I) session->ResetLastLoadPath();
  co_return true;
}
