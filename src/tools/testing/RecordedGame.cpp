// RecordedGame.cpp: lists the fields of a record, and finds out what belongs into it now.
#include "tools/testing/RecordedGame.h"

#include <cmath>

#include "level/powers/SpawnEnergyBooster.h"
#include "level/session/LevelStop.h"
#include "level/session/RollixController.h"

// Takes snapshots of the running level for its record: what it began with, and as flags what holds
// it up. ReplayedStart later begins a level with the same start.
ENUM_NAMES(RecordEventType)
FIELDS_OF(UserInputRecordData, type, touchPosition, timestamp)
FIELDS_OF(RecordedStart, difficulty, gun, colourBalls, boomerangs, rocketBalls, stoneSpeed)
FIELDS_OF(RecordedHold, at, what)
FIELDS_OF(UserRecordData, level, levelJson, randomSeed, mode, records, start, frames, holds)

RecordedStart RecordedStart::Now() {
  return {.difficulty = DifficultyController::I->saveData,
          .gun = Session()->GetGunIndex(),
          .colourBalls = SpawnEnergyBooster::ColorBallAmount,
          .boomerangs = SpawnEnergyBooster::BoomerangAmount,
          .rocketBalls = SpawnEnergyBooster::RocketBallAmount,
          .stoneSpeed = Session()->stoneSpeedScale};
}

int RecordedHold::Now() {
  const bool isLesson = LevelStop::Any(eStop::Tutorial);
  int now = 0;
  if (RollixController::IsCovered()) now |= Popup;
  if (isLesson) now |= Lesson;
  // LessonChains comes only together with Lesson: a lesson that stops the chains gives 2 + 4 = 6,
  // and with a popup 7.
  if (isLesson && LevelStop::Any(eStop::Chains)) now |= LessonChains;
  return now;
}

// The target time + 1 only gives the direction: 1 becomes about 1.0000001.
float UserRecordData::JustAfter(float time) { return std::nextafter(time, time + 1); }
