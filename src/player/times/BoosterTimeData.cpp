// BoosterTimeData.cpp: adds up the times in which boosters are free.
#include "player/times/BoosterTimeData.h"

#include "config/BoosterType.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "player/levels/PuzzleData.h"

// Keeps the end and length of each booster's present free stretch, with former stretches beside
// them. Adding time and asking for the end both leave the reckoning to Lasting, which allows for
// wrong clocks. It counts in seconds, while ends are saved as file times, so they are converted on
// the way in and out.
FIELDS_OF(BoosterTimeData::BoosterTimeDataSave, boosterTime, seconds, former)
FIELDS_OF(BoosterTimeData)
METHODS_OF(BoosterTimeData, AddTestBomb, AddTestLaser, AddTestThunder, AddTestRocket, AddTestColors)

DateTime BoosterTimeData::GetTime(BoosterType type) const {
  const int64_t* end = saveData.boosterTime.Find(type);
  if (!end) return TimeOnline::DateUtcNow();
  return DateTime::FromSeconds(
      Lasting::End(DateTime::FromFileTime(*end).Seconds(), saveData.seconds.Get(type), saveData.former.Get(type)));
}

void BoosterTimeData::AddTime(BoosterType type, int seconds) {
  if (!PuzzleData::I->IsBoosterUnlocked(type)) return;
  int64_t end = DateTime::FromFileTime(saveData.boosterTime.Get(type)).Seconds();
  int64_t length = saveData.seconds.Get(type);
  // Changes the two local copies, which must then be written back, but the former stretches in
  // place. At second 1000, an end of 1060 and a length of 100 become 1150 and 150 with 90 more:
  // the length now counts from 1000.
  Lasting::Extend(end, length, saveData.former[type], seconds);
  saveData.boosterTime.Set(type, DateTime::FromSeconds(end).ToFileTime());
  saveData.seconds.Set(type, length);
  SetDataChanged();
}

static constexpr int TEST_SECONDS = 90;
void BoosterTimeData::AddTestBomb() { AddTime(BoosterType::Clock, TEST_SECONDS); }
void BoosterTimeData::AddTestLaser() { AddTime(BoosterType::TNT, TEST_SECONDS); }
void BoosterTimeData::AddTestThunder() { AddTime(BoosterType::Boomerang, TEST_SECONDS); }
void BoosterTimeData::AddTestRocket() { AddTime(BoosterType::RocketBall, TEST_SECONDS); }
void BoosterTimeData::AddTestColors() { AddTime(BoosterType::ColourBall, TEST_SECONDS); }

std::string BoosterTimeData::GetData() { return Json::Write(saveData); }

// Replaces the whole record; nothing is merged with the present one.
void BoosterTimeData::SetData(const std::string& data) { saveData = Json::ReadNew<BoosterTimeDataSave>(data); }

void BoosterTimeData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("BoosterTimeDataSave", this); }
