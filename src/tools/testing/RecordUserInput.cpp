#include "tools/testing/RecordUserInput.h"

#include "engine/core/Clock.h"
#include "engine/data/Json.h"
#include "framework/core/Developer.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreInputController.h"
#include "gameplay/balls/SpawnEnergyBooster.h"
#include "gameplay/balls/StreakStartLevel.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "startup/GameManager.h"
#include "tools/testing/APIAdapter.h"

NAMES_OF(RecordEventType, Shoot, Swap, Place, Booster, Light, Cancel, Hammer)
FIELDS_OF(UserInputRecordData, type, touchPosition, timestamp)
FIELDS_OF(RecordedStart, difficulty, gun, colourBalls, boomerangs, rocketBalls)
FIELDS_OF(UserRecordData, level, levelJson, randomSeed, mode, records, start, frames, stopped, goneOn)
FIELDS_OF(RecordUserInput, isAutoPlay, currentActionIndex)

static RollixController& Session() { return *RollixController::I; }

// After everybody whose word on the level's start is overruled here.
void RecordUserInput::Start() {
  RollixController::OnLevelPreLoad.Add(this, &RecordUserInput::OnLevelPreLoad);
  RollixController::OnConfigLoaded.Add(this, &RecordUserInput::OnConfigLoaded);
  RollixController::OnLevelLoaded.Add(this, &RecordUserInput::OnLevelLoaded);
  RollixController::OnClearLevel.Add(this, &RecordUserInput::StopReplay);
}

// ---- A level begins

void RecordUserInput::OnLevelPreLoad() {
  StopReplay();
  if (!std::exchange(isPlay, false)) onLineRecord = {};
  else own = TakeStart(), ownTryGun = GameManager::I->tryGunIndex;
  int seed = own ? onLineRecord.randomSeed : int(Random::Game().Next() >> 1);
  userRecordData = {};
  userRecordData.level = Session().LevelIndex;
  userRecordData.randomSeed = seed;
  isAutoPlay = bool(own);
  touch.reset();
  currentActionIndex = 0;
  frame = 0;
  playTime = 0;
  hasBegun = false;
  CoreGameRandom::Init(seed);
}

RecordedStart RecordUserInput::TakeStart() {
  return {DifficultyController::I->saveData, Session().GetGunIndex(), SpawnEnergyBooster::ColorBallAmount, SpawnEnergyBooster::BoomerangAmount,
          SpawnEnergyBooster::RocketBallAmount};
}

void RecordUserInput::OnConfigLoaded() {
  if (!own) return;
  DifficultyController::I->saveData = onLineRecord.start.difficulty;
  GameManager::I->tryGunIndex = onLineRecord.start.gun;
}

void RecordUserInput::OnLevelLoaded() {
  if (own) {
    SpawnEnergyBooster::ColorBallAmount = onLineRecord.start.colourBalls;
    SpawnEnergyBooster::BoomerangAmount = onLineRecord.start.boomerangs;
    SpawnEnergyBooster::RocketBallAmount = onLineRecord.start.rocketBalls;
    StreakStartLevel::IsStreakShowing = Session().IsEnergyBoosterSpawning = SpawnEnergyBooster::IsSpawnPower();
  }
  userRecordData.start = TakeStart();
}

// ---- While it runs

bool RecordUserInput::IsRunning() const {
  const RollixController& session = Session();
  if (session.Phase() < eLevelPhase::Push || session.IsEnd() || session.IsStopped()) return false;
  // Lessons hold the chains, and come only once; so does the show of powers before play.
  return !LevelStop::Any(eStop::Chains) || (session.Phase() >= eLevelPhase::Play && !session.isTutorialRunning());
}

void RecordUserInput::Add(RecordEventType type, Vec3 touchPosition) {
  bool isNow = isTouching || type == RecordEventType::Hammer;  // who aims it looks late in the frame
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
  isTouching = true;
  isCovered = isAutoPlay && std::ranges::binary_search(onLineRecord.goneOn, int(frame));
  wasRunning = IsRunning();
  if (!wasRunning) return;
  // However long the opening took, and whatever was drawn meanwhile.
  if (!std::exchange(hasBegun, true)) CoreGameRandom::Init(userRecordData.randomSeed);
  playTime += Clock::DeltaTime();
  const std::vector<UserInputRecordData>& actions = onLineRecord.records;
  while (isAutoPlay && currentActionIndex < int(actions.size()) && actions[size_t(currentActionIndex)].timestamp <= float(playTime))
    ReplayAction(actions[size_t(currentActionIndex++)]);
}

void RecordUserInput::EndPopups() {
  isCovered = isAutoPlay && std::ranges::binary_search(onLineRecord.stopped, int(frame));
  bool isRunning = IsRunning();
  if (hasBegun && (wasRunning || isRunning)) {
    int number = int(userRecordData.frames.size());
    if (Developer::On) {
      userRecordData.frames.push_back(Clock::DeltaTime());
      if (!isRunning) userRecordData.stopped.push_back(number);
      if (!wasRunning) userRecordData.goneOn.push_back(number);
    }
    bool isOver = ++frame >= onLineRecord.frames.size() && currentActionIndex >= int(onLineRecord.records.size());
    if (isOver) isAutoPlay = isCovered = false;
  }
  if (hasBegun && Session().IsEnd()) isAutoPlay = isCovered = false;
  if (isAutoPlay && frame < onLineRecord.frames.size()) Clock::SetNextFrame(onLineRecord.frames[frame] / std::max(Clock::TimeScale(), 0.01f));
}

void RecordUserInput::ReplayAction(const UserInputRecordData& action) {
  RollixController& session = Session();
  BaseGun* gun = session.CurrentGun();
  Vec3 place = action.touchPosition;
  if (!gun) return;
  switch (action.type) {
    case RecordEventType::Swap: return gun->SwapBall();
    case RecordEventType::Shoot:
      gun->Aim(place);
      gun->Release(place, false);
      return RollixController::OnShoot();
    case RecordEventType::Place:
      for (const Ref<Object>& holder : session.gunHolders)
        if ((Vec2(holder->Position()) - Vec2(place)).Length() < 0.1f) session.Get<CoreInputController>()->PlaceGun(holder);
      return;
    case RecordEventType::Booster: return session.UseBooster(BoosterType(int(place.x)));
    case RecordEventType::Light: return session.ProcessBooster();
    case RecordEventType::Cancel: return session.CancelBooster();
    case RecordEventType::Hammer: touch = place;
  }
}

// ---- Replays

void RecordUserInput::Play(const UserRecordData& data) {
  isPlay = true;
  onLineRecord = data;
  StopAllRoutines();
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Session().LevelIndex = data.level;
  ShowPopupController::PlayAgain();
}

void RecordUserInput::StopReplay() {
  isAutoPlay = isCovered = false;
  if (!own) return;
  DifficultyController::I->saveData = own->difficulty;
  GameManager::I->tryGunIndex = ownTryGun;
  own.reset();
}

std::string RecordUserInput::GetJsonRecordData() const { return Json::Write(userRecordData); }

void RecordUserInput::UploadRecordName(const std::string& recordName, Action<bool> done) {
  userRecordData.level = Session().LevelIndex;
  StartRoutine(APIAdapter::UploadFileFile(recordName, FOLDER, GetJsonRecordData(), done));
}
