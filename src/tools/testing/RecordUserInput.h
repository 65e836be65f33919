// RecordUserInput.h: records what the player does in a level, so that testers can watch the same game again, ball for ball.
//
//   RecordUserInput::I->Play(record);
//
// The replay is a real level, in which this class acts in the player's place. It takes the same course as the recorded game
// because all that decides the course is the same:
//
//   - random numbers: all that matters in a level draws them from Random::Session, which begins with the recorded seed
//   - the length of each frame
//   - the start: difficulty, gun and powers (RecordedStart)
//   - what the player did, which LevelInput tells
//   - popups and lessons that held up the level for a while (RecordedHold)
//
// The replay doesn't show these popups and lessons, but stops as long as they did, since shots in the air fly on meanwhile. If a
// popup stayed open for long, only its first seconds are recorded.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/LevelStop.h"
#include "player/GunTrial.h"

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
};

// A moment at which popups or lessons began or stopped holding up the level.
struct RecordedHold {
  FIELDS(RecordedHold)
  enum : int { Popup = 1, Lesson = 2, LessonChains = 4 };
  // When it happened: 2 * frame in the part of the frame before touches are handled, and 2 * frame + 1 in the part after them.
  int at = 0;
  int what = 0;  // All that hold up the level from then on, as flags. 0 if nothing does.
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
};

class RecordUserInput : public SingletonMono<RecordUserInput>, public LevelReplay {
  FIELDS(RecordUserInput)
  static constexpr const char* FOLDER = "RecordData/Rollix";  // On the developers' file server.

  bool isPlay = false;            // A replay has been asked for, and its level is not loaded yet.
  UserRecordData userRecordData;  // The record of the present game. Replays are recorded, too.
  UserRecordData onLineRecord;    // The record that is replayed; empty in other games.
  int currentActionIndex = 0;     // The next action of the replayed record.

  bool IsReviving() const override;
  bool CanBeKept() const { return isOfMap; }  // Only levels of the map can be replayed.
  void Shoot(Vec3 touchPos) { Add(RecordEventType::Shoot, touchPos); }
  void SwapBall() { Add(RecordEventType::Swap, {}); }
  void OnShoot() { Add(RecordEventType::Release, {}); }
  void Add(RecordEventType type, Vec3 touchPosition);

  void UploadRecordName(const std::string& recordName, Action<bool> done = {});
  std::string GetJsonRecordData() const;
  // Replays this record from the beginning of its level. When the record ends, the tester can play on.
  void Play(const UserRecordData& data);

  // ---- Called once in each frame, in this order
  void Step();  // Before touches are handled, and before anything moves.
  void EndTouches() { isTouching = false; }  // After touches: what is done from now on belongs to the next frame.
  void EndPopups();  // After the popups of this frame have opened and closed.

  void OnLevelPreLoad();
  void Start() override;
  void OnDestroy() override;

 private:
  void OnConfigLoaded();
  void OnLevelLoaded();
  // The next action of the replayed record if its time has come at `until`, or else nullptr.
  const UserInputRecordData* NextAction(float until) const;
  void ReplayAction(const UserInputRecordData& action);
  void ReplayRevival();
  void PrepareNextFrame();
  void StopReplay();
  bool IsRunning() const;
  enum eHalf : int { BeforeTouches, AfterTouches };
  void CountFrame();           // Adds this frame to the record, unless it is there already.
  void NoteHolds(eHalf half);  // Records what holds up the level now, if that has changed.
  void ReplayHolds(eHalf half);
  void HoldUp(int what);  // Stops the level for these flags of RecordedHold alone.
  static RecordedStart TakeStart();

  // ---- The game that is recorded
  bool isOfMap = false;     // The level belongs to the map.
  bool hasBegun = false;    // The chains have begun to roll.
  bool isTouching = false;  // The touches of this frame are being handled.
  bool isCounted = false;   // This frame belongs to the record.
  double playTime = 0;      // Seconds of all frames that belong to it.
  float covered = 0;        // Seconds for which a popup has covered the level by now.
  int holds = 0;            // What held up the level when that changed last: flags of RecordedHold.

  // ---- The replay
  size_t frame = 0, hold = 0;      // The next frame and the next hold of the replayed record.
  bool isRevived = false;          // The recorded player went on after a loss, but the level still counts as lost.
  LevelStop lesson, lessonChains;  // Stop the level as the recorded lessons did.
  // What the player would begin a level with. It is put back after the replay, which uses that of the record. Empty in other
  // games.
  std::optional<RecordedStart> playersStart;
  GunTrial::SaveData playersTrial;
};
