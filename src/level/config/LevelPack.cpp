// LevelPack.cpp: fetches a pack of levels, looks whether it is whole, and puts it in the place of the older one.
#include "level/config/LevelPack.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/OwnFiles.h"
#include "engine/routines/Worker.h"
#include "framework/core/ZipCompressor.h"
#include "level/config/LevelConfigList.h"
#include "level/session/RollixController.h"
#include "player/levels/LevelUnlockData.h"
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

// The new level may never give as many points as the old one. Several levels of the map may play the same file.
static void ForgetScoresIn(const std::vector<std::string>& files, const std::string& pack) {
  if (files.empty()) return;
  LevelUnlockData::I->TakePack(pack, [&files](int levelIndex) {
    return std::ranges::count(files, LevelConfigList::I->GetLevelPath(levelIndex) + ".txt") > 0;
  });
}

Task<> LevelPack::Install(std::string address, std::string folder) {
  if (address.empty()) {
    Files::DeleteOwn(folder);
  } else if (installed == address) {
    SetInUse(kind, true);
    co_return;
  } else {
    SetInUse(kind, !installed.empty());  // the older one, until the new one is whole
    const Changed changed = co_await Fetch(address, folder);
    if (!changed) co_return;
    SetInUse(kind, true);
    if (kind == eKind::Map) ForgetScoresIn(*changed, address);
  }
  installed = address;
  record.SetDataChanged();
}

// ---- The download

// Puts the levels of a pack into the place of the older ones. Other files of the pack are left out, such as its description.
// Gives the names of all files that have changed, as "11.txt". Gives nothing if the pack is damaged, or if its levels can't be
// written: then the older ones are still there.
static std::optional<std::vector<std::string>> Unpack(const std::string& pack, const std::string& folder) {
  Map<std::string, std::string> files;
  if (!Guarded("unpacking levels", [&] { files = ZipCompressor::DecompressBuffer(pack); })) return std::nullopt;
  std::vector<std::string> levels;
  for (const auto& [name, text] : files)
    if (OwnFiles::IsOwn(folder + name)) levels.push_back(name);

  const std::string place = Files::DataFolder() + folder;
  std::vector<std::string> paths, changed;
  for (const std::string& name : levels) {
    paths.push_back(place + name);
    if (!Files::MakeFolder(paths.back().substr(0, paths.back().rfind('/')))) return std::nullopt;
    if (!Files::Exists(paths.back()) || Files::Read(paths.back()) != files.At(name)) changed.push_back(name);
  }
  if (!Files::WriteMany(paths, [&](size_t i) { return std::optional(files.At(levels[i])); })) return std::nullopt;
  for (const std::string& name : Files::List(place, true)) {
    const bool isGone = OwnFiles::IsOwn(folder + name) && !files.Contains(name);
    if (!isGone) continue;
    Files::Delete(place + name);
    changed.push_back(name);
  }
  return changed;
}

Task<LevelPack::Changed> LevelPack::Fetch(std::string address, std::string folder) {
  Log::Info("Download From: " + address);
  UWRReply reply = co_await UWRManager::I->Send("GET", address);
  if (!reply) co_return std::nullopt;
  const Changed changed = co_await OnWorker(&Unpack, reply.text, folder);
  if (RollixController* session = RollixController::I) session->ResetLastLoadPath();
  co_return changed;
}
