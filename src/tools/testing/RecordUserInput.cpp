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
#include "gameplay/balls/StreakStartLevel.h"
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

// After everybody whose word on the level's start is overruled here.
void RecordUserInput::Start() {
  known = I;  // as the steps of each frame do, too, from now on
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
  if (!std::exchange(isPlay, false)) onLineRecord = {};
  else own = TakeStart(), ownTrial = GunTrial::I->saveData;
  int seed = own ? onLineRecord.randomSeed : int(Random::Game().Next() >> 1);
  userRecordData = {};
  isOfMap = false;
  userRecordData.level = Session()->LevelIndex;
  userRecordData.randomSeed = seed;
  isAutoPlay = bool(own);
  touch.reset();
  currentActionIndex = holds = 0;
  frame = hold = 0;
  playTime = covered = 0;
  hasBegun = isCounted = isRevived = false;
  CoreGameRandom::Init(seed);
}

RecordedStart RecordUserInput::TakeStart() {
  return {DifficultyController::I->saveData,    Session()->GetGunIndex(),
          SpawnEnergyBooster::ColorBallAmount,  SpawnEnergyBooster::BoomerangAmount,
          SpawnEnergyBooster::RocketBallAmount, Session()->stoneSpeedScale};
}

void RecordUserInput::OnConfigLoaded() {
  if (!own) return;
  DifficultyController::I->saveData = onLineRecord.start.difficulty;
  GunTrial::I->saveData = {.gun = onLineRecord.start.gun};
  Session()->stoneSpeedScale = onLineRecord.start.stoneSpeed;
}

void RecordUserInput::OnLevelLoaded() {
  isOfMap = Session()->levelMode == LevelMode::Normal && PuzzleState::PlayingMode != PuzzleState::ePlayingMode::Challenge;
  if (own) {
    SpawnEnergyBooster::ColorBallAmount = onLineRecord.start.colourBalls;
    SpawnEnergyBooster::BoomerangAmount = onLineRecord.start.boomerangs;
    SpawnEnergyBooster::RocketBallAmount = onLineRecord.start.rocketBalls;
    StreakStartLevel::IsStreakShowing = Session()->IsEnergyBoosterSpawning = SpawnEnergyBooster::IsSpawnPower();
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

// Not in the opening, where powers are shown, and not while a replay is really covered. A loss may not be the end.
bool RecordUserInput::IsRunning() const {
  const RollixController& session = *Session();
  if (session.Phase() < eLevelPhase::Push || (session.IsEnd() && !session.IsLose()) ||
      (isAutoPlay && CanvasManager::IsPopupShown()))
    return false;
  return session.Phase() >= eLevelPhase::Play || !LevelStop::Any(eStop::Chains);
}

void RecordUserInput::Count() {
  if (std::exchange(isCounted, true)) return;
  playTime += Clock::DeltaTime();
  if (Developer::On) userRecordData.frames.push_back(Clock::DeltaTime());
}

void RecordUserInput::NoteHolds(int half) {
  bool isLesson = LevelStop::Any(eStop::Tutorial);
  int now = (RollixController::IsCovered() ? RecordedHold::Popup : 0) | (isLesson ? RecordedHold::Lesson : 0) |
            (isLesson && LevelStop::Any(eStop::Chains) ? RecordedHold::LessonChains : 0);
  if (std::exchange(holds, now) == now) return;
  Count();
  if (Developer::On) userRecordData.holds.push_back({2 * int(userRecordData.frames.size() - 1) + half, now});
}

void RecordUserInput::Add(RecordEventType type, Vec3 touchPosition) {
  if (hasBegun) Count();
  // The mallet is aimed late in the frame, and still belongs to it. What happens while time stands, as right after a pause,
  // belongs to the next moment.
  bool isNow = (isTouching && Clock::DeltaTime() > 0) || type == RecordEventType::Hammer;
  float time = float(playTime);
  userRecordData.records.push_back({type, touchPosition, isNow ? time : std::nextafter(time, time + 1)});
}

static Engine::Step afterTouches(ePhase::Update, [] {
  if (RecordUserInput::IsInstanceValid()) RecordUserInput::I->EndTouches();
});
static Engine::Step afterPopups(ePhase::Delays, [] {
  if (RecordUserInput::IsInstanceValid()) RecordUserInput::I->EndPopups();
}, 100);

void RecordUserInput::Step() {
  constexpr float SETTLED = 6, STANDING = 0.2f;  // below a popup; where time stands a few frames are enough
  isTouching = true;
  isCounted = false;
  if (!IsRunning()) return;
  // However long the opening took, and whatever was drawn meanwhile.
  if (!std::exchange(hasBegun, true)) CoreGameRandom::Init(userRecordData.randomSeed);
  if (isAutoPlay) ReplayHolds(0);
  NoteHolds(0);
  covered = holds & RecordedHold::Popup ? covered + (Clock::DeltaTime() > 0 ? Clock::DeltaTime() : STANDING) : 0;
  if (isAutoPlay || covered < SETTLED) Count();
  isRevived &= Session()->IsEnd();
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
    if (isAutoPlay) ReplayHolds(1);
    NoteHolds(1);
    // After a loss the player goes on as soon as the popup that offers it has closed.
    float now = float(playTime);
    const UserInputRecordData* action = NextAction(std::nextafter(now, now + 1));
    if (action && action->type == RecordEventType::Revive) {
      currentActionIndex++;
      isRevived = true;
      ReplayAction(*action);
    }
  }
  if (!isAutoPlay) return;
  if (isCounted) frame++;
  bool isOver = frame >= onLineRecord.frames.size() && currentActionIndex >= int(onLineRecord.records.size());
  if (isOver || (hasBegun && Session()->IsEnd() && !IsReviving())) {
    isAutoPlay = false;
    HoldAs(0);
  } else if (frame < onLineRecord.frames.size() && !CanvasManager::IsPopupShown()) {
    Clock::SetNextFrame(onLineRecord.frames[frame] / std::max(Clock::TimeScale(), 0.01f));
  }
}

void RecordUserInput::ReplayHolds(int half) {
  for (int now = 2 * int(frame) + half; hold < onLineRecord.holds.size() && onLineRecord.holds[hold].at <= now; hold++)
    HoldAs(onLineRecord.holds[hold].what);
}

void RecordUserInput::HoldAs(int what) {
  isCovered = what & RecordedHold::Popup;
  lesson = what & RecordedHold::Lesson ? LevelStop(eStop::Tutorial) : LevelStop();
  lessonChains = what & RecordedHold::LessonChains ? LevelStop(eStop::Chains) : LevelStop();
}

void RecordUserInput::ReplayAction(const UserInputRecordData& action) {
  RollixController& session = *Session();
  BaseGun* gun = session.CurrentGun();
  Vec3 place = action.touchPosition;
  if (!gun) return;
  switch (action.type) {
    case RecordEventType::Swap: return gun->SwapBall();
    case RecordEventType::Shoot: gun->Aim(place); return gun->Release(place, holds != 0);  // a lesson's shot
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
  HoldAs(0);
  if (!own) return;
  DifficultyController::I->saveData = own->difficulty;
  GunTrial::I->saveData = ownTrial;
  Session()->stoneSpeedScale = own->stoneSpeed;
  DifficultyController::I->SetDataChanged();  // the replay's may have been saved
  GunTrial::I->SetDataChanged();
  own.reset();
}

std::string RecordUserInput::GetJsonRecordData() const { return Json::Write(userRecordData); }

void RecordUserInput::UploadRecordName(const std::string& recordName, Action<bool> done) {
  StartRoutine(APIAdapter::UploadFileFile(recordName, FOLDER, GetJsonRecordData(), done));
}
