// EditPathManager.cpp: begins and ends editing, draws the level as its record says, and takes steps back.
#include "tools/pathtool/EditPathManager.h"

#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Canvas.h"
#include "level/balls/BallStyle.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/map/Gates.h"
#include "level/map/RollixCurve.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/MapRoom.h"
#include "tools/levelfiles/LevelChanges.h"
#include "tools/pathtool/CurveNodes.h"
#include "tools/pathtool/MoveableManager.h"

FIELDS_OF(EditPathManager, pointTemplate, selectionRegion, insertNotify, bound, grid, fakeHolder, textPointInfo, picker, dragSpeed,
          isEditing, level)
METHODS_OF(EditPathManager, Undo, Redo, AddNewPath, DeletePath, CopyPath, PastePath, Revert, ClearCurvePoints,
           MakeSelectedPointsSameX, MakeSelectedPointsSameY, DistributePointByX, DistributePointByY, AddBridge, AddTreeHole, AddGun,
           AddDrill, ResetCamera, ShowFakeHolder)

// ---- Life

void EditPathManager::Awake() {
  ManualSingletonMono::Awake();
  LevelEvents::OnLevelLoaded.Add(this, &EditPathManager::OnLevelLoaded);
  pointTemplate->object->SetActive(false);
  for (Object* part : {selectionRegion.Get(), insertNotify.Get(), bound.Get(), fakeHolder->object}) part->SetActive(false);
  textPointInfo->text.clear();
  picker->SetEnabled(false);
  MakeGrid();
}

void EditPathManager::Update() {
  if (!isEditing || EQuestion::IsOpen()) return;
  input.Update();
  GuardChanges();
}

// Looking for changes turns the whole level into text, so this is not done in each frame.
void EditPathManager::GuardChanges() {
  constexpr double PAUSE = 0.25;  // Seconds.
  if (Clock::RealTime() - guardedAt < PAUSE) return;
  guardedAt = Clock::RealTime();
  edited.Guard();
}

// ---- Edit mode

// Hides the level's own buttons, and keeps them from taking clicks that are meant for the map.
static void ShowLevelMenu(bool on) {
  if (!IngameMenu::I) return;
  auto* menu = IngameMenu::I->object->GetOrAdd<CanvasGroup>();
  menu->alpha = on ? 1 : 0;
  menu->blocksTouches = on;
}

void EditPathManager::OnLevelLoaded() {
  ApplyScaleSpeed();
  StopEditing();
  level = LevelFiles::Read(Session()->LevelIndex - 1).value_or(*Session()->levelConfig);
  OnReloaded();
}

void EditPathManager::SetupPath() {
  if (isEditing) return;
  const int levelIndex = Session()->LevelIndex - 1;
  const DesignFile::Content<LevelConfig> file = LevelFiles::Open(levelIndex);
  level = file.record.value_or(*Session()->levelConfig);
  const std::string unsavedChanges = edited.Opened(LevelFiles::OwnPath(levelIndex));
  Reload();
  if (!file.problem.empty()) OnProblem(file.problem);
  else if (!unsavedChanges.empty()) OnProblem(unsavedChanges);
}

void EditPathManager::StopEditing() {
  if (isEditing) RollixController::MainCamera->object->SetPosition({});  // The designer may have moved the view.
  isEditing = false;
  stopsPlay = {};
  stopsClock = {};
  input.LetGo();
  ChooseNone();
  HideMarkers();
  ShowGrid(false);
  ShowPlace("", {});
  fakeHolder->sprite = nullptr;
  for (Object* part : {bound.Get(), fakeHolder->object, insertNotify.Get()}) part->SetActive(false);
  picker->SetEnabled(false);
  MoveableManager::I->Setup(false);
  ShowLevelMenu(true);
}

void EditPathManager::Complete(LevelConfig& level) {
  if (level.towerInfos.empty()) level.towerInfos.emplace_back();
  if (level.pathInfos.empty()) level.pathInfos.push_back(MapRoom(level).NewPath());
}

std::shared_ptr<LevelConfig> EditPathManager::MapOf(LevelConfig level) {
  Complete(level);
  level.levelTargetInfos = {{.value = 1}};  // A gold miner's level lasts so many seconds, and 0 would be a problem.
  // A duel needs a second gun, which may be missing yet.
  if (level.towerMoveType == GunType::Pvp) level.towerMoveType = GunType::Static;
  level.starScore.resize(3);
  for (PathInfo& path : level.pathInfos) {
    path.patternInfo = {};
    path.fixedBalls.assign(1, {.style = BallStyle::Orange});
    path.startCount = 0;  // With a wrong count the level might be lost at once.
  }
  return std::make_shared<LevelConfig>(std::move(level));
}

// ---- Drawing the level

// The session builds the level, but doesn't start it. So it raises no LevelEvents::OnLevelLoaded, which would end the editing.
void EditPathManager::Reload() {
  picker->LetGo();  // If the designer presses Undo during a drag, the drag ends.
  input.LetGo();
  Complete(level);
  RollixController& session = *Session();
  isEditing = true;
  session.ClearLevel();
  session.LoadLevel(session.LevelIndex - 1, LevelMode::Normal, MapOf(level));
  stopsPlay = LevelStop(eStop::Play);
  stopsClock = LevelStop(eStop::Clock);
  HidePlay();
  SetCameraScale(level.cameraScale);
  bound->SetActive(true);
  ShowGrid(true);
  picker->SetEnabled(true);
  ShowMarkers(level, object);
  MoveableManager::I->Setup(true);
  OnReloaded();
}

// Hides all that belongs to play and would cover the map: the level's buttons, guns, and chains with their heads.
void EditPathManager::HidePlay() {
  RollixController& session = *Session();
  ShowLevelMenu(false);
  for (::BaseGun* gun : {session.BaseGun.Get(), session.OpponentGun.Get()})
    if (gun) gun->SetActive(false);
  for (PathController* path : session.curveControllers) {
    for (BallController* ball : std::vector(path->ballList.begin(), path->ballList.end()))
      GamePoolManager::BallPool()->Despawn(ball->object);
    path->ballList.clear();
    path->groups.clear();
    if (path->dragonHead) path->dragonHead->object->SetActive(false);
    if (path->bugBall) path->bugBall->object->SetActive(false);
  }
}

void EditPathManager::SetCameraScale(float scale) {
  level.cameraScale = scale;
  Session()->levelConfig->cameraScale = scale;
  bound->SetLocalScale(scale);
  Session()->screen.FitCamera();
}

std::vector<NodeInfo>& EditPathManager::Nodes(CurvePlace curve) {
  return level.pathInfos.at(size_t(curve.path)).nodeGroups.at(size_t(curve.group)).nodeInfos;
}

void EditPathManager::Redraw(const std::vector<PointControl*>& changed) {
  std::vector<CurvePlace> curves;
  for (PointControl* point : changed)
    if (std::ranges::find(curves, point->curve) == curves.end()) curves.push_back(point->curve);
  for (CurvePlace curve : curves) Redraw(curve);
}

void EditPathManager::Redraw(CurvePlace curve) {
  PathController* path = Session()->curveControllers.at(size_t(curve.path));
  RollixCurve* drawn = path->curves.at(size_t(curve.group));
  drawn->SetupPath(Nodes(curve));
  if (curve.group == 0 && path->startGate) path->startGate->object->SetPosition(drawn->bgMath.PositionAt(0));
  if (curve.group + 1 == int(path->curves.size()) && path->endGate)
    path->endGate->object->SetPosition(drawn->bgMath.PositionAt(drawn->curveLength));
  for (PointControl* point : PointsOf(curve)) point->Refresh();
  OnPointControlChanged();
}

void EditPathManager::ShowPlace(const std::string& text, Vec2 place) {
  constexpr float ABOVE = 0.35f;
  textPointInfo->text = text;
  textPointInfo->object->SetPosition(Vec3(place + Vec2(0, ABOVE)));
}

// ---- Changes, undo and redo

void EditPathManager::Change(const std::function<void(LevelConfig&)>& change) {
  BackupPathData();
  change(level);
  Reload();
}

void EditPathManager::BackupPathData() {
  edited.Keep();
  input.EndWheelStep();
}

void EditPathManager::Undo() {
  const LevelConfig before = level;
  if (edited.Undo()) ShowStep("Taken back: ", before);
}
void EditPathManager::Redo() {
  const LevelConfig before = level;
  if (edited.Redo()) ShowStep("Brought again: ", before);
}
// Names the change in words, too, since not every change is visible on the map.
void EditPathManager::ShowStep(const char* said, const LevelConfig& before) {
  input.EndWheelStep();
  OnTakenBack(said + NameChanges(before, level));
  Reload();
}

void EditPathManager::Forget() {
  edited.Forget();
  Reload();
}
