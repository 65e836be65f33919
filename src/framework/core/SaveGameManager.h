// SaveGameManager.h: keeps the records of all managers in one scrambled file, with the version before it as a backup.
//
//   void GameData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("gamedata", this); }
//   SaveGameManager::I->Load();    // once, when all have registered
//   SaveGameManager::I->SaveAsync();              // what has changed, as it is now; nobody waits for the disk, which may take a second
//   co_await SaveGameManager::I->SaveFirst();     // before something is shown that must be safe, sent or paid
//   SaveGameManager::I->Save();                   // waits for the disk, and so does every picture: for a game that ends
//
// Whatever happens while it writes, a whole file is left. A damaged file or record is set aside as "….damaged", and that of
// the backup or a fresh one takes its place. A record is saved only after it has been loaded, and what records save during
// a Load is written at its end.
#pragma once
#include <optional>

#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class SaveGameManager : public Singleton<SaveGameManager> {
 public:
  static constexpr const char* MANDATORY_SAVE_NAME = "mwovjtpamcjaytifnhyqlbprths";
  static constexpr const char* OPTIONAL_SAVE_NAME = "nalgowuthvnapqyewngoapwvz";

  // The order in which keys are first registered is that of the file, and of the calls of Load. A key that is registered
  // again keeps its place. What a manager that is gone has saved last stays in the file.
  template <class T>
  void RegisterMandatoryData(const std::string& name, T* data) {
    mandatoryData.Add(name, data, OwnerOf(data));
  }
  template <class T>
  void RegisterOptionalData(const std::string& name, T* data) {
    optionalData.Add(name, data, OwnerOf(data));
  }

  // The chosen registries; `hasBackup` keeps the file before as the backup. False when something could not be written; it
  // is tried again with the next save.
  bool Save(bool mandatory = true, bool optional = true, bool hasBackup = true);
  // The mandatory records as they are at this moment, whether they are saved yet or not.
  Map<std::string, std::string> Now() { return mandatoryData.Take(); }
  // Gives every record its text from the files; `notification` then calls OnAllDataLoaded. Unsaved changes are saved first.
  void Load(bool mandatory = true, bool optional = true, bool notification = true);
  // The same while the game goes on. The records are taken at once, so later changes wait for the next save.
  Task<bool> SaveAsync(bool mandatory = true, bool optional = true, bool hasBackup = true);
  // Goods first, show second: the game goes on, but what the player does meanwhile counts only afterwards. So no second tap
  // needs a thought; whatever comes by itself does. After five seconds it waits no longer, as if the disk were full: false.
  Task<bool> SaveFirst();
  Task<> LoadAsync(bool mandatory = true, bool optional = true, bool notification = true);
  // For small steps between the others: the mandatory records alone, and the backup stays as it is.
  Task<bool> SaveInPlaceAsync() { return SaveAsync(true, false, false); }

  // What has changed, but was never registered, would be lost without a word.
  void NameForgotten();

  // Forgets all records and deletes their files; `other_data`: everything in the save folder.
  void DeleteAll(bool other_data);

  // ---- Single scrambled files in the save folder, each with its backup
  bool SaveToFile(const std::string& fileName, std::string data, bool hasBackup);
  std::optional<std::string> LoadFromFile(const std::string& fileName);
  Task<bool> SaveToFileAsync(std::string fileName, std::string data, bool hasBackup);
  Task<std::optional<std::string>> LoadFromFileAsync(std::string fileName);
  bool DeleteSave(const std::string& fileName);

  // ---- The same for preferences and texts. The key is the device's id; scrambling twice gives the data back.
  static void SimpleEncrypt(std::string& data);
  bool SaveToPrefs(const std::string& fileName, std::string data);
  std::optional<std::string> LoadFromPrefs(const std::string& fileName);
  std::string StringToEncryptBase64(std::string data);
  std::string EncryptBase64ToString(const std::string& data);  // "" when it is damaged

 private:
  using LoadGameDictionary = Map<std::string, std::string>;  // what a file holds: the text of each record

  struct Record {
    ISaveData* data = nullptr;
    Handle owner;  // the component that it is; none for plain objects, which live as long as the program
    std::string text;  // as it was last loaded or saved
    bool Alive() const { return owner == Handle() || RefTable::Find(owner); }
    bool HasData() const { return Alive() && data->hasData; }
  };
  struct SaveGameDictionary {
    const char* fileName;
    Map<std::string, Record> records;
    LoadGameDictionary unclaimed;  // what the file held for keys that nobody had registered
    bool unsaved = false;  // the last file could not be written
    bool isOnItsWay = false;  // it is being written
    int writes = 0;  // so far: the last one tells whether all is saved

    void Add(const std::string& name, ISaveData* data, Handle owner);
    bool Changed() const;
    // All records. Who writes them says `good`, which becomes false when one could not be taken: its last text is used.
    LoadGameDictionary Take(bool* good = nullptr);
  };

  template <class T>
  static Handle OwnerOf(const T* data) {
    if constexpr (std::is_convertible_v<const T*, const Tracked*>) return static_cast<const Tracked*>(data)->GetHandle();
    else return {};
  }
  bool SaveNow(SaveGameDictionary& registry, bool hasBackup);
  Task<bool> SaveLater(SaveGameDictionary* registry, bool hasBackup);
  void LoadNow(SaveGameDictionary& registry);
  LoadGameDictionary ReadFile(const char* fileName);
  static std::optional<LoadGameDictionary> ReadWhole(const std::string& path);
  void Hand(const char* fileName, std::string name, const Record& record);  // the record may register others meanwhile

  SaveGameDictionary mandatoryData{MANDATORY_SAVE_NAME};
  SaveGameDictionary optionalData{OPTIONAL_SAVE_NAME};

  int loading = 0;  // Loads that are under way
  struct {
    bool mandatory = false, optional = false, hasBackup = false;
  } waiting;  // saves that were asked for meanwhile
};
