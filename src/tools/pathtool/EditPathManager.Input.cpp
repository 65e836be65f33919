#include "tools/pathtool/EditPathManager.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/balls/CoreInputController.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/chain/RollixCurve.h"
#include "gameplay/session/RollixController.h"
#include "tools/editor/EQuestion.h"
#include "tools/pathtool/MoveableManager.h"

namespace {
constexpr int RIGHT = -1, MIDDLE = -2;
bool Held(eKey left, eKey right) { return Input::KeyHeld(left) || Input::KeyHeld(right); }
bool OverPanel(int button) { return Input::PointerOverInterface(button); }
}  // namespace

void EditPathManager::Update() {
  if (!isEditing || EQuestion::IsOpen()) return;
  Vec2 pointer = CoreInputController::GetMousePosition();
  ReadKeys();
  SelectRegion();
  bool isTurning = Input::KeyHeld(eKey::K) && Input::PointerHeld(),
       isCarrying = Input::KeyHeld(eKey::Z) && Input::FindTouch(MIDDLE);
  if (!isTurning && !isCarrying) turned.clear();  // the next move begins with a press
  Turn(pointer);
  if (Input::KeyHeld(eKey::Z)) MoveCurve(pointer);
  else Zoom(pointer);
  ShowInsertPlace(pointer);
}

void EditPathManager::ReadKeys() {
  bool control = Held(eKey::LeftControl, eKey::RightControl);
  if (control && Input::KeyDown(eKey::Z)) return Held(eKey::LeftShift, eKey::RightShift) ? Redo() : Undo();
  if (control && Input::KeyDown(eKey::Y)) return Redo();
  std::vector<PointControl*> chosen = Moving();
  if (!Input::KeyDown(eKey::Delete) || chosen.empty()) return;
  BackupPathData();
  // From the last one on: those before keep their places.
  std::vector<std::pair<int, CurvePlace>> doomed;
  for (PointControl* point : chosen) doomed.emplace_back(point->index, point->curve);
  std::ranges::sort(doomed, std::greater(), [](const auto& one) { return one.first; });
  bool all = true;
  for (const auto& [index, curve] : doomed) all &= RemovePoint(curve, index);
  ChooseNone();
  Reload();
  if (!all) OnProblem("A curve needs two points");
}

// The right button pulls a frame around points. A picture over the gun's place follows it instead.
void EditPathManager::SelectRegion() {
  const Touch* touch = Input::FindTouch(RIGHT);
  if (!touch || fakeHolder->ActiveInTree()) return;
  const Camera* camera = RollixController::MainCamera;
  if (touch->down) {
    if (OverPanel(RIGHT)) return;
    corner = camera->ScreenToWorld(touch->pressPosition);
    if (!Held(eKey::LeftShift, eKey::RightShift)) ClearSelection();
    MoveableManager::I->Select(nullptr);  // keys are for the points now
    selectionRegion->SetActive(true);
  }
  if (!selectionRegion->ActiveSelf()) return;
  Vec2 now = camera->ScreenToWorld(touch->position), size = {std::abs(now.x - corner.x), std::abs(now.y - corner.y)};
  selectionRegion->SetPosition(Vec3((corner + now) / 2));
  selectionRegion->SetLocalScale(Vec3(size.x, size.y, 1));
  Vec2 low = {std::min(now.x, corner.x), std::min(now.y, corner.y)}, high = low + size;
  for (PointControl* point : points) {
    if (!point->ActiveInTree()) continue;
    Vec2 at = point->Place();
    bool inside = at.x >= low.x && at.y >= low.y && at.x <= high.x && at.y <= high.y;
    bool known = std::ranges::any_of(listSelectedPoints, [point](const auto& one) { return one.Get() == point; });
    if (!inside || known) continue;
    listSelectedPoints.push_back(point);
    point->SetActive();
  }
  if (!touch->up) return;
  selectionRegion->SetActive(false);
  if (currentPoint && listSelectedPoints.empty()) currentPoint->SetNormal();
  currentPoint = listSelectedPoints.empty() ? nullptr : listSelectedPoints[0];
  OnSelectedPointChanged();
}

// K turns the curve about the middle of the world: to the right is with the clock.
void EditPathManager::Turn(Vec2 pointer) {
  constexpr float DEGREES = 5;  // for each unit of the way
  auto curve = GetSelectedCurvePoint();
  if (!curve || !Input::KeyHeld(eKey::K) || OverPanel(0)) return;
  if (Input::PointerDown()) {
    BackupPathData();
    grabbed = pointer;
    turned = Nodes(*curve);
  }
  std::vector<NodeInfo>& nodes = Nodes(*curve);
  if (!Input::PointerHeld() || turned.size() != nodes.size()) return;
  float angle = (grabbed.x - pointer.x) * DEGREES;
  for (size_t i = 0; i < nodes.size(); i++) nodes[i].SetPosition(Vec3(Rotate(turned[i].GetPosition(), angle)));
  Redraw(*curve);
}

// Steps of the wheel that follow each other are one change.
void EditPathManager::BackupForWheel() {
  constexpr double PAUSE = 1;  // seconds
  if (Clock::RealTime() - wheeledAt > PAUSE) BackupPathData();
  wheeledAt = Clock::RealTime();
}

// Z and the wheel spread the curve around the middle of the world; Z and the middle button carry it.
void EditPathManager::MoveCurve(Vec2 pointer) {
  constexpr float SPREAD = 0.38f;  // units of the world, for each step of the wheel
  auto curve = GetSelectedCurvePoint();
  if (!curve || OverPanel(0)) return;
  if (float wheel = Input::Wheel().y; wheel != 0) {
    BackupForWheel();
    for (PointControl* point : PointsOf(*curve)) point->MoveTo(point->Place() + point->Place().Normalized() * (wheel * SPREAD));
    Redraw(*curve);
  }
  const Touch* touch = Input::FindTouch(MIDDLE);
  if (!touch) return;
  if (touch->down) {
    BackupPathData();
    grabbed = pointer;
    turned = Nodes(*curve);
  }
  std::vector<NodeInfo>& nodes = Nodes(*curve);
  if (turned.size() != nodes.size()) return;
  for (size_t i = 0; i < nodes.size(); i++) nodes[i].SetPosition(turned[i].GetPosition() + Vec3(pointer - grabbed));
  Redraw(*curve);
}

// The wheel changes how much of the map the level shows; the middle button moves the view alone.
void EditPathManager::Zoom(Vec2) {
  constexpr float STEP = 0.05f, LEAST = 0.11f, MOST = 2;
  Camera* camera = RollixController::MainCamera;
  if (float wheel = Input::Wheel().y; wheel != 0 && !OverPanel(0)) {
    BackupForWheel();
    level.cameraScale = Clamp(level.cameraScale + wheel * STEP, LEAST, MOST);
    ApplyCamera();
  }
  const Touch* touch = Input::FindTouch(MIDDLE);
  if (!touch || touch->down || touch->overInterface) return;
  Vec2 way = (touch->lastPosition - touch->position) / camera->PixelSize() * dragSpeed;
  camera->object->SetPosition(camera->object->Position() + Vec3(way * camera->orthographicSize));
}

// ---- New points

void EditPathManager::ShowInsertPlace(Vec2 pointer) {
  constexpr float NEAR = 0.2f;
  float best = NEAR;
  CurvePlace curve;
  SplineHit hit;
  const RollixCurve* drawn = nullptr;
  const auto& paths = RollixController::I->curveControllers;
  for (int path = 0; path < int(paths.size()); path++)
    for (int group = 0; group < int(paths[size_t(path)]->curves.size()); group++) {
      const RollixCurve* candidate = paths[size_t(path)]->curves[size_t(group)];
      SplineHit found = candidate->bgMath.Closest(pointer);
      if (found.away >= best) continue;
      best = found.away;
      hit = found;
      curve = {path, group};
      drawn = candidate;
    }
  bool isFree = drawn && !OverPanel(0) && !WorldPicker::Under(pointer);
  if (insertNotify->ActiveSelf() != isFree) insertNotify->SetActive(isFree);
  if (!isFree) return;
  insertNotify->SetPosition(Vec3(hit.position));
  if (!Input::PointerDown() || !Held(eKey::LeftControl, eKey::RightControl)) return;
  InsertPoint(curve, drawn->bgMath.SectionAt(hit.distance), hit.position, drawn->bgMath.TangentAt(hit.distance));
}

void EditPathManager::InsertPoint(CurvePlace curve, int section, Vec2 place, Vec2 tangent) {
  constexpr float REACH = 0.2f;
  BackupPathData();
  std::vector<NodeInfo>& nodes = Nodes(curve);
  NodeInfo made[3];
  for (int side : {-1, 0, 1}) made[side + 1].SetPosition(Vec3(place + tangent * (REACH * float(side))));
  made[1].layer = nodes[size_t(section) * 3].layer;  // the section that it ends goes on with the same
  nodes.insert(nodes.begin() + 3 * (section + 1) - 1, std::begin(made), std::end(made));
  ChooseNone();
  Reload();
  Choose(PointsOf(curve).at(size_t(section) + 1));
}
