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

// How often a file was saved: so a backup is told from what came after it. Only on this device, whose files they are.
constexpr const char* SAVES = "Saves";
const bool isOfDevice = (SavedRecords::LeaveWithDevice(SAVES), true);
struct SaveCounter : ISaveData {
  int64_t saves = 0;
  std::string GetData() override { return std::to_string(++saves); }
  void SetData(const std::string& data) override { saves = Text::ToInt(data).value_or(0); }
  void RegisterSaveData() override {}
} counters[2];

// So that older games leave newer files alone.
constexpr const char* FORMAT = "Format";
const bool isOfFile = (SavedRecords::LeaveWithDevice(FORMAT), true);
struct FormatNote : ISaveData {
  std::string GetData() override { return std::to_string(SavedRecords::FORMAT); }
  void SetData(const std::string&) override {}
  void RegisterSaveData() override {}
} formats[2];

int64_t SavesOf(const SavedRecords::Texts& file) { return Text::ToInt(file.Get(SAVES)).value_or(0); }
}  // namespace

// ---- Registries

void SaveGameManager::SaveGameDictionary::Add(const std::string& name, ISaveData* data, Handle owner) {
  Record& record = records[name];
  record.data = data;
  record.owner = owner;
  if (std::string* text = unclaimed.Find(name)) record.text = std::move(*text);
  unclaimed.Remove(name);
}

bool SaveGameManager::SaveGameDictionary::Changed() const {
  if (unsaved) return true;
  for (const auto& [name, record] : records)
    if (record.HasData() && record.data->DataChanged()) return true;
  return false;
}

SaveGameManager::LoadGameDictionary SaveGameManager::SaveGameDictionary::Take(bool* good) {
  LoadGameDictionary file;
  for (auto& [name, record] : records) {
    if (record.HasData()) {
      bool taken = Guarded("GetData of a save record", [&] { record.text = record.data->GetData(); });
      if (taken && good) record.data->SetDataChanged(false);
      if (!taken) Log::Error("the record \"" + name + "\" can't be saved: the file keeps its last version");
      if (good) *good &= taken;
    }
    file.Set(name, record.text);
  }
  return file;
}

// ---- Saving

bool SaveGameManager::Save(bool mandatory, bool optional, bool hasBackup) {
  if (loading) {
    waiting = {waiting.mandatory || mandatory, waiting.optional || optional, waiting.hasBackup || hasBackup};
    return true;
  }
  bool saved = !mandatory || SaveNow(mandatoryData, hasBackup);
  return (!optional || SaveNow(optionalData, hasBackup)) && saved;
}

// What is on its way needs only to arrive.
bool SaveGameManager::SaveNow(SaveGameDictionary& registry, bool hasBackup) {
  if (std::exchange(registry.isOnItsWay, false)) registry.unsaved = !Files::Finish(PathOf(registry.fileName));
  if (!registry.Changed()) return true;
  bool good = true;
  registry.writes++;
  registry.unsaved = !SaveToFile(registry.fileName, Json::Write(registry.Take(&good)), hasBackup);
  return good && !registry.unsaved;
}

void SaveGameManager::NameForgotten() {
  for (ISaveData* data : FindAll<ISaveData>(true)) {
    if (data->hasData || !data->dataChanged) continue;
    Log::Error("the record of " + dynamic_cast<Component*>(data)->Type().name +
               " has changed, but GameManager::RegisterSaveData forgets it");
    data->dataChanged = false;
  }
}

// A game that is left may have no other frame: what is to be sent once it is saved has to leave now.
Task<bool> SaveGameManager::SaveAsync(bool mandatory, bool optional, bool hasBackup) {
  if (loading || Engine::Left()) co_return Save(mandatory, optional, hasBackup);
  Task<bool> first, second;
  if (mandatory) first = SaveLater(&mandatoryData, hasBackup);
  if (optional) second = SaveLater(&optionalData, hasBackup);
  bool saved = true;
  if (mandatory) saved = co_await first;
  if (optional) {
    bool other = co_await second;
    saved &= other;
  }
  co_return saved;
}

Task<bool> SaveGameManager::SaveLater(SaveGameDictionary* registry, bool hasBackup) {
  if (!registry->Changed()) {
    co_await Until([registry] { return !registry->isOnItsWay; });
    co_return !registry->unsaved;
  }
  bool good = true;
  std::string text = Json::Write(registry->Take(&good));
  int write = ++registry->writes;
  registry->isOnItsWay = true;
  registry->unsaved = false;
  bool written = co_await SaveToFileAsync(registry->fileName, std::move(text), hasBackup);
  if (write == registry->writes) {
    registry->isOnItsWay = false;
    registry->unsaved = !written;
  }
  co_return good&& written;
}

Task<bool> SaveGameManager::SaveFirst() {
  constexpr double PATIENCE = 5;
  Input::Hold hold;
  Task<bool> save = SaveAsync();
  double end = Clock::RealTime() + PATIENCE;
  co_await Until([&save, end] { return save.Done() || Clock::RealTime() >= end; });
  if (!save.Done()) co_return false;
  bool saved = co_await save;
  co_return saved;
}

// ---- Loading

void SaveGameManager::Load(bool mandatory, bool optional, bool notification) {
  loading++;
  if (mandatory) LoadNow(mandatoryData);
  if (optional) LoadNow(optionalData);
  for (SaveGameDictionary* registry : {mandatory ? &mandatoryData : nullptr, optional ? &optionalData : nullptr})
    for (size_t i = 0; notification && registry && i < registry->records.Count(); i++) {
      const Record& record = (registry->records.begin() + i)->second;
      if (record.Alive()) Guarded("OnAllDataLoaded", [&] { record.data->OnAllDataLoaded(); });
    }
  if (--loading > 0) return;
  auto asked = std::exchange(waiting, {});
  Save(asked.mandatory, asked.optional, asked.hasBackup);
}

void SaveGameManager::LoadNow(SaveGameDictionary& registry) {
  bool isOptional = &registry == &optionalData;
  registry.Add(SAVES, &counters[isOptional], {});
  registry.Add(FORMAT, &formats[isOptional], {});
  // Without a file for the unsaved changes, memory holds what is newest.
  if (SaveNow(registry, true)) {
    LoadGameDictionary file = ReadFile(registry.fileName);
    for (auto& [name, record] : registry.records) {
      record.text = file.Get(name);
      file.Remove(name);
    }
    registry.unclaimed = std::move(file);
  }
  // By index: a record may register others.
  for (size_t i = 0; i < registry.records.Count(); i++) {
    auto& [name, record] = *(registry.records.begin() + i);
    if (record.Alive()) Hand(registry.fileName, name, record);
  }
}

SaveGameManager::LoadGameDictionary SaveGameManager::ReadFile(const char* fileName) {
  std::optional<LoadGameDictionary> file = ReadWhole(PathOf(fileName)), backup = ReadWhole(BackupOf(fileName));
  // Never back behind what the backup holds, whoever has copied files.
  if (file && backup && SavesOf(*file) > 0 && SavesOf(*backup) > SavesOf(*file)) file.reset();
  bool isLost = false;
  for (const std::string& path : {PathOf(fileName), BackupOf(fileName)}) {
    if (file || (backup && path == BackupOf(fileName)) || !Files::Exists(path)) continue;
    SetAside(path);
    isLost = !backup;
  }
  if (isLost && fileName == std::string(MANDATORY_SAVE_NAME)) SavedRecords::NoteLoss();
  return file ? *file : backup.value_or(LoadGameDictionary());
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

void SaveGameManager::Hand(const char* fileName, std::string name, const Record& record) {
  ISaveData* data = record.data;
  std::string text = record.text;
  auto take = [&](const std::string& from) {
    return data->hasData = Guarded("SetData of a save record", [&] { data->SetData(from); });
  };
  if (take(text) || text.empty()) return;
  SaveToFile(name + ".damaged", text, false);
  std::string older = ReadWhole(BackupOf(fileName)).value_or(LoadGameDictionary()).Get(name);
  bool restored = !older.empty() && older != text && take(older);
  if (restored) data->SetDataChanged(true);
  else take("");
  Log::Error("the record \"" + name + "\" is damaged: " + (restored ? "that of the backup" : "a new one") +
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
  auto written = std::make_shared<std::optional<bool>>();
  std::function<void(bool)> done = [written](bool good) { *written = good; };
  Files::WriteSoon(PathOf(fileName), SavedRecords::Seal(std::move(data)), std::move(done), hasBackup ? BackupOf(fileName) : "");
  co_await Until([answer = written.get()] { return answer->has_value(); });
  co_return **written;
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
  bool deleted = Files::Delete(PathOf(fileName));
  return Files::Delete(BackupOf(fileName)) && deleted;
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
