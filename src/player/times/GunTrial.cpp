// GunTrial.cpp: begins and ends the trial of a gun, and counts its won levels.
#include "player/times/GunTrial.h"

#include <cassert>

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"

// Holds one trial as a gun and its count of won levels. Clearing both ends it, since gun 0 means
// none, and wins without a trial change nothing.
FIELDS_OF(GunTrial::SaveData, gun, levels)
FIELDS_OF(GunTrial, saveData)

void GunTrial::Begin(int gun) {
  assert(gun > 0 && "everybody has the first gun, and its number means that no trial is running");
  // Also sets the levels back to 0, if another trial was still running.
  saveData = {.gun = gun};
  SetDataChanged();
}

void GunTrial::End() {
  if (!IsOn()) return;
  saveData = {};
  SetDataChanged();
}

void GunTrial::CountWin() {
  if (!IsOn()) return;
  saveData.levels++;
  SetDataChanged();
  // The third win raises levels from 2 to 3 and clears the trial at once.
  if (saveData.levels >= LEVELS_TO_WIN) End();
}

std::string GunTrial::GetData() { return Json::Write(own.value_or(saveData)); }
void GunTrial::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void GunTrial::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("GunTrial", this); }
