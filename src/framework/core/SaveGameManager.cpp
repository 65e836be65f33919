// SaveGameManager.cpp: saves and loads both files, together or one of them.
#include "framework/core/SaveGameManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"

using SealedFile::eVersion;

// ---- Saving

bool SaveGameManager::Save(const SaveRequest& request) {
  // Flags are only ever switched on here, so requests add up: one for the mandatory records and a
  // later one for the optional ones save both when the Load ends. True means noted here, not yet
  // written.
  if (runningLoads > 0) {
    if (request.mandatory) requestedWhileLoading.mandatory = true;
    if (request.optional) requestedWhileLoading.optional = true;
    if (request.hasBackup) requestedWhileLoading.hasBackup = true;
    return true;
  }
  // A file that wasn't asked for counts as saved. Both results are taken before they are combined,
  // so a failed mandatory file doesn't keep the optional one from being written.
  const bool isMandatorySaved = !request.mandatory || mandatoryData.Save(request.hasBackup);
  const bool isOptionalSaved = !request.optional || optionalData.Save(request.hasBackup);
  return isMandatorySaved && isOptionalSaved;
}

Task<bool> SaveGameManager::SaveAsync(SaveRequest request) {
  // When the player leaves the game, there may be no other frame. But what waits for this save, such as a message to a
  // server, must still leave.
  if (Engine::Left()) co_return Save(request);
  if (runningLoads > 0) {
    Save(request);  // The Load saves at its end, in this frame. Below this learns whether that has worked.
    co_await NextFrame();
  }
  // Both begin at once, and only then this waits for them.
  Task<bool> mandatorySave, optionalSave;
  if (request.mandatory) mandatorySave = mandatoryData.SaveSoon(request.hasBackup);
  if (request.optional) optionalSave = optionalData.SaveSoon(request.hasBackup);
  bool isMandatorySaved = true, isOptionalSaved = true;
  // A task that wasn't started above must not be awaited, hence the same condition again.
  if (request.mandatory) isMandatorySaved = co_await mandatorySave;
  if (request.optional) isOptionalSaved = co_await optionalSave;
  const bool areBothSaved = isMandatorySaved && isOptionalSaved;
  co_return areBothSaved;
}

Task<bool> SaveGameManager::SaveFirst() {
  constexpr double LONGEST_WAIT_SECONDS = 5;
  // Lives until this coroutine ends, by either co_return.
  Input::Hold inputIsHeldBack;
  Task<bool> save = SaveAsync();
  const double latestEnd = Clock::RealTime() + LONGEST_WAIT_SECONDS;
  co_await Until([&save, latestEnd] { return save.Done() || Clock::RealTime() >= latestEnd; });
  // Asks the save and not the clock: a save that ends just at the limit still counts by its own
  // result.
  if (!save.Done()) co_return false;
  const bool isSaved = co_await save;
  co_return isSaved;
}

void SaveGameManager::NameForgotten() {
  for (ISaveData* data : FindAll<ISaveData>(true)) {
    if (data->hasData || !data->dataChanged) continue;
    Log::Error("the record of " + dynamic_cast<Component*>(data)->Type().name +
               " has changed, but GameManager::RegisterSaveData forgets it");
    // Keeps the next call from logging the same change again. A new change is logged anew.
    data->dataChanged = false;
  }
}

// ---- Loading

void SaveGameManager::Load(const LoadRequest& request) {
  {
    // The block ends before the test below, so this Load no longer counts itself there. If a
    // record starts a Load of its own, the count goes 1, 2, 1, and the inner one returns; the
    // outer one brings it to 0 and saves.
    const Loading thisOne(runningLoads);
    if (request.mandatory) mandatoryData.Load();
    if (request.optional) optionalData.Load();
    // Nobody is told before both files are loaded, so a mandatory record may already use an
    // optional one in OnAllDataLoaded.
    if (request.notification && request.mandatory) mandatoryData.TellAllLoaded();
    if (request.notification && request.optional) optionalData.TellAllLoaded();
  }
  if (runningLoads > 0) return;
  // Emptied before the save, so that a request noted while Save runs isn't wiped out. If nothing
  // was noted, all flags are false and Save writes nothing.
  const SaveRequest requested = requestedWhileLoading;
  requestedWhileLoading = NOTHING;
  Save(requested);
}

Task<> SaveGameManager::LoadAsync(LoadRequest request) {
  co_await NextFrame();
  Load(request);
}

void SaveGameManager::DeleteAll(bool other_data) {
  if (other_data) {
    Files::DeleteOwn();
  } else {
    // Files that SaveToFile wrote under other names stay.
    SealedFile::Delete(MANDATORY_SAVE_NAME);
    SealedFile::Delete(OPTIONAL_SAVE_NAME);
  }
  mandatoryData.Forget();
  optionalData.Forget();
}

// ---- Single files

bool SaveGameManager::SaveToFile(const std::string& fileName, std::string data, bool hasBackup) {
  return SealedFile::Write(fileName, std::move(data), hasBackup);
}

Task<bool> SaveGameManager::SaveToFileAsync(std::string fileName, std::string data, bool hasBackup) {
  return SealedFile::WriteSoon(std::move(fileName), std::move(data), hasBackup);
}

std::optional<std::string> SaveGameManager::LoadFromFile(const std::string& fileName) {
  // A damaged latest file is renamed and the loop goes on to the backup; if the latest is missing,
  // the backup is read straight away. A whole file with an empty text gives "", not nullopt.
  for (eVersion version : {eVersion::Latest, eVersion::Backup}) {
    if (!SealedFile::Exists(fileName, version)) continue;
    if (std::optional<std::string> data = SealedFile::Read(fileName, version)) return data;
    SealedFile::SetAside(fileName, version);
  }
  return std::nullopt;
}

// The name is taken by value, because it is used only a frame later, when the caller's string may
// be gone.
Task<std::optional<std::string>> SaveGameManager::LoadFromFileAsync(std::string fileName) {
  co_await NextFrame();
  co_return LoadFromFile(fileName);
}

bool SaveGameManager::DeleteSave(const std::string& fileName) { return SealedFile::Delete(fileName); }

// ---- Preferences

bool SaveGameManager::SaveToPrefs(const std::string& fileName, std::string data) {
  Preferences::SetText(fileName, ScrambledText::ToBase64(std::move(data)));
  return true;
}

std::optional<std::string> SaveGameManager::LoadFromPrefs(const std::string& fileName) {
  const std::string text = Preferences::GetText(fileName);
  // An empty text counts as no entry, and isn't decoded.
  return text.empty() ? std::nullopt : ScrambledText::FromBase64(text);
}
