// GameReplay.cpp: does what the recorded player did, and stops the level when it was stopped.
#include "tools/testing/GameReplay.h"

#include "engine/core/Clock.h"
#include "framework/menus/CanvasManager.h"
#include "level/boosters/LevelBoosters.h"
#include "level/guns/BaseGun.h"
#include "level/guns/CoreInputController.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "tools/testing/LevelCheats.h"

GameReplay::GameReplay(UserRecordData record) : record(std::move(record)) {
  isAutoPlay = true;
  known = this;
}

GameReplay::~GameReplay() {
  if (known == this) known = nullptr;
}

// ---- What the player did

const UserInputRecordData* GameReplay::NextAction(float time) const {
  if (currentActionIndex >= record.records.size()) return nullptr;
  const UserInputRecordData& next = record.records[currentActionIndex];
  return next.timestamp <= time ? &next : nullptr;
}

bool GameReplay::ReplayNext(float time) {
  if (!Session()->IsEnd()) isRevived = false;
  const UserInputRecordData* action = NextAction(time);
  if (!action) return false;
  currentActionIndex++;
  ReplayAction(*action);
  return true;
}

bool GameReplay::IsReviving() const {
  if (isRevived) return true;
  return std::any_of(record.records.begin() + std::ptrdiff_t(currentActionIndex), record.records.end(),
                     [](const UserInputRecordData& action) { return action.type == RecordEventType::Revive; });
}

// The recorded player went on as soon as the popup that offered it had closed. That is after the touches of a frame.
void GameReplay::ReplayRevival(float time) {
  const UserInputRecordData* action = NextAction(UserRecordData::JustAfter(time));
  if (!action || action->type != RecordEventType::Revive) return;
  currentActionIndex++;
  isRevived = true;
  ReplayAction(*action);
}

void GameReplay::ReplayAction(const UserInputRecordData& action) {
  RollixController& session = *Session();
  BaseGun* gun = session.CurrentGun();
  const Vec3 place = action.touchPosition;
  if (!gun) return;
  const bool isShotOfLesson = RecordedHold::Now() != 0;  // While the level is held up, only a lesson lets the player shoot.
  switch (action.type) {
    case RecordEventType::Swap: return gun->SwapBall();
    case RecordEventType::Shoot:
      gun->Aim(place);
      gun->Release(place, isShotOfLesson);
      return;
    case RecordEventType::Place:
      for (const Ref<Object>& holder : session.gunHolders)
        if ((Vec2(holder->Position()) - Vec2(place)).Length() < 0.1f) session.Get<CoreInputController>()->PlaceGun(holder);
      return;
    case RecordEventType::Booster: return LevelBoosters::I->UseBooster(BoosterType(int(place.x)));
    case RecordEventType::Light: return LevelBoosters::I->ProcessBooster();
    case RecordEventType::Cancel: return LevelBoosters::I->CancelBooster();
    case RecordEventType::Hammer: touch = place; return;
    case RecordEventType::Bomb: return gun->SpawnBombBooster();
    case RecordEventType::Release: return LevelEvents::OnShoot();
    case RecordEventType::Revive:
      if (place.x > 0) session.ContinuePlayWhenOutOfBall(int(place.x));
      else session.Revive();
      return;
    default: LevelCheats::Use(action.type, place.x);
  }
}

// ---- What held up the level

void GameReplay::ReplayHolds(RecordedHold::eHalf half) {
  const int now = RecordedHold::MomentIn(frame, half);
  for (; hold < record.holds.size() && record.holds[hold].at <= now; hold++) {
    const int what = record.holds[hold].what;
    isCovered = what & RecordedHold::Popup;
    lesson = what & RecordedHold::Lesson ? LevelStop(eStop::Tutorial) : LevelStop();
    lessonChains = what & RecordedHold::LessonChains ? LevelStop(eStop::Chains) : LevelStop();
  }
}

// ---- Frames

bool GameReplay::IsOver() const { return frame >= record.frames.size() && currentActionIndex >= record.records.size(); }

// The next frame gets the length that it had in the recorded game. While the tester has a popup open, the replay waits.
void GameReplay::SetLengthOfNextFrame() const {
  constexpr float SLOWEST = 0.01f;  // The least time scale by which the length is divided.
  if (frame < record.frames.size() && !CanvasManager::IsPopupShown())
    Clock::SetNextFrame(record.frames[frame] / std::max(Clock::TimeScale(), SLOWEST));
}
