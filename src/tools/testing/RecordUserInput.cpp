// RecordUserInput.cpp: records each game that is played, and replays a recorded one frame by frame.
#include "tools/testing/RecordUserInput.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "framework/core/Developer.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreInputController.h"
#include "gameplay/balls/SpawnEnergyBooster.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "online/transport/APIAdapter.h"
#include "player/PuzzleState.h"
#include "tools/testing/LevelCheats.h"

ENUM_NAMES(RecordEventType)
FIELDS_OF(UserInputRecordData, type, touchPosition, timestamp)
FIELDS_OF(RecordedStart, difficulty, gun, colourBalls, boomerangs, rocketBalls, stoneSpeed)
FIELDS_OF(RecordedHold, at, what)
FIELDS_OF(UserRecordData, level, levelJson, randomSeed, mode, records, start, frames, holds)
FIELDS_OF(RecordUserInput, isAutoPlay, currentActionIndex)

// Listens in Start, not in Awake: a replay overrules what other classes have set for the level's start, so it must hear of it
// after them.
void RecordUserInput::Start() {
  known = I;
  LevelInput::OnTouches.Add(this, &RecordUserInput::Step);
  LevelInput::OnDone.Add(this, &RecordUserInput::Add);
  LevelEvents::OnLevelPreLoad.Add(this, &RecordUserInput::OnLevelPreLoad);
  LevelEvents::OnConfigLoaded.Add(this, &RecordUserInput::OnConfigLoaded);
  LevelEvents::OnLevelLoaded.Add(this, &RecordUserInput::OnLevelLoaded);
  LevelEvents::OnClearLevel.Add(this, &RecordUserInput::StopReplay);
  LevelEvents::OnShoot.Add(this, &RecordUserInput::OnShoot);
}

void RecordUserInput::OnDestroy() {
  if (known == this) known = nullptr;
}

// ---- A level begins

void RecordUserInput::OnLevelPreLoad() {
  StopReplay();
  const bool isReplay = isPlay;
  isPlay = false;
  if (isReplay) {
    playersStart = TakeStart();
    playersTrial = GunTrial::I->saveData;
  } else {
    onLineRecord = {};
  }
  const int seed = isReplay ? onLineRecord.randomSeed : int(Random::Game().Next() >> 1);
  userRecordData = {};
  isOfMap = false;
  userRecordData.level = Session()->LevelIndex;
  userRecordData.randomSeed = seed;
  isAutoPlay = isReplay;
  touch.reset();
  currentActionIndex = 0;
  holds = 0;
  frame = 0;
  hold = 0;
  playTime = 0;
  covered = 0;
  hasBegun = false;
  isCounted = false;
  isRevived = false;
  CoreGameRandom::Init(seed);
}

RecordedStart RecordUserInput::TakeStart() {
  return {DifficultyController::I->saveData,    Session()->GetGunIndex(),
          SpawnEnergyBooster::ColorBallAmount,  SpawnEnergyBooster::BoomerangAmount,
          SpawnEnergyBooster::RocketBallAmount, Session()->stoneSpeedScale};
}

void RecordUserInput::OnConfigLoaded() {
  if (!playersStart) return;
  DifficultyController::I->saveData = onLineRecord.start.difficulty;
  GunTrial::I->saveData = {.gun = onLineRecord.start.gun};
  Session()->stoneSpeedScale = onLineRecord.start.stoneSpeed;
}

void RecordUserInput::OnLevelLoaded() {
  isOfMap = Session()->levelMode == LevelMode::Normal && PuzzleState::PlayingMode != PuzzleState::ePlayingMode::Challenge;
  if (playersStart) {
    SpawnEnergyBooster::ColorBallAmount = onLineRecord.start.colourBalls;
    SpawnEnergyBooster::BoomerangAmount = onLineRecord.start.boomerangs;
    SpawnEnergyBooster::RocketBallAmount = onLineRecord.start.rocketBalls;
    SpawnEnergyBooster::WaitForPowers();
  }
  userRecordData.start = TakeStart();
}

// ---- While it runs

bool RecordUserInput::IsReviving() const {
  if (isRevived) return true;
  const std::vector<UserInputRecordData>& actions = onLineRecord.records;
  return std::any_of(actions.begin() + currentActionIndex, actions.end(),
                     [](const auto& action) { return action.type == RecordEventType::Revive; });
}

// Does this frame belong to the game? Frames count from the opening push of the chains to the level's end. After a loss they
// still count, since the player may go on.
bool RecordUserInput::IsRunning() const {
  const RollixController& session = *Session();
  const bool isBeforePush = session.Phase() < eLevelPhase::Push;
  const bool isOver = session.IsEnd() && !session.IsLose();
  const bool isReplayWaiting = isAutoPlay && CanvasManager::IsPopupShown();  // The tester has opened a popup.
  if (isBeforePush || isOver || isReplayWaiting) return false;
  return session.Phase() >= eLevelPhase::Play || !LevelStop::Any(eStop::Chains);
}

void RecordUserInput::CountFrame() {
  if (isCounted) return;
  isCounted = true;
  playTime += Clock::DeltaTime();
  if (Developer::On) userRecordData.frames.push_back(Clock::DeltaTime());
}

void RecordUserInput::NoteHolds(eHalf half) {
  const bool isLesson = LevelStop::Any(eStop::Tutorial);
  int now = 0;
  if (RollixController::IsCovered()) now |= RecordedHold::Popup;
  if (isLesson) now |= RecordedHold::Lesson;
  if (isLesson && LevelStop::Any(eStop::Chains)) now |= RecordedHold::LessonChains;
  if (now == holds) return;
  holds = now;
  CountFrame();
  if (Developer::On) userRecordData.holds.push_back({2 * int(userRecordData.frames.size() - 1) + half, now});
}

void RecordUserInput::Add(RecordEventType type, Vec3 touchPosition) {
  if (hasBegun) CountFrame();
  // What the player does while touches are handled belongs to this frame. The hammer is aimed later in the frame, but belongs
  // to it, too. All else belongs to the next frame, so it gets the smallest time that is later than this frame's. The same
  // holds for what happens while the clock stands still, as right after a pause.
  const bool isOfThisFrame = (isTouching && Clock::DeltaTime() > 0) || type == RecordEventType::Hammer;
  const float time = float(playTime);
  userRecordData.records.push_back({type, touchPosition, isOfThisFrame ? time : std::nextafter(time, time + 1)});
}

static Engine::Step afterTouches(ePhase::Update, [] {
  if (RecordUserInput::IsInstanceValid()) RecordUserInput::I->EndTouches();
});
static Engine::Step afterPopups(ePhase::Delays, [] {
  if (RecordUserInput::IsInstanceValid()) RecordUserInput::I->EndPopups();
}, 100);

void RecordUserInput::Step() {
  // Seconds below a popup after which the level stands still, so that further frames needn't be recorded. While the clock
  // itself stands still, nothing moves at all. Then a few frames are enough, and each counts as FROZEN_FRAME seconds.
  constexpr float SETTLED = 6, FROZEN_FRAME = 0.2f;
  isTouching = true;
  isCounted = false;
  if (!IsRunning()) return;
  // The opening may have drawn any number of random numbers. From here on they must be the same in each replay.
  if (!hasBegun) CoreGameRandom::Init(userRecordData.randomSeed);
  hasBegun = true;
  if (isAutoPlay) ReplayHolds(BeforeTouches);
  NoteHolds(BeforeTouches);
  const bool isCoveredByPopup = holds & RecordedHold::Popup;
  if (isCoveredByPopup) covered += Clock::DeltaTime() > 0 ? Clock::DeltaTime() : FROZEN_FRAME;
  else covered = 0;
  if (isAutoPlay || covered < SETTLED) CountFrame();
  if (!Session()->IsEnd()) isRevived = false;
  while (const UserInputRecordData* action = NextAction(float(playTime))) {
    currentActionIndex++;
    ReplayAction(*action);
  }
}

const UserInputRecordData* RecordUserInput::NextAction(float until) const {
  const std::vector<UserInputRecordData>& actions = onLineRecord.records;
  if (!isAutoPlay || currentActionIndex >= int(actions.size())) return nullptr;
  const UserInputRecordData& next = actions[size_t(currentActionIndex)];
  return next.timestamp <= until ? &next : nullptr;
}

void RecordUserInput::EndPopups() {
  if (hasBegun && IsRunning()) {
    if (isAutoPlay) ReplayHolds(AfterTouches);
    NoteHolds(AfterTouches);
    ReplayRevival();
  }
  if (isAutoPlay) PrepareNextFrame();
}

// After a loss, the recorded player went on as soon as the popup that offered it had closed, which is at this point of a frame.
void RecordUserInput::ReplayRevival() {
  const float now = float(playTime);
  const UserInputRecordData* action = NextAction(std::nextafter(now, now + 1));
  if (!action || action->type != RecordEventType::Revive) return;
  currentActionIndex++;
  isRevived = true;
  ReplayAction(*action);
}

// Ends the replay if the record or the level is over. Otherwise the next frame gets the length that it had in the recorded game.
void RecordUserInput::PrepareNextFrame() {
  if (isCounted) frame++;
  const bool isRecordOver = frame >= onLineRecord.frames.size() && currentActionIndex >= int(onLineRecord.records.size());
  const bool isLevelOver = hasBegun && Session()->IsEnd() && !IsReviving();
  if (isRecordOver || isLevelOver) {
    isAutoPlay = false;
    HoldUp(0);
  } else if (frame < onLineRecord.frames.size() && !CanvasManager::IsPopupShown()) {
    Clock::SetNextFrame(onLineRecord.frames[frame] / std::max(Clock::TimeScale(), 0.01f));
  }
}

void RecordUserInput::ReplayHolds(eHalf half) {
  const int now = 2 * int(frame) + half;
  while (hold < onLineRecord.holds.size() && onLineRecord.holds[hold].at <= now) {
    HoldUp(onLineRecord.holds[hold].what);
    hold++;
  }
}

void RecordUserInput::HoldUp(int what) {
  isCovered = what & RecordedHold::Popup;
  lesson = what & RecordedHold::Lesson ? LevelStop(eStop::Tutorial) : LevelStop();
  lessonChains = what & RecordedHold::LessonChains ? LevelStop(eStop::Chains) : LevelStop();
}

void RecordUserInput::ReplayAction(const UserInputRecordData& action) {
  RollixController& session = *Session();
  BaseGun* gun = session.CurrentGun();
  Vec3 place = action.touchPosition;
  if (!gun) return;
  const bool isShotOfLesson = holds != 0;  // While the level is held up, only a lesson lets the player shoot.
  switch (action.type) {
    case RecordEventType::Swap: return gun->SwapBall();
    case RecordEventType::Shoot: gun->Aim(place); return gun->Release(place, isShotOfLesson);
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

// ---- Replays

void RecordUserInput::Play(const UserRecordData& data) {
  isPlay = true;
  onLineRecord = data;
  StopAllRoutines();
  BaseMenu::PopAllLayer(eUILayer::Popup);
  ShowPopupController::PlayOnMap(data.level);
}

void RecordUserInput::StopReplay() {
  isAutoPlay = false;
  HoldUp(0);
  if (!playersStart) return;
  DifficultyController::I->saveData = playersStart->difficulty;
  GunTrial::I->saveData = playersTrial;
  Session()->stoneSpeedScale = playersStart->stoneSpeed;
  // The game may have saved the replay's values meanwhile.
  DifficultyController::I->SetDataChanged();
  GunTrial::I->SetDataChanged();
  playersStart.reset();
}

std::string RecordUserInput::GetJsonRecordData() const { return Json::Write(userRecordData); }

void RecordUserInput::UploadRecordName(const std::string& recordName, Action<bool> done) {
  StartRoutine(APIAdapter::UploadFileFile(recordName, FOLDER, GetJsonRecordData(), done));
}
