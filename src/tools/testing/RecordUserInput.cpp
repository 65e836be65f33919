// RecordUserInput.cpp: records each game that is played, and replays a recorded one frame by frame.
#include "tools/testing/RecordUserInput.h"

#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/ShowPopupController.h"
#include "player/levels/PuzzleState.h"
#include "services/server/APIAdapter.h"

FIELDS_OF(RecordUserInput)
METHODS_OF(RecordUserInput, isAutoPlay)

// Listens in Start, not in Awake: a replay overrules what other classes have set for the level's start, so it must hear of it
// after them.
void RecordUserInput::Start() {
  FindInstance();  // The steps of a frame below only look whether there is one.
  LevelInput::OnTouches.Add(this, &RecordUserInput::Step);
  LevelInput::OnDone.Add(this, &RecordUserInput::Add);
  LevelEvents::OnLevelPreLoad.Add(this, &RecordUserInput::OnLevelPreLoad);
  LevelEvents::OnConfigLoaded.Add(this, &RecordUserInput::OnConfigLoaded);
  LevelEvents::OnLevelLoaded.Add(this, &RecordUserInput::OnLevelLoaded);
  LevelEvents::OnClearLevel.Add(this, &RecordUserInput::StopReplay);
  LevelEvents::OnShoot.Add(this, &RecordUserInput::OnShoot);
}

// ---- A level begins

void RecordUserInput::Play(const UserRecordData& data) {
  onLineRecord = data;
  StopAllRoutines();
  BaseMenu::PopAllLayer(eUILayer::Popup);
  ShowPopupController::PlayOnMap(data.level);
}

void RecordUserInput::OnLevelPreLoad() {
  StopReplay();
  const int seed = onLineRecord ? onLineRecord->randomSeed : int(Random::Game().Next() >> 1);
  recorder = GameRecorder(Session()->LevelIndex, seed);
  isOfMap = false;
  CoreGameRandom::Init(seed);
  if (!onLineRecord) return;
  start.emplace(onLineRecord->start);
  replay.emplace(std::move(*onLineRecord));
  onLineRecord.reset();
}

void RecordUserInput::OnConfigLoaded() {
  if (start) start->SetRules();
}

void RecordUserInput::OnLevelLoaded() {
  isOfMap = Session()->levelMode == LevelMode::Normal && PuzzleState::PlayingMode != PuzzleState::ePlayingMode::Challenge;
  if (start) start->SetPowers();
  recorder.SetStart(RecordedStart::Now());
}

void RecordUserInput::StopReplay() {
  replay.reset();
  if (start) start->GiveBack();
  start.reset();
}

// ---- While it runs

static Engine::Step afterTouches(ePhase::Update, [] {
  if (RecordUserInput::IsInstanceValid()) RecordUserInput::I->EndTouches();
});
static Engine::Step afterPopups(ePhase::Delays, [] {
  if (RecordUserInput::IsInstanceValid()) RecordUserInput::I->EndPopups();
}, 100);

// Does this frame belong to the game? Frames count from the opening push of the chains to the level's end. After a loss they
// still count, since the player may go on.
bool RecordUserInput::IsRunning() const {
  const RollixController& session = *Session();
  const bool isBeforePush = session.Phase() < eLevelPhase::Push;
  const bool isOver = session.IsEnd() && !session.IsLose();
  const bool isReplayWaiting = replay && CanvasManager::IsPopupShown();  // The tester has opened a popup.
  if (isBeforePush || isOver || isReplayWaiting) return false;
  return session.Phase() >= eLevelPhase::Play || !LevelStop::Any(eStop::Chains);
}

void RecordUserInput::Step() {
  recorder.BeginFrame();
  if (!IsRunning()) return;
  // The opening may have drawn any number of random numbers. From here on they must be the same in each replay.
  if (!recorder.HasBegun()) CoreGameRandom::Init(recorder.Record().randomSeed);
  recorder.Begin();
  if (replay) replay->ReplayHolds(RecordedHold::BeforeTouches);
  recorder.NoteHolds(RecordedHold::BeforeTouches);
  recorder.MeasurePopup();
  const bool isWorthRecording = replay || !recorder.IsSettled();
  if (isWorthRecording) recorder.CountFrame();
  while (replay && replay->ReplayNext(recorder.PlayTime())) {
  }
}

void RecordUserInput::EndPopups() {
  if (recorder.HasBegun() && IsRunning()) {
    if (replay) replay->ReplayHolds(RecordedHold::AfterTouches);
    recorder.NoteHolds(RecordedHold::AfterTouches);
    if (replay) replay->ReplayRevival(recorder.PlayTime());
  }
  if (!replay) return;
  if (recorder.IsFrameCounted()) replay->GoToNextFrame();
  const bool isLevelOver = recorder.HasBegun() && Session()->IsEnd() && !replay->IsReviving();
  if (isLevelOver || replay->IsOver()) replay.reset();
  else replay->SetLengthOfNextFrame();
}

// ---- Keeping a record

std::string RecordUserInput::GetJsonRecordData() const { return Json::Write(userRecordData()); }

void RecordUserInput::UploadRecordName(const std::string& recordName, Action<bool> done) {
  StartRoutine(APIAdapter::UploadFileFile(recordName, FOLDER, GetJsonRecordData(), done));
}
