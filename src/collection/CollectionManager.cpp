/*
 * Keeps the unopened packs as a queue inside the save data. AddPack appends, NextPack looks at the
 * front without removing it, and TakePack removes; both changes report themselves with
 * SetDataChanged.
 */
#include "collection/CollectionManager.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"

FIELDS_OF(CollectionManager::SaveData, isUnlocked, waitingPacks)
FIELDS_OF(CollectionManager)

void CollectionManager::AddPack(ECollectionPack pack) {
  if (pack == ECollectionPack::None) return;
  saveData.waitingPacks.push_back(pack);
  SetDataChanged();
}

ECollectionPack CollectionManager::NextPack() const {
  return saveData.waitingPacks.empty() ? ECollectionPack::None : saveData.waitingPacks.front();
}

void CollectionManager::TakePack(ECollectionPack pack) {
  // Only the first match goes: from A, B, A, taking A leaves B, A. A pack that isn't waiting
  // changes nothing.
  auto place = std::ranges::find(saveData.waitingPacks, pack);
  if (place == saveData.waitingPacks.end()) return;
  saveData.waitingPacks.erase(place);
  SetDataChanged();
}

std::string CollectionManager::GetData() { return Json::Write(saveData); }
void CollectionManager::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void CollectionManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("CollectionManager", this); }
