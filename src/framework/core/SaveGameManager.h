// SaveGameManager.h: keeps the records of all managers in one scrambled file, with the version before it as a backup.
//
//   void GameData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("gamedata", this); }
//   SaveGameManager::I->Load(true, true, true);    // once, when all have registered
//   SaveGameManager::I->Save(true, true, true);    // writes only when a record has changed
//
// Whatever happens while it writes, a whole file is left. A damaged file or record is set aside as "….damaged" and the
// backup or a fresh record takes its place. Nothing is saved before the first Load has ended, and what records save during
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
  // again keeps its place. The last data of a record whose manager is gone stays in the file.
  template <class T>
  void RegisterMandatoryData(const std::string& name, T* data) { mMandatory.Add(name, data, HandleOf(data)); }
  template <class T>
  void RegisterOptionalData(const std::string& name, T* data) { mOptional.Add(name, data, HandleOf(data)); }

  // The chosen registries; `hasBackup` keeps the file before as the backup. False when something could not be written: it
  // is tried again with the next save.
  bool Save(bool mandatory, bool optional, bool hasBackup);
  // Gives every record its text from the files; `notification` then calls OnAllDataLoaded. Unsaved changes are saved first.
  void Load(bool mandatory, bool optional, bool notification);
  // The same, with the files written and read beside the game.
  Task<bool> SaveAsync(bool mandatory, bool optional, bool hasBackup);
  Task<> LoadAsync(bool mandatory, bool optional, bool notification);

  // Forgets all records and deletes their files; `other_data`: everything in the save folder.
  void DeleteAll(bool other_data);

  // ---- Single scrambled files in the save folder, each with its backup.
  bool SaveToFile(const std::string& fileName, std::string data, bool hasBackup);
  std::optional<std::string> LoadFromFile(const std::string& fileName);
  Task<bool> SaveToFileAsync(std::string fileName, std::string data, bool hasBackup);
  Task<std::optional<std::string>> LoadFromFileAsync(std::string fileName);
  bool DeleteSave(const std::string& fileName);

  // ---- The same for texts and preferences. The device's id is the key; scrambling twice gives the data back.
  static void SimpleEncrypt(std::string& data);
  static std::string StringToEncryptBase64(std::string data);
  static std::string EncryptBase64ToString(const std::string& data);  // "" when it is damaged
  bool SaveToPrefs(const std::string& fileName, std::string data);
  std::optional<std::string> LoadFromPrefs(const std::string& fileName);

 private:
  using LoadGameDictionary = Map<std::string, std::string>;

  struct Record {
    ISaveData* data = nullptr;
    Handle owner;        // none for plain objects, which live as long as the program
    bool loaded = false;
    std::string text;    // as it was last loaded or saved
    bool Alive() const { return owner == Handle() || RefTable::Find(owner); }
  };
  struct SaveGameDictionary {
    const char* fileName;
    Map<std::string, Record> records;
    LoadGameDictionary unclaimed;  // what the file held for keys that nobody has registered yet
    bool loaded = false;

    void Add(const std::string& name, ISaveData* data, Handle owner);
    bool Changed() const;
  };

  template <class T>
  static Handle HandleOf(const T* data) {
    if constexpr (std::is_convertible_v<const T*, const Tracked*>) return static_cast<const Tracked*>(data)->GetHandle();
    else return {};
  }

  SaveGameDictionary mMandatory{MANDATORY_SAVE_NAME};
  SaveGameDictionary mOptional{OPTIONAL_SAVE_NAME};
};
