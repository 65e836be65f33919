// EditPathManager.cpp: starts and ends editing, draws the level as its record says, and keeps the markers of all points.
#include "tools/pathtool/EditPathManager.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Clock.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextRenderer.h"
#include "engine/ui/Canvas.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/chain/PathDecorations.h"
#include "gameplay/chain/RollixCurve.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "tools/editor/LevelChanges.h"
#include "tools/editor/LevelFiles.h"
#include "tools/pathtool/MoveableManager.h"

FIELDS_OF(EditPathManager, pointTemplate, selectionRegion, insertNotify, bound, grid, fakeHolder, textPointInfo, picker, dragSpeed,
          isEditing, level)

// ---- Preferences

float EditPathManager::gridSize() { return Preferences::GetFloat("e_GridSize", 0.5f); }
float EditPathManager::scaleSpeed() { return Preferences::GetFloat("e_ScaleSpeed", 1); }
bool EditPathManager::isShowGrid() { return Preferences::GetInt("e_IsShowGrid", 1) == 1; }

// The grid is a picture of one cell that repeats. It is scaled to the size of a cell, so it needs more repeats the smaller
// cells are.
void EditPathManager::SetgridSize(float size) {
  constexpr float COVERED = 30;  // Units of the world.
  Preferences::SetFloat("e_GridSize", size);
  grid->object->SetLocalScale(Vec3(size, size, 1));
  grid->size = Vec2(COVERED, COVERED) / size;
}
void EditPathManager::SetscaleSpeed(float speed) {
  Preferences::SetFloat("e_ScaleSpeed", speed);
  ApplyScaleSpeed();
}
// Called after each load of a level, since that sets the speed of balls back to the usual one.
void EditPathManager::ApplyScaleSpeed() { Session()->scaleSpeed = GameRemoteConfig::I->BallSpeed() * scaleSpeed(); }
void EditPathManager::SetisShowGrid(bool on) {
  Preferences::SetInt("e_IsShowGrid", on);
  grid->object->SetActive(on && isEditing);
}

// ---- Life

// The picture of one cell of the grid: a white line at its left and its lower edge.
static Res<Sprite> MakeCell() {
  constexpr int SIDE = 64;
  std::vector<uint8_t> pixels(SIDE * SIDE * 4, 0);
  for (int i = 0; i < SIDE; i++)
    for (int at : {i * SIDE, (SIDE - 1) * SIDE + i})
      for (int channel = 0; channel < 4; channel++) pixels[size_t(at * 4 + channel)] = 255;
  Res<Texture> texture = Texture::FromPixels(pixels.data(), SIDE, SIDE);
  texture->SetWrap(eWrap::Repeat);
  Res<Sprite> sprite = Sprite::Create(texture, SIDE);
  sprite->repeats = true;
  return sprite;
}

void EditPathManager::Awake() {
  ManualSingletonMono::Awake();
  LevelEvents::OnLevelLoaded.Add(this, &EditPathManager::OnLevelLoaded);
  LevelEvents::OnLevelLoaded.Add(&EditPathManager::ApplyScaleSpeed);
  pointTemplate->object->SetActive(false);
  selectionRegion->SetActive(false);
  insertNotify->SetActive(false);
  textPointInfo->text.clear();
  grid->sprite = MakeCell();
  SetgridSize(gridSize());
  SetisShowGrid(isShowGrid());
  bound->SetActive(false);
  fakeHolder->SetActive(false);
  picker->SetEnabled(false);
}

void EditPathManager::Start() { ApplyScaleSpeed(); }

void EditPathManager::OnDestroy() {
  LevelEvents::OnLevelLoaded.Remove(&EditPathManager::ApplyScaleSpeed);
  ManualSingletonMono::OnDestroy();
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
  StopEditing();
  level = LevelFiles::Read(Session()->LevelIndex - 1).value_or(*Session()->levelConfig);
  OnReloaded();
}

void EditPathManager::StopEditing() {
  if (isEditing) RollixController::MainCamera->object->SetPosition({});  // The designer may have moved the view.
  isEditing = false;
  stopsPlay = {};
  stopsClock = {};
  ChooseNone();
  for (PointControl* point : points) point->object->SetActive(false);
  ShowPlace("", {});
  fakeHolder->sprite = nullptr;
  for (Object* part : {bound.Get(), grid->object, fakeHolder->object, insertNotify.Get(), selectionRegion.Get()})
    part->SetActive(false);
  picker->SetEnabled(false);
  MoveableManager::I->Setup(false);
  ShowLevelMenu(true);
}

void EditPathManager::SetSaved() { savedText = Json::Write(level); }
void EditPathManager::Forget() {
  Steps().Forget(level);
  level = Json::ReadNew<LevelConfig>(savedText);
  Reload();
}
bool EditPathManager::IsChanged() const {
  if (!isEditing) return false;
  bool isChanged = Json::Write(level) != savedText;
  Steps().Guard(level, isChanged);
  return isChanged;
}

void EditPathManager::SetupPath() {
  if (isEditing) return;
  int index = Session()->LevelIndex - 1;
  file = LevelFiles::OwnPath(index);
  std::string problem;
  level = LevelFiles::Open(index, problem).value_or(*Session()->levelConfig);
  SetSaved();
  const std::string unsavedChanges = Steps().Rescue(level);
  Reload();
  if (!problem.empty()) OnProblem(problem);
  else if (!unsavedChanges.empty()) OnProblem(unsavedChanges);
}

std::shared_ptr<LevelConfig> EditPathManager::MapOf(LevelConfig level) {
  Complete(level);
  level.levelTargetInfos.assign(1, {});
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

// The session builds the level, but doesn't start it.
void EditPathManager::Reload() {
  const Selection selection = RememberSelection();
  picker->LetGo();  // If the designer presses Undo during a drag, the drag ends.
  turned.clear();
  Complete(level);
  RollixController& session = *Session();
  isEditing = true;
  session.ClearLevel();
  session.LoadLevel(session.LevelIndex - 1, LevelMode::Normal, MapOf(level));
  stopsPlay = LevelStop(eStop::Play);
  stopsClock = LevelStop(eStop::Clock);
  ShowChain(false);
  ApplyCamera();
  ShowMarkers();
  MoveableManager::I->Setup(true);
  Restore(selection);
  OnReloaded();
}

EditPathManager::Selection EditPathManager::RememberSelection() const {
  Selection selection;
  for (const PointControl* point : listSelectedPoints) selection.points.push_back({point->curve, point->index});
  if (currentPoint) selection.current = {currentPoint->curve, currentPoint->index};
  return selection;
}

void EditPathManager::Restore(const Selection& selection) {
  listSelectedPoints.clear();
  for (PointPlace place : selection.points)
    if (PointControl* point = FindPoint(place)) listSelectedPoints.push_back(point);
  currentPoint = selection.current ? FindPoint(*selection.current) : nullptr;
  for (PointControl* point : Moving()) point->SetActive();
  OnSelectedPointChanged();
}

// nullptr if the level has no such point any more.
PointControl* EditPathManager::FindPoint(PointPlace place) const {
  for (PointControl* point : points)
    if (point->ActiveInTree() && point->curve == place.curve && point->index == place.index) return point;
  return nullptr;
}

// Shows or hides all that belongs to play: the level's buttons, guns, and heads of chains. Balls are removed in either case:
// they would lie over the curve.
void EditPathManager::ShowChain(bool on) {
  RollixController& session = *Session();
  ShowLevelMenu(on);
  for (::BaseGun* gun : {session.BaseGun.Get(), session.OpponentGun.Get()})
    if (gun) gun->SetActive(on);
  for (PathController* path : session.curveControllers) {
    for (BallController* ball : std::vector(path->ballList.begin(), path->ballList.end()))
      GamePoolManager::BallPool()->Despawn(ball->object);
    path->ballList.clear();
    path->groups.clear();
    if (path->dragonHead) path->dragonHead->object->SetActive(on);
    if (path->bugBall) path->bugBall->object->SetActive(on);
  }
  bound->SetActive(!on);
  grid->object->SetActive(!on && isShowGrid());
  picker->SetEnabled(!on);
}

void EditPathManager::ApplyCamera() {
  Session()->levelConfig->cameraScale = level.cameraScale;
  Session()->screen.FitCamera();
}

void EditPathManager::ResetCamera() {
  BackupPathData();
  level.cameraScale = 1;
  RollixController::MainCamera->object->SetPosition({});
  ApplyCamera();
}

// ---- Undo and redo

void EditPathManager::BackupPathData() {
  Steps().Keep(level);
  wheeledAt = LONG_AGO;  // The next turn of the wheel is a new step.
}

void EditPathManager::Undo() {
  const LevelConfig before = level;
  if (Steps().Undo(level)) ShowStep("Taken back: ", before);
}
void EditPathManager::Redo() {
  const LevelConfig before = level;
  if (Steps().Redo(level)) ShowStep("Brought again: ", before);
}
// Names the change in words, too, since not every change is visible on the map.
void EditPathManager::ShowStep(const char* said, const LevelConfig& before) {
  wheeledAt = LONG_AGO;
  OnTakenBack(said + NameChanges(before, level));
  Reload();
}

// ---- Markers

std::vector<NodeInfo>& EditPathManager::Nodes(CurvePlace curve) {
  return level.pathInfos.at(size_t(curve.path)).nodeGroups.at(size_t(curve.group)).nodeInfos;
}

// A curve is a list of nodes: each third one is a point, and the nodes between are handles that shape the curve. Only points
// have markers.
void EditPathManager::ShowMarkers() {
  size_t count = 0;
  for (int path = 0; path < int(level.pathInfos.size()); path++)
    for (int group = 0; group < int(level.pathInfos[size_t(path)].nodeGroups.size()); group++)
      for (int index = 0; index * 3 < int(Nodes({path, group}).size()); index++) {
        if (count == points.size()) points.push_back(Instantiate(pointTemplate->object, object)->Get<PointControl>());
        PointControl* point = points[count++];
        point->object->SetActive(true);
        point->Init({path, group}, index);
      }
  for (size_t i = count; i < points.size(); i++) points[i]->object->SetActive(false);
}

std::vector<PointControl*> EditPathManager::PointsOf(CurvePlace curve) const {
  std::vector<PointControl*> found;
  for (PointControl* point : points)
    if (point->ActiveInTree() && point->curve == curve) found.push_back(point);
  return found;
}

std::optional<CurvePlace> EditPathManager::GetSelectedCurvePoint() const {
  if (currentPoint) return currentPoint->curve;
  if (!listSelectedPoints.empty()) return listSelectedPoints[0]->curve;
  return std::nullopt;
}

void EditPathManager::ClearSelection() {
  for (PointControl* point : listSelectedPoints) point->SetNormal();
  listSelectedPoints.clear();
}

void EditPathManager::ChooseNone() {
  ClearSelection();
  if (currentPoint) currentPoint->SetNormal();
  currentPoint = nullptr;
  OnSelectedPointChanged();
}

void EditPathManager::Choose(PointControl* point, bool keepsSelection) {
  bool isSelected = std::ranges::any_of(listSelectedPoints, [point](const auto& one) { return one.Get() == point; });
  if (!isSelected && !keepsSelection) ClearSelection();
  if (currentPoint && currentPoint.Get() != point &&
      std::ranges::none_of(listSelectedPoints, [this](const auto& one) { return one.Get() == currentPoint.Get(); }))
    currentPoint->SetNormal();
  currentPoint = point;
  point->SetActive();
  MoveableManager::I->Select(nullptr);
  OnSelectedPointChanged();
}

std::vector<PointControl*> EditPathManager::Moving() const {
  if (listSelectedPoints.empty()) return currentPoint ? std::vector<PointControl*>{currentPoint} : std::vector<PointControl*>();
  return {listSelectedPoints.begin(), listSelectedPoints.end()};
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
