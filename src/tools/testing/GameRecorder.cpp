// GameRecorder.cpp: adds frames, holds and the player's actions to a record.
#include "tools/testing/GameRecorder.h"

#include "engine/core/Clock.h"
#include "framework/core/Developer.h"

GameRecorder::GameRecorder(int level, int randomSeed) {
  userRecordData.level = level;
  userRecordData.randomSeed = randomSeed;
}

void GameRecorder::BeginFrame() {
  isTouching = true;
  isCounted = false;
}

void GameRecorder::CountFrame() {
  if (isCounted) return;
  isCounted = true;
  playTime += Clock::DeltaTime();
  if (Developer::On) userRecordData.frames.push_back(Clock::DeltaTime());
}

void GameRecorder::NoteHolds(RecordedHold::eHalf half) {
  const int now = RecordedHold::Now();
  if (now == holds) return;
  holds = now;
  CountFrame();
  const size_t frame = userRecordData.frames.size() - 1;
  if (Developer::On) userRecordData.holds.push_back({RecordedHold::MomentIn(frame, half), now});
}

// While the clock itself stands still, nothing moves at all. Then a few frames are enough, and each counts as FROZEN_FRAME.
void GameRecorder::MeasurePopup() {
  constexpr float FROZEN_FRAME = 0.2f;  // Seconds.
  const bool isCovered = holds & RecordedHold::Popup;
  const float frame = Clock::DeltaTime() > 0 ? Clock::DeltaTime() : FROZEN_FRAME;
  covered = isCovered ? covered + frame : 0;
}

bool GameRecorder::IsSettled() const {
  constexpr float ENOUGH = 6;  // Seconds.
  return covered >= ENOUGH;
}

// What the player does while touches are handled belongs to this frame. The hammer is aimed later in the frame, but belongs to
// it, too. All else belongs to the next frame. The same holds for what happens while the clock stands still, as right after a
// pause.
void GameRecorder::Add(RecordEventType type, Vec3 place) {
  if (hasBegun) CountFrame();
  const bool isOfThisFrame = (isTouching && Clock::DeltaTime() > 0) || type == RecordEventType::Hammer;
  const float time = isOfThisFrame ? PlayTime() : UserRecordData::JustAfter(PlayTime());
  userRecordData.records.push_back({type, place, time});
}
