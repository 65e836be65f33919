// RecordFile.h: one of the game's save files. It holds the records of many managers, each as a text with a key of its own.
//
// - A damaged file or record is kept as "….damaged". The one of the backup takes its place, or else a new one.
// - A record is saved only after it has been loaded. So a new one never replaces what the file holds.
// - A record that nobody has registered stays as it is: a newer game may have written it.
#pragma once
#include "engine/core/Map.h"
#include "engine/routines/Routine.h"
#include "framework/core/ISaveData.h"
#include "framework/core/SealedFile.h"

class RecordFile : public Tracked {
 public:
  using LoadGameDictionary = Map<std::string, std::string>;  // the text of each record, by its key

  enum class eLoss { Matters, DoesntMatter };
  // `loss`: does the player lose the progress if the file and its backup are damaged?
  RecordFile(const char* fileName, eLoss loss) : fileName(fileName), loss(loss) {}

  // `owner`: the component that `data` is. Empty for plain objects, which must live as long as the program. The next owner of a
  // record may only come when the last one is gone.
  void Add(const std::string& name, ISaveData* data, Handle owner);
  // The records as they are at this moment, also those that aren't saved yet.
  LoadGameDictionary Now() const;
  bool IsRegistered(const std::string& name) const { return records.Contains(name); }

  // Saves what has changed. `hasBackup`: the former file becomes the backup. Returns false if something couldn't be written;
  // the next save then tries again.
  [[nodiscard]] bool Save(bool hasBackup);
  // The same, but the game goes on while the file is written. The texts are taken at once.
  Task<bool> SaveSoon(bool hasBackup);

  // Gives every record its text from the file. Unsaved changes are saved first.
  void Load();
  void TellAllLoaded();
  // Forgets all records, because the file was deleted. Deletes what was kept of damaged ones.
  void Forget();

 private:
  struct Record {
    ISaveData* data = nullptr;
    Handle owner;
    std::string text;  // as it was last loaded or saved
    bool IsAlive() const { return owner == Handle() || RefTable::Find(owner); }
    bool HasData() const { return IsAlive() && data->hasData; }
  };
  // Counts how often the file was saved. So the game notices if somebody has put an older file in the place of the newer one.
  struct SaveCounter : ISaveData {
    int64_t saves = 0;
    std::string GetData() override { return std::to_string(saves); }
    void SetData(const std::string& data) override;
    void RegisterSaveData() override {}
  };
  // Notes the format of the file. So older games, which can't read a newer format, leave the file alone.
  struct FormatNote : ISaveData {
    std::string GetData() override;
    void SetData(const std::string&) override {}
    void RegisterSaveData() override {}
  };
  // Lists the records that belong to the device. So older games, which don't know some of them, never send them to a server.
  struct DeviceList : ISaveData {
    std::string listed;  // by whoever has written the file
    std::string GetData() override;
    void SetData(const std::string& data) override { listed = data; }
    void RegisterSaveData() override {}
  };

  // What the last write has come to. An older write may still be on its way, but its result doesn't matter any more.
  class LastWrite {
   public:
    // Returns the number of the write, for End.
    int Begin();
    void End(int write, bool isWritten);
    void Forget();
    bool IsOnItsWay() const { return isOnItsWay; }
    bool HasFailed() const { return hasFailed; }
    int Number() const { return number; }

   private:
    int number = 0;
    bool isOnItsWay = false, hasFailed = false;
  };
  struct Contents {
    std::string text;
    bool isComplete = true;  // False if a record has failed to give its text. Then this has the record's last version.
  };

  bool HasChanged() const;
  // What is to be written into the file. The records count as saved from now on.
  Contents TakeForSaving();
  LoadGameDictionary Read() const;
  std::optional<LoadGameDictionary> ReadWhole(SealedFile::eVersion version) const;
  void GiveText(std::string name, const Record& record);

  const char* fileName;
  eLoss loss;
  using SaveGameDictionary = Map<std::string, Record>;
  SaveGameDictionary records;  // by their keys
  LoadGameDictionary unclaimed;  // records of the file whose keys nobody has registered
  SaveCounter counter;
  FormatNote format;
  DeviceList deviceList;

  LastWrite lastWrite;
};
