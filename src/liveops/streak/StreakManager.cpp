// StreakManager.cpp: the number of crowns, and the powers that they bring.
#include "liveops/streak/StreakManager.h"

#include "engine/data/Json.h"
#include "liveops/streak/EventStreakManager.h"

// Keeps the number of crowns with its record, and turns a number of crowns into powers. Changes
// during play go through SetStreakCount, which marks the data as changed before it tells the
// listeners.
FIELDS_OF(StreakManager::StreakDataSave, streakCount, maxStreakCount)
FIELDS_OF(StreakManager, saveData)
METHODS_OF(StreakManager, SetStreakCount)  // for testers

bool StreakManager::IsStreakUnlocked() const { return EventStreakManager::I->isCrownUnlocked(); }

void StreakManager::SetStreakCount(int value) {
  saveData.streakCount = value;
  // The record never falls here: after 4 crowns, a lost streak sets the count to 0 and leaves the
  // record at 4.
  saveData.maxStreakCount = std::max(saveData.maxStreakCount, value);
  SetDataChanged();
  OnStreakChanged();
}

std::vector<BoosterType> StreakManager::GetListBoosters(int streakIndex) const {
  constexpr BoosterType POWERS[MAX_STREAK_TYPE] = {BoosterType::ColourBall, BoosterType::Boomerang, BoosterType::RocketBall};
  // Index -1 gives no powers, 0 gives the first, 1 the first two, and 2 or more all three.
  const int count = Clamp(streakIndex + 1, 0, MAX_STREAK_TYPE);
  return {POWERS, POWERS + count};
}

std::string StreakManager::GetData() { return Json::Write(saveData); }
void StreakManager::SetData(const std::string& data) { saveData = Json::ReadNew<StreakDataSave>(data); }
void StreakManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("StreakDataSave", this); }
