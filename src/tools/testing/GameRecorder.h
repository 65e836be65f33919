// GameRecorder.h: writes down the game that is being played. RecordUserInput tells it what happens in each frame.
//
// A frame belongs to the record if something in the level can move in it. Its time is counted at most once, by whatever is
// noted first: the frame itself, a hold, or something that the player does.
#pragma once
#include "tools/testing/RecordedGame.h"

class GameRecorder {
 public:
  GameRecorder() = default;
  GameRecorder(int level, int randomSeed);
  void SetStart(const RecordedStart& start) { userRecordData.start = start; }

  const UserRecordData& Record() const { return userRecordData; }
  float PlayTime() const { return float(playTime); }  // Seconds of all frames that belong to the record.
  bool HasBegun() const { return hasBegun; }          // The chains have begun to roll.

  // ---- In each frame
  void BeginFrame();                           // Touches are handled from now on.
  void EndTouches() { isTouching = false; }    // What is done from now on belongs to the next frame.
  void Add(RecordEventType type, Vec3 place);  // The player has done this.

  // ---- In each frame in which the level runs
  void Begin() { hasBegun = true; }
  void NoteHolds(RecordedHold::eHalf half);  // Notes what holds up the level now, if that has changed.
  void MeasurePopup();                       // Notes for how long a popup has covered the level.
  bool IsSettled() const;  // A popup has covered the level for so long that nothing moves below it any more.
  void CountFrame();
  bool IsFrameCounted() const { return isCounted; }

 private:
  UserRecordData userRecordData;
  bool hasBegun = false;
  bool isTouching = false;  // The touches of this frame are being handled.
  bool isCounted = false;   // This frame belongs to the record.
  double playTime = 0;
  float covered = 0;  // Seconds for which a popup has covered the level by now.
  int holds = 0;      // What held up the level when that changed last: flags of RecordedHold.
};
