// GameReplay.h: plays a recorded game in the running level, in the player's place. It plays for as long as this object exists.
// RecordUserInput tells it what time it is in the game.
//
// The same class holds up the level whenever a popup or a lesson did so in the recorded game.
#pragma once
#include "level/session/LevelStop.h"
#include "tools/testing/RecordedGame.h"

class GameReplay final : public LevelReplay {
 public:
  explicit GameReplay(UserRecordData record);
  ~GameReplay();
  GameReplay(const GameReplay&) = delete;
  GameReplay& operator=(const GameReplay&) = delete;

  // The recorded player goes on after the loss that comes now, or has just done so.
  bool IsReviving() const override;

  // ---- In each frame. `time` is GameRecorder::PlayTime.
  void ReplayHolds(RecordedHold::eHalf half);
  // Does the next thing that the recorded player did up to this time. Returns false if there is none.
  bool ReplayNext(float time);
  // Goes on after a loss if the recorded player did so now.
  void ReplayRevival(float time);
  void GoToNextFrame() { frame++; }  // Call this at the end of each frame that belongs to the game.
  bool IsOver() const;  // Nothing is left of the record.
  void SetLengthOfNextFrame() const;

 private:
  const UserInputRecordData* NextAction(float time) const;  // nullptr if its time hasn't come.
  void ReplayAction(const UserInputRecordData& action);

  const UserRecordData record;
  size_t currentActionIndex = 0;   // The next action,
  size_t frame = 0, hold = 0;      // the next frame, and the next hold.
  bool isRevived = false;          // The recorded player went on after a loss, but the level still counts as lost.
  LevelStop lesson, lessonChains;  // Stop the level as the recorded lessons did.
};
