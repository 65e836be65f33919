// ISaveData.h: what a manager offers to have its record kept in the save file.
#pragma once
#include <string>

class ISaveData {
 public:
  virtual ~ISaveData() = default;

  // The record as JSON text.
  virtual std::string GetData() = 0;
  // The text from the file, or "" when it holds nothing for this record: start from the defaults.
  virtual void SetData(const std::string& data) = 0;
  // Every record has its data now, so others may be read.
  virtual void OnAllDataLoaded() {}
  // Registers this with SaveGameManager under the record's key.
  virtual void RegisterSaveData() = 0;

  // Changed since it was last taken for saving.
  bool DataChanged() const { return dataChanged; }
  void SetDataChanged(bool changed = true) { dataChanged = changed; }

 private:
  friend class SaveGameManager;
  bool dataChanged = false;
  bool hasData = false;  // SetData has been called: before that there is nothing to save
};
