// SaveGameManager.h: saves the game. Each manager has a record, a JSON text. This class keeps all records in scrambled files: the
// mandatory ones in one, and the optional ones, which the player can do without, in another. RecordFile.h is such a file.
//
//   void GameData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("gamedata", this); }
//   SaveGameManager::I->Load();                  // once, when all managers have registered
//   SaveGameManager::I->SaveAsync();             // the usual way: the game goes on, although the disk may take a second
//   co_await SaveGameManager::I->SaveFirst();    // before something is shown that must be safe, or is sent to a server
//   SaveGameManager::I->Save();                  // the game stands still meanwhile: only when it ends
//
// Whatever happens while a file is written, a whole file is left. While a Load is running, Save only notes what was asked for,
// and saves at the end of the Load.
#pragma once
#include "framework/core/RecordFile.h"
#include "framework/core/ScrambledText.h"
#include "framework/core/Singleton.h"

class SaveGameManager : public Singleton<SaveGameManager> {
 public:
  static constexpr const char* MANDATORY_SAVE_NAME = "mwovjtpamcjaytifnhyqlbprths";
  static constexpr const char* OPTIONAL_SAVE_NAME = "nalgowuthvnapqyewngoapwvz";

  // Registers a record under its key. Records are saved and loaded in the order in which their keys were first registered.
  // If a manager is destroyed, its record stays in the file as it was last saved, and the next manager of this key takes it
  // over.
  template <class T>
  void RegisterMandatoryData(const std::string& name, T* data) {
    mandatoryData.Add(name, data, OwnerOf(data));
  }
  template <class T>
  void RegisterOptionalData(const std::string& name, T* data) {
    optionalData.Add(name, data, OwnerOf(data));
  }

  // Which records are saved. `hasBackup`: the former file becomes the backup.
  struct SaveRequest {
    bool mandatory = true, optional = true, hasBackup = true;
  };
  // Returns false if something couldn't be written; the next save then tries again.
  bool Save(const SaveRequest& request);
  bool Save() { return Save(SaveRequest()); }
  // The mandatory records as they are at this moment, also those that aren't saved yet.
  RecordFile::LoadGameDictionary Now() const { return mandatoryData.Now(); }
  // False for records that only a newer game knows.
  bool IsRegistered(const std::string& mandatoryRecord) const { return mandatoryData.IsRegistered(mandatoryRecord); }
  // Like Save, but the game goes on while the files are written. The texts are taken at once, so later changes belong to the
  // next save.
  Task<bool> SaveAsync(SaveRequest request);
  Task<bool> SaveAsync() { return SaveAsync(SaveRequest()); }
  // Saves only the mandatory records, and keeps the backup as it is. For small steps between other saves.
  Task<bool> SaveInPlaceAsync() { return SaveAsync(SaveRequest{.optional = false, .hasBackup = false}); }
  // Saves before a show begins. The game goes on, but taps and keys are held back until the save has ended, so callers
  // needn't handle a second tap. Timers and answers of servers still arrive. Returns false if the save has failed, or hasn't
  // ended after five seconds.
  [[nodiscard]] Task<bool> SaveFirst();

  // Which records are loaded. `notification`: when all have their data, OnAllDataLoaded is called on each.
  struct LoadRequest {
    bool mandatory = true, optional = true, notification = true;
  };
  // Gives every record its text from the files. Unsaved changes are saved first.
  void Load(const LoadRequest& request);
  void Load() { Load(LoadRequest()); }
  // The same in the next frame.
  Task<> LoadAsync(LoadRequest request);

  // Writes into the log which managers have changes, but were never registered. Their records are never saved.
  void NameForgotten();

  // Forgets all records and deletes their files. `other_data`: deletes the player's downloads and the like, too, but never files
  // that aren't the game's (see Files::DeleteOwn).
  void DeleteAll(bool other_data);

  // ---- Single files: see SealedFile.h
  [[nodiscard]] bool SaveToFile(const std::string& fileName, std::string data, bool hasBackup);
  // The file, or its backup if it is damaged.
  std::optional<std::string> LoadFromFile(const std::string& fileName);
  Task<bool> SaveToFileAsync(std::string fileName, std::string data, bool hasBackup);
  Task<std::optional<std::string>> LoadFromFileAsync(std::string fileName);
  bool DeleteSave(const std::string& fileName);

  // ---- Scrambled texts, for preferences and the like: see ScrambledText.h
  static void SimpleEncrypt(std::string& data) { ScrambledText::Scramble(data); }
  bool SaveToPrefs(const std::string& fileName, std::string data);
  std::optional<std::string> LoadFromPrefs(const std::string& fileName);
  std::string StringToEncryptBase64(std::string data) { return ScrambledText::ToBase64(std::move(data)); }
  std::string EncryptBase64ToString(const std::string& data) { return ScrambledText::FromBase64(data).value_or(""); }

 private:
  template <class T>
  static Handle OwnerOf(const T* data) {
    if constexpr (std::is_convertible_v<const T*, const Tracked*>) return static_cast<const Tracked*>(data)->GetHandle();
    else return {};
  }

  RecordFile mandatoryData{MANDATORY_SAVE_NAME, RecordFile::eLoss::Matters};
  RecordFile optionalData{OPTIONAL_SAVE_NAME, RecordFile::eLoss::DoesntMatter};

  // Counts as a running Load as long as it lives.
  class Loading {
   public:
    explicit Loading(int& running) : running(running) { running++; }
    ~Loading() { running--; }
    Loading(const Loading&) = delete;

   private:
    int& running;
  };
  int runningLoads = 0;  // A record may load others while it takes its text.
  static constexpr SaveRequest NOTHING = {.mandatory = false, .optional = false, .hasBackup = false};
  SaveRequest requestedWhileLoading = NOTHING;
};
