// PuzzleData.cpp: which level unlocks each booster, by the configuration and the server.
#include "player/levels/PuzzleData.h"

#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"

FIELDS_OF(PuzzleDataSave, boostersUnlock)
FIELDS_OF(PuzzleData, saveData)

int PuzzleData::GetBoosterUnlockLevel(BoosterType boosterType) {
  // Levels count from 1, so this value leaves nothing locked. It also serves for a booster that
  // the configuration doesn't know.
  constexpr int FROM_THE_START = 1;
  if (!saveData) return FROM_THE_START;
  if (const int* level = saveData->boostersUnlock.Find(boosterType)) return *level;
  const BoosterConfigItem* item = GameConfig::I->BoosterConfig->GetBoosterConfigItem(boosterType);
  if (!item) return FROM_THE_START;
  // Kept in the record, so that the next call finds it there without asking the configuration.
  saveData->boostersUnlock.Set(boosterType, item->LevelUnlock);
  return item->LevelUnlock;
}

bool PuzzleData::IsBoosterUnlocked(BoosterType boosterType) {
  // The level to win next is one above the highest played: a booster for level 5 is unlocked once
  // MaxLevelPlayed() is 4.
  return GameData::I->MaxLevelPlayed() + 1 >= GetBoosterUnlockLevel(boosterType);
}

void PuzzleData::SetBoosterUnlockLevel(BoosterType boosterType, int level) {
  // Before the record is loaded, the value is dropped and not kept for later.
  if (!saveData) return;
  saveData->boostersUnlock.Set(boosterType, level);
  SetDataChanged();
}

std::vector<BoosterType> PuzzleData::GetListUnlockedPowerByLevel(int level) {
  std::vector<BoosterType> powers;
  for (BoosterType type : AllPowers())
    if (level >= GetBoosterUnlockLevel(type)) powers.push_back(type);
  return powers;
}

// Has the same order and length as the list of types, so a type without a configuration item
// leaves a null entry.
std::vector<const BoosterConfigItem*> PuzzleData::GetListUnlockedPowerConfigByLevel(int level) {
  std::vector<const BoosterConfigItem*> items;
  for (BoosterType type : GetListUnlockedPowerByLevel(level))
    items.push_back(GameConfig::I->BoosterConfig->GetBoosterConfigItem(type));
  return items;
}

std::string PuzzleData::GetData() { return Json::Write(*saveData); }

void PuzzleData::SetData(const std::string& data) {
  // The record has to be in place before the loop, because SetBoosterUnlockLevel does nothing
  // without one.
  saveData = std::make_shared<PuzzleDataSave>(Json::ReadNew<PuzzleDataSave>(data));
  // The levels of boosters come from the configuration at every start. Values from the server are applied later, and win.
  for (BoosterType type : AllBoosters()) {
    const BoosterConfigItem* item = GameConfig::I->BoosterConfig->GetBoosterConfigItem(type);
    const int* level = saveData->boostersUnlock.Find(type);
    // Only a missing or different level is written, so a start with an unchanged configuration
    // doesn't mark the record as changed. A booster without an item keeps its saved level.
    if (item && (!level || *level != item->LevelUnlock)) SetBoosterUnlockLevel(type, item->LevelUnlock);
  }
}

void PuzzleData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("PuzzleDataSave", this); }
