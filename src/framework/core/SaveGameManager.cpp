// SaveGameManager.cpp: takes the records' texts, writes them in one file, reads that again, and mends what is damaged.
#include "framework/core/SaveGameManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "framework/core/HandIn.h"
#include "framework/core/SavedRecords.h"
#include "framework/util/Utility.h"

namespace {
std::string PathOf(const std::string& fileName) { return Files::DataFolder() + fileName; }
std::string BackupOf(const std::string& fileName) { return PathOf("_" + fileName); }

void SetAside(const std::string& path) {
  Log::Error("the save file \"" + path + "\" is damaged: it is kept as \"" + path + ".damaged\"");
  Files::Rename(path, path + ".damaged");
}

std::optional<std::string> ReadSealed(const std::string& path) {
  std::optional<std::string> bytes = Files::ReadOrEnd(path);
  return bytes ? SavedRecords::Unseal(std::move(*bytes)) : std::nullopt;
}

std::optional<std::string> Unscramble(const std::string& base64) {
  std::optional<std::string> data = Encoding::FromBase64(base64);
  if (data) SaveGameManager::SimpleEncrypt(*data);
  else Log::Error("a scrambled text is no Base64");
  return data;
}

// ---- Two records of this class itself, in each of the two files

// Counts how often a file was saved. So the game notices if somebody has put an older file in the place of the newer one.
constexpr const char* SAVES = "Saves";
struct SaveCounter : ISaveData {
  int64_t saves = 0;
  std::string GetData() override {
    saves++;
    return std::to_string(saves);
  }
  void SetData(const std::string& data) override { saves = Text::ToInt(data).value_or(0); }
  void RegisterSaveData() override {}
} counters[2];

// Notes the format of the file. So older games, which can't read a newer format, leave the file alone.
constexpr const char* FORMAT = "Format";
struct FormatNote : ISaveData {
  std::string GetData() override { return std::to_string(SavedRecords::FORMAT); }
  void SetData(const std::string&) override {}
  void RegisterSaveData() override {}
} formats[2];

// Both belong to the files of this device, and don't follow the player to others.
const HandIn ownRecords = [] {
  SavedRecords::LeaveWithDevice(SAVES);
  SavedRecords::LeaveWithDevice(FORMAT);
};

int64_t SavesOf(const SavedRecords::Texts& file) { return Text::ToInt(file.Get(SAVES)).value_or(0); }
}  // namespace

// ---- Registries

void SaveGameManager::SaveGameDictionary::Add(const std::string& name, ISaveData* data, Handle owner) {
  Record& record = records[name];
  record.data = data;
  record.owner = owner;
  const std::string* text = unclaimed.Find(name);
  if (!text) return;
  record.text = *text;
  unclaimed.Remove(name);
}

bool SaveGameManager::SaveGameDictionary::Changed() const {
  if (unsaved) return true;
  for (const auto& [name, record] : records)
    if (record.HasData() && record.data->DataChanged()) return true;
  return false;
}

// False if the record has thrown an error. Then `text` is as before.
static bool TakeText(const std::string& name, ISaveData& data, std::string& text) {
  const bool isTaken = Guarded("GetData of a save record", [&] { text = data.GetData(); });
  if (!isTaken) Log::Error("the record \"" + name + "\" can't be saved: the file keeps its last version");
  return isTaken;
}

SaveGameManager::LoadGameDictionary SaveGameManager::SaveGameDictionary::Texts() {
  LoadGameDictionary texts;
  for (auto& [name, record] : records) {
    if (record.HasData()) TakeText(name, *record.data, record.text);
    texts.Set(name, record.text);
  }
  return texts;
}

SaveGameManager::LoadGameDictionary SaveGameManager::SaveGameDictionary::TakeForSaving(bool& areAllTaken) {
  LoadGameDictionary texts;
  areAllTaken = true;
  for (auto& [name, record] : records) {
    if (record.HasData()) {
      const bool isTaken = TakeText(name, *record.data, record.text);
      if (isTaken) record.data->SetDataChanged(false);
      else areAllTaken = false;
    }
    texts.Set(name, record.text);
  }
  return texts;
}

// ---- Saving

bool SaveGameManager::Save(bool mandatory, bool optional, bool hasBackup) {
  if (loading > 0) {
    if (mandatory) requestedWhileLoading.mandatory = true;
    if (optional) requestedWhileLoading.optional = true;
    if (hasBackup) requestedWhileLoading.hasBackup = true;
    return true;
  }
  const bool isMandatorySaved = !mandatory || SaveNow(mandatoryData, hasBackup);
  const bool isOptionalSaved = !optional || SaveNow(optionalData, hasBackup);
  return isMandatorySaved && isOptionalSaved;
}

bool SaveGameManager::SaveNow(SaveGameDictionary& registry, bool hasBackup) {
  // If a file is being written already, this only waits for its end, and then saves what has changed since.
  if (registry.isOnItsWay) registry.unsaved = !Files::Finish(PathOf(registry.fileName));
  registry.isOnItsWay = false;
  if (!registry.Changed()) return true;
  bool areAllTaken = true;
  const std::string text = Json::Write(registry.TakeForSaving(areAllTaken));
  registry.writes++;
  registry.unsaved = !SaveToFile(registry.fileName, text, hasBackup);
  return areAllTaken && !registry.unsaved;
}

void SaveGameManager::NameForgotten() {
  for (ISaveData* data : FindAll<ISaveData>(true)) {
    if (data->hasData || !data->dataChanged) continue;
    Log::Error("the record of " + dynamic_cast<Component*>(data)->Type().name +
               " has changed, but GameManager::RegisterSaveData forgets it");
    data->dataChanged = false;
  }
}

Task<bool> SaveGameManager::SaveAsync(bool mandatory, bool optional, bool hasBackup) {
  // When the player leaves the game, there may be no other frame. But what waits for this save, such as a message to a
  // server, must still leave.
  const bool mustSaveNow = loading > 0 || Engine::Left();
  if (mustSaveNow) co_return Save(mandatory, optional, hasBackup);
  // Both begin at once, and only then this waits for them.
  Task<bool> mandatorySave, optionalSave;
  if (mandatory) mandatorySave = SaveLater(&mandatoryData, hasBackup);
  if (optional) optionalSave = SaveLater(&optionalData, hasBackup);
  bool isMandatorySaved = true, isOptionalSaved = true;
  if (mandatory) isMandatorySaved = co_await mandatorySave;
  if (optional) isOptionalSaved = co_await optionalSave;
  co_return isMandatorySaved&& isOptionalSaved;
}

Task<bool> SaveGameManager::SaveLater(SaveGameDictionary* registry, bool hasBackup) {
  if (!registry->Changed()) {
    co_await Until([registry] { return !registry->isOnItsWay; });
    co_return !registry->unsaved;
  }
  bool areAllTaken = true;
  std::string text = Json::Write(registry->TakeForSaving(areAllTaken));
  registry->writes++;
  const int ownWrite = registry->writes;
  registry->isOnItsWay = true;
  registry->unsaved = false;
  const bool isWritten = co_await SaveToFileAsync(registry->fileName, std::move(text), hasBackup);
  const bool isLastWrite = ownWrite == registry->writes;
  if (isLastWrite) {
    registry->isOnItsWay = false;
    registry->unsaved = !isWritten;
  }
  co_return areAllTaken&& isWritten;
}

Task<bool> SaveGameManager::SaveFirst() {
  constexpr double LONGEST_WAIT_SECONDS = 5;
  Input::Hold inputIsHeldBack;
  Task<bool> save = SaveAsync();
  const double latestEnd = Clock::RealTime() + LONGEST_WAIT_SECONDS;
  co_await Until([&save, latestEnd] { return save.Done() || Clock::RealTime() >= latestEnd; });
  if (!save.Done()) co_return false;
  const bool isSaved = co_await save;
  co_return isSaved;
}

// ---- Loading

void SaveGameManager::Load(bool mandatory, bool optional, bool notification) {
  loading++;
  if (mandatory) LoadNow(mandatoryData);
  if (optional) LoadNow(optionalData);
  if (notification && mandatory) TellAllLoaded(mandatoryData);
  if (notification && optional) TellAllLoaded(optionalData);
  loading--;
  if (loading > 0) return;
  const SaveRequest request = requestedWhileLoading;
  requestedWhileLoading = {};
  Save(request.mandatory, request.optional, request.hasBackup);
}

// Both loops go by index, since a record may register others meanwhile.
void SaveGameManager::TellAllLoaded(SaveGameDictionary& registry) {
  for (size_t i = 0; i < registry.records.Count(); i++) {
    const Record& record = (registry.records.begin() + i)->second;
    if (record.Alive()) Guarded("OnAllDataLoaded", [&] { record.data->OnAllDataLoaded(); });
  }
}

void SaveGameManager::LoadNow(SaveGameDictionary& registry) {
  const bool isOptional = &registry == &optionalData;
  registry.Add(SAVES, &counters[isOptional], {});
  registry.Add(FORMAT, &formats[isOptional], {});
  // If unsaved changes can't be written, the records in memory are newer than the file, and stay.
  const bool isFileNewest = SaveNow(registry, true);
  if (isFileNewest) {
    LoadGameDictionary file = ReadFile(registry.fileName);
    for (auto& [name, record] : registry.records) {
      record.text = file.Get(name);
      file.Remove(name);
    }
    registry.unclaimed = std::move(file);
  }
  for (size_t i = 0; i < registry.records.Count(); i++) {
    auto& [name, record] = *(registry.records.begin() + i);
    if (record.Alive()) HandText(registry.fileName, name, record);
  }
}

// The file, or the backup if the file is damaged. Damaged ones are set aside.
SaveGameManager::LoadGameDictionary SaveGameManager::ReadFile(const char* fileName) {
  const std::string path = PathOf(fileName), backupPath = BackupOf(fileName);
  std::optional<LoadGameDictionary> file = ReadWhole(path);
  const std::optional<LoadGameDictionary> backup = ReadWhole(backupPath);
  // Somebody may have copied an old file here. The game never goes back behind the backup.
  const bool isFileOlder = file && backup && SavesOf(*file) > 0 && SavesOf(*backup) > SavesOf(*file);
  if (isFileOlder) file.reset();
  if (file) return *file;

  const bool wasThereAny = Files::Exists(path) || Files::Exists(backupPath);
  if (Files::Exists(path)) SetAside(path);
  if (backup) return *backup;
  if (Files::Exists(backupPath)) SetAside(backupPath);
  if (wasThereAny && fileName == std::string(MANDATORY_SAVE_NAME)) SavedRecords::NoteLoss();
  return {};
}

std::optional<SaveGameManager::LoadGameDictionary> SaveGameManager::ReadWhole(const std::string& path) {
  std::optional<std::string> text = ReadSealed(path);
  if (!text) return std::nullopt;
  LoadGameDictionary file;
  try {
    if (text->starts_with('{') && Json::Read(*text, file)) return file;
  } catch (const JsonError&) {
  }
  return std::nullopt;
}

void SaveGameManager::HandText(const char* fileName, std::string name, const Record& record) {
  ISaveData* data = record.data;
  const std::string text = record.text;  // A copy, like `name`: the record may register others, which moves the list.
  // Returns true if the record could read the text.
  const auto give = [&](const std::string& candidate) {
    data->hasData = Guarded("SetData of a save record", [&] { data->SetData(candidate); });
    return data->hasData;
  };
  if (give(text) || text.empty()) return;

  SaveToFile(name + ".damaged", text, false);
  const std::string older = ReadWhole(BackupOf(fileName)).value_or(LoadGameDictionary()).Get(name);
  const bool isRestored = !older.empty() && older != text && give(older);
  if (isRestored) data->SetDataChanged(true);
  else give("");
  Log::Error("the record \"" + name + "\" is damaged: " + (isRestored ? "that of the backup" : "a new one") +
             " takes its place, the old one is kept as \"" + name + ".damaged\"");
}

Task<> SaveGameManager::LoadAsync(bool mandatory, bool optional, bool notification) {
  co_await NextFrame();
  Load(mandatory, optional, notification);
}

// ---- Files

bool SaveGameManager::SaveToFile(const std::string& fileName, std::string data, bool hasBackup) {
  return Files::Write(PathOf(fileName), SavedRecords::Seal(std::move(data)), hasBackup ? BackupOf(fileName) : "");
}

Task<bool> SaveGameManager::SaveToFileAsync(std::string fileName, std::string data, bool hasBackup) {
  auto result = std::make_shared<std::optional<bool>>();  // Empty until the other thread has written the file.
  std::function<void(bool)> onWritten = [result](bool isWritten) { *result = isWritten; };
  const std::string backup = hasBackup ? BackupOf(fileName) : "";
  Files::WriteSoon(PathOf(fileName), SavedRecords::Seal(std::move(data)), std::move(onWritten), backup);
  co_await Until([answer = result.get()] { return answer->has_value(); });
  co_return **result;
}

std::optional<std::string> SaveGameManager::LoadFromFile(const std::string& fileName) {
  for (const std::string& path : {PathOf(fileName), BackupOf(fileName)}) {
    if (!Files::Exists(path)) continue;
    if (std::optional<std::string> data = ReadSealed(path)) return data;
    SetAside(path);
  }
  return std::nullopt;
}

Task<std::optional<std::string>> SaveGameManager::LoadFromFileAsync(std::string fileName) {
  co_await NextFrame();
  co_return LoadFromFile(fileName);
}

bool SaveGameManager::DeleteSave(const std::string& fileName) {
  const bool isFileDeleted = Files::Delete(PathOf(fileName));
  const bool isBackupDeleted = Files::Delete(BackupOf(fileName));
  return isFileDeleted && isBackupDeleted;
}

void SaveGameManager::DeleteAll(bool other_data) {
  if (other_data) {
    Files::Empty(Files::DataFolder());
  } else {
    DeleteSave(MANDATORY_SAVE_NAME);
    DeleteSave(OPTIONAL_SAVE_NAME);
  }
  mandatoryData = {MANDATORY_SAVE_NAME};
  optionalData = {OPTIONAL_SAVE_NAME};
}

// ---- Scrambled texts

void SaveGameManager::SimpleEncrypt(std::string& data) { Encoding::Scramble(data, Utility::GetUDID()); }

bool SaveGameManager::SaveToPrefs(const std::string& fileName, std::string data) {
  Preferences::SetText(fileName, StringToEncryptBase64(std::move(data)));
  return true;
}

std::optional<std::string> SaveGameManager::LoadFromPrefs(const std::string& fileName) {
  std::string text = Preferences::GetText(fileName);
  return text.empty() ? std::nullopt : Unscramble(text);
}

std::string SaveGameManager::StringToEncryptBase64(std::string data) {
  SimpleEncrypt(data);
  return Encoding::ToBase64(data);
}

std::string SaveGameManager::EncryptBase64ToString(const std::string& data) { return Unscramble(data).value_or(""); }
