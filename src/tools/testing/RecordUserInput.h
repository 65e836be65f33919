// RecordUserInput.h: keeps what the player does in a level, so that testers can have the same game played again, ball for ball.
//
//   RecordUserInput::I->Play(record);
//
// A game is the same when its chances, the length of its frames, what it began with, what held it up meanwhile, and all that its
// player did are the same. The replay shows no popups and lessons, but stands as long as they lasted, since shots fly on below
// them; of a long look only the first seconds count. Whatever decides a level's course draws its chances from Random::Session,
// and what players do there is heard from LevelInput.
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
  float timestamp = 0;  // seconds since the chains began to roll
};

// What the level began with, beside its own file.
struct RecordedStart {
  FIELDS(RecordedStart)
  DifficultySaveData difficulty;
  int gun = 0, colourBalls = 0, boomerangs = 0, rocketBalls = 0;
  float stoneSpeed = 1;
};

// From here on these hold up the level, or none does.
struct RecordedHold {
  FIELDS(RecordedHold)
  enum : int { Popup = 1, Lesson = 2, LessonChains = 4 };
  int at = 0;    // twice the frame's number, and one more when it was after its touches
  int what = 0;  // all that do
};

struct UserRecordData {
  FIELDS(UserRecordData)
  int level = 0;  // its number, from 1
  std::string levelJson;
  int randomSeed = 0;
  int mode = 0;
  std::vector<UserInputRecordData> records;
  RecordedStart start;
  // Seconds of each frame. Developers' games alone keep these.
  std::vector<float> frames;
  std::vector<RecordedHold> holds;
};

class RecordUserInput : public SingletonMono<RecordUserInput>, public LevelReplay {
  FIELDS(RecordUserInput)
  static constexpr const char* FOLDER = "RecordData/Rollix";  // on the developers' file server

  bool isPlay = false;  // a replay was asked for, and its level is not loaded yet
  UserRecordData userRecordData, onLineRecord;
  int currentActionIndex = 0;

  bool IsReviving() const override;
  bool CanBeKept() const { return isOfMap; }  // replays play levels of the map alone
  void Shoot(Vec3 touchPos) { Add(RecordEventType::Shoot, touchPos); }
  void SwapBall() { Add(RecordEventType::Swap, {}); }
  void OnShoot() { Add(RecordEventType::Release, {}); }
  void Add(RecordEventType type, Vec3 touchPosition);

  void UploadRecordName(const std::string& recordName, Action<bool> done = {});
  std::string GetJsonRecordData() const;
  // The level of this record from its beginning. At the record's end the player may go on.
  void Play(const UserRecordData& data);
  // Asked once a frame, before touches and before anything moves.
  void Step();
  // The touches of this frame are over: what is done from now on counts for the next one.
  void EndTouches() { isTouching = false; }
  // Popups of this frame have opened and closed, and routines go on.
  void EndPopups();

  void OnLevelPreLoad();
  void Start() override;
  void OnDestroy() override;

 private:
  void OnConfigLoaded();
  void OnLevelLoaded();
  const UserInputRecordData* NextAction(float until) const;
  void ReplayAction(const UserInputRecordData& action);
  void StopReplay();
  bool IsRunning() const;
  void Count();
  void NoteHolds(int half);
  void ReplayHolds(int half);
  void HoldAs(int what);
  static RecordedStart TakeStart();

  bool isOfMap = false;     // the recorded level
  bool isTouching = false;
  bool isCounted = false;      // this frame belongs to the record
  double playTime = 0;         // of all frames that do
  float covered = 0;           // for how long, by now
  int holds = 0;               // as noted last, and in a replay as replayed
  size_t frame = 0, hold = 0;  // the next ones of the replayed record
  bool isRevived = false;      // in a replay, until the loss is forgotten
  LevelStop lesson, lessonChains;
  bool hasBegun = false;             // the chains roll
  std::optional<RecordedStart> own;  // the player's, while a replay has another
  GunTrial::SaveData ownTrial;
};
