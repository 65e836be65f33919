// SaveGameManager.h: knows every record that belongs into the save file, in the order in which they were registered.
#pragma once
#include "engine/core/Map.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class SaveGameManager : public Singleton<SaveGameManager> {
 public:
  // A key that is known keeps its place and gets the new record.
  void RegisterMandatoryData(const std::string& key, ISaveData* data) { mMandatory.Set(key, data); }

 private:
  Map<std::string, ISaveData*> mMandatory;
};
