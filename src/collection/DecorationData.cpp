/*
 * Keeps the number of hammers, writes and reads it as JSON for the save system, and tells
 * listeners when it is set.
 */
#include "collection/DecorationData.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"

FIELDS_OF(DecorationData::SaveData, hammer)
FIELDS_OF(DecorationData)

void DecorationData::SetHammerAmount(int amount) {
  // The amount is stored first, so listeners already read the new one.
  saveData.hammer = amount;
  SetDataChanged();
  EventHammerChanged();
}

std::string DecorationData::GetData() { return Json::Write(saveData); }
void DecorationData::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void DecorationData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("DecorationDataSave", this); }
