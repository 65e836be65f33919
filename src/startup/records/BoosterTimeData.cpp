/*
 * Keeps, for each booster, the time until which it runs, and saves it as JSON. AddTime extends
 * that time and notes how many seconds were left then; GetTime uses this note to correct an end
 * that TimeOnline pulls back.
 */
#include "startup/records/BoosterTimeData.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/transport/TimeOnline.h"
#include "startup/config/BoosterType.h"
#include "startup/records/GameData.h"
#include "startup/records/PuzzleData.h"

FIELDS_OF(BoosterTimeData::BoosterTimeDataSave, boosterTime, seconds)
FIELDS_OF(BoosterTimeData)
METHODS_OF(BoosterTimeData, AddTestBomb, AddTestLaser, AddTestThunder, AddTestRocket, AddTestColors)

DateTime BoosterTimeData::GetTime(BoosterType type) {
  int64_t* time = saveData.boosterTime.Find(type);
  // A booster without a record ends now, so nothing is left of it.
  if (!time) return TimeOnline::DateUtcNow();
  int64_t end = DateTime::FromFileTime(*time).Seconds();
  // `time` points into the map, so the corrected end is written straight into the record, and
  // saved.
  if (const int64_t* seconds = saveData.seconds.Find(type); seconds && TimeOnline::PullBack(end, *seconds)) {
    *time = DateTime(end * DateTime::SECOND).ToFileTime();
    SetDataChanged();
  }
  // May lie in the past, when the time has run out.
  return DateTime::FromFileTime(*time);
}

void BoosterTimeData::AddTime(BoosterType type, int seconds) {
  // The next level to play must reach the unlock level: for 10, level 9 must have been played, or
  // the time is dropped.
  if (GameData::I->MaxLevelPlayed() + 1 < PuzzleData::I->GetBoosterUnlockLevel(type)) return;
  // Time still running is kept: with 60 seconds left, 90 more end in 150. A time that has run out
  // counts from now.
  DateTime now = TimeOnline::DateUtcNow(), end = std::max(now, GetTime(type)).AddSeconds(seconds);
  saveData.boosterTime.Set(type, end.ToFileTime());
  // The whole time left, not just what was added, with one second to spare: 151 in that case.
  saveData.seconds.Set(type, end.Seconds() - now.Seconds() + 1);
  SetDataChanged();
}

static constexpr int TEST_TIME = 90;
void BoosterTimeData::AddTestBomb() { AddTime(BoosterType::Clock, TEST_TIME); }
void BoosterTimeData::AddTestLaser() { AddTime(BoosterType::TNT, TEST_TIME); }
void BoosterTimeData::AddTestThunder() { AddTime(BoosterType::Boomerang, TEST_TIME); }
void BoosterTimeData::AddTestRocket() { AddTime(BoosterType::RocketBall, TEST_TIME); }
void BoosterTimeData::AddTestColors() { AddTime(BoosterType::ColourBall, TEST_TIME); }

std::string BoosterTimeData::GetData() { return Json::Write(saveData); }

// Replaces the whole record; nothing of the former one is merged in.
void BoosterTimeData::SetData(const std::string& data) { saveData = Json::ReadNew<BoosterTimeDataSave>(data); }

void BoosterTimeData::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("BoosterTimeDataSave", this); }
