// RecordUserInput.h: records what the player does in a level, so that testers can watch the same game again, ball for ball.
//
//   RecordUserInput::I->Play(record);
//
// The replay is a real level, in which GameReplay acts in the player's place. It takes the same course as the recorded game
// because all that decides the course is the same:
//
//   - random numbers: all that matters in a level draws them from Random::Session, which begins with the recorded seed
//   - the length of each frame
//   - the start: difficulty, gun and powers (ReplayedStart)
//   - what the player did, which LevelInput tells
//   - popups and lessons that held up the level for a while (RecordedHold)
//
// The replay doesn't show these popups and lessons, but stops as long as they did, since shots in the air fly on meanwhile. If a
// popup stayed open for long, only its first seconds are recorded.
#pragma once
#include "framework/core/Singleton.h"
#include "tools/testing/GameRecorder.h"
#include "tools/testing/GameReplay.h"
#include "tools/testing/ReplayedStart.h"

class RecordUserInput : public SingletonMono<RecordUserInput> {
  FIELDS(RecordUserInput)
  static constexpr const char* FOLDER = "RecordData/Rollix";  // On the developers' file server.

  // Replays this record from the beginning of its level. When the record ends, the tester can play on.
  void Play(const UserRecordData& data);
  bool isAutoPlay() const { return replay.has_value(); }  // A record is being replayed.

  // ---- The record of the present game. Replays are recorded, too.
  const UserRecordData& userRecordData() const { return recorder.Record(); }
  bool CanBeKept() const { return isOfMap; }  // Only levels of the map can be replayed.
  void UploadRecordName(const std::string& recordName, Action<bool> done = {});
  std::string GetJsonRecordData() const;

  // ---- What the player does
  void Shoot(Vec3 touchPos) { Add(RecordEventType::Shoot, touchPos); }
  void SwapBall() { Add(RecordEventType::Swap, {}); }
  void OnShoot() { Add(RecordEventType::Release, {}); }
  void Add(RecordEventType type, Vec3 touchPosition) { recorder.Add(type, touchPosition); }

  // ---- Called once in each frame, in this order
  void Step();                                  // Before touches are handled, and before anything moves.
  void EndTouches() { recorder.EndTouches(); }  // After touches.
  void EndPopups();                             // After the popups of this frame have opened and closed.

  void OnLevelPreLoad();
  void Start() override;

 private:
  void OnConfigLoaded();
  void OnLevelLoaded();
  void StopReplay();
  bool IsRunning() const;

  GameRecorder recorder;
  bool isOfMap = false;  // The level belongs to the map.

  std::optional<UserRecordData> onLineRecord;  // Is replayed as soon as the next level is loaded.
  std::optional<GameReplay> replay;            // Empty while the player plays.
  std::optional<ReplayedStart> start;          // Stays until the level is cleared, also when the tester plays on.
};
