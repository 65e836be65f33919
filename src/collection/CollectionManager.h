// CollectionManager.h: the player's collection of cards. Packs that he was given wait here until he opens them.
#pragma once
#include "collection/CollectionEnums.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class CollectionManager : public SingletonMono<CollectionManager>, public ISaveData {
  FIELDS(CollectionManager)
  struct SaveData {
    FIELDS(SaveData)
    bool isUnlocked = false;
    std::vector<ECollectionPack> waitingPacks;  // in the order in which they came
  } saveData;

  bool IsUnlocked() const { return saveData.isUnlocked; }

  // Kept until it is opened.
  void AddPack(ECollectionPack pack);
  ECollectionPack NextPack() const;  // None when all are opened
  // Its cards are the player's from now on.
  void TakePack(ECollectionPack pack);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};
