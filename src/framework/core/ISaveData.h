// ISaveData.h: what a manager offers so that SaveGameManager can keep its record in the save file.
#pragma once
#include <string>

class ISaveData {
 public:
  virtual ~ISaveData() = default;

  // The record as JSON text.
  virtual std::string GetData() = 0;
  // Takes the text of the file. It is "" if the file has none for this record: then the record starts from its defaults.
  virtual void SetData(const std::string& data) = 0;
  // Called when all records have their data, so that this one may now look at others.
  virtual void OnAllDataLoaded() {}
  // Registers this with SaveGameManager under the record's key.
  virtual void RegisterSaveData() = 0;

  // Has the record changed since the last save? Whoever changes it says so by SetDataChanged.
  bool DataChanged() const { return dataChanged; }
  void SetDataChanged(bool changed = true) { dataChanged = changed; }

 private:
  friend class RecordFile;
  friend class SaveGameManager;
  bool dataChanged = false;
  bool hasData = false;  // SetData has been called. Before that the record isn't saved.
};
