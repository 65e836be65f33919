// RecordedGame.h: the record of one game in a level. It holds all that is needed to play the same game again, ball for ball.
// RecordUserInput.h explains what that is.
#pragma once
#include "level/difficulty/DifficultyController.h"
#include "level/session/LevelInput.h"

// One thing that the player did.
struct UserInputRecordData {
  FIELDS(UserInputRecordData)
  RecordEventType type = RecordEventType::Shoot;
  Vec3 touchPosition;
  float timestamp = 0;  // Seconds since the chains began to roll.
};

// What the level began with, in addition to its own file.
struct RecordedStart {
  FIELDS(RecordedStart)
  DifficultySaveData difficulty;
  int gun = 0, colourBalls = 0, boomerangs = 0, rocketBalls = 0;
  float stoneSpeed = 1;

  static RecordedStart Now();  // That of the level which has just been loaded.
};

// A moment at which popups or lessons began or stopped holding up the level.
struct RecordedHold {
  FIELDS(RecordedHold)
  enum : int { Popup = 1, Lesson = 2, LessonChains = 4 };
  int at = 0;    // When it happened: see MomentIn.
  int what = 0;  // All that hold up the level from then on, as flags. 0 if nothing does.

  // Each frame has two moments at which the level can be held up or go on.
  enum eHalf : int { BeforeTouches, AfterTouches };
  static int MomentIn(size_t frame, eHalf half) { return 2 * int(frame) + half; }
  static int Now();  // What holds up the level now, as flags.
};

struct UserRecordData {
  FIELDS(UserRecordData)
  int level = 0;  // The level's number, from 1.
  std::string levelJson;
  int randomSeed = 0;
  int mode = 0;
  std::vector<UserInputRecordData> records;
  RecordedStart start;
  // The length of each frame in seconds, and all holds. Only recorded if the game runs for developers.
  std::vector<float> frames;
  std::vector<RecordedHold> holds;

  // The smallest time that is later. An action with this time came after the touches of a frame that ended at `time`.
  static float JustAfter(float time);
};
