// TutorialData.cpp: notes which lessons the player has seen.
#include "player/levels/TutorialData.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"

FIELDS_OF(TutorialDataSave, powerUnlock, powerUpTutorial, isGunSwapTutorialShown)
FIELDS_OF(TutorialData, saveData)

void TutorialData::SetData(BoosterType type, bool value) {
  // The change is only marked here, and so it is in the two setters below; the saving comes later.
  saveData.powerUnlock.Set(type, value);
  SetDataChanged();
}

void TutorialData::SetDataPowerUp(ExtraPropType propType, bool value) {
  saveData.powerUpTutorial.Set(propType, value);
  SetDataChanged();
}

void TutorialData::SetIsGunSwapTutorialShown(bool value) {
  saveData.isGunSwapTutorialShown = value;
  SetDataChanged();
}

// The whole record as text, unlike the overload with a type, which looks up one lesson.
std::string TutorialData::GetData() { return Json::Write(saveData); }

// Replaces all lessons at once and, unlike the setters, doesn't mark the record as changed.
void TutorialData::SetData(const std::string& data) { saveData = Json::ReadNew<TutorialDataSave>(data); }

void TutorialData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("TutorialDataSave", this); }
