// EditPathManager.Input.cpp: keys and the mouse in the path tool: selecting, turning, moving and zooming, and new points on a
// curve.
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
constexpr int RIGHT = -1, MIDDLE = -2;  // Buttons of the mouse, as Input::FindTouch names them.
bool Held(eKey left, eKey right) { return Input::KeyHeld(left) || Input::KeyHeld(right); }
bool OverPanel(int button) { return Input::PointerOverInterface(button); }
}  // namespace

void EditPathManager::Update() {
  if (!isEditing || EQuestion::IsOpen()) return;
  Vec2 pointer = CoreInputController::GetMousePosition();
  ReadKeys();
  SelectRegion();
  const bool isTurning = Input::KeyHeld(eKey::K) && Input::PointerHeld();
  const bool isCarrying = Input::KeyHeld(eKey::Z) && Input::FindTouch(MIDDLE);
  if (!isTurning && !isCarrying) turned.clear();
  Turn(pointer);
  if (Input::KeyHeld(eKey::Z)) MoveCurve(pointer);
  else Zoom();
  ShowInsertPlace(pointer);
}

void EditPathManager::ReadKeys() {
  bool control = Held(eKey::LeftControl, eKey::RightControl);
  if (control && Input::KeyDown(eKey::Z)) return Held(eKey::LeftShift, eKey::RightShift) ? Redo() : Undo();
  if (control && Input::KeyDown(eKey::Y)) return Redo();
  if (Input::KeyDown(eKey::Delete)) DeleteChosenPoints();
}

void EditPathManager::DeleteChosenPoints() {
  const std::vector<PointControl*> chosen = Moving();
  if (chosen.empty()) return;
  BackupPathData();
  // The points with the highest indexes go first, so that the indexes of the others stay right.
  std::vector<std::pair<int, CurvePlace>> places;
  for (PointControl* point : chosen) places.emplace_back(point->index, point->curve);
  std::ranges::sort(places, std::greater(), [](const auto& place) { return place.first; });
  bool areAllRemoved = true;
  for (const auto& [index, curve] : places)
    if (!RemovePoint(curve, index)) areAllRemoved = false;
  ChooseNone();
  Reload();
  if (!areAllRemoved) OnProblem("A curve needs two points");
}

// With the right button the designer draws a frame, which selects the points inside it. While a trial picture lies over the gun's
// place, the right button moves that picture instead (FakeHolderController).
void EditPathManager::SelectRegion() {
  const Touch* touch = Input::FindTouch(RIGHT);
  if (!touch || fakeHolder->ActiveInTree()) return;
  const Camera* camera = RollixController::MainCamera;
  if (touch->down) {
    if (OverPanel(RIGHT)) return;
    corner = camera->ScreenToWorld(touch->pressPosition);
    if (!Held(eKey::LeftShift, eKey::RightShift)) ClearSelection();
    MoveableManager::I->Select(nullptr);  // Otherwise Delete would delete the selected thing, too.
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

// While K is held, a drag turns the curve around the middle of the world. A drag to the right turns it clockwise.
void EditPathManager::Turn(Vec2 pointer) {
  constexpr float DEGREES = 5;  // For each unit of the world that the mouse moves.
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

// Keeps a step for Undo before the wheel changes the level. Turns of the wheel that follow each other quickly are one step.
void EditPathManager::BackupForWheel() {
  constexpr double PAUSE = 1;  // Seconds.
  if (Clock::RealTime() - wheeledAt > PAUSE) BackupPathData();
  wheeledAt = Clock::RealTime();
}

// Called while Z is held. The wheel then widens the curve around the middle of the world, and a drag with the middle button moves
// it.
void EditPathManager::MoveCurve(Vec2 pointer) {
  constexpr float SPREAD = 0.38f;  // Units of the world for each step of the wheel.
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

// The wheel changes how much of the map players see, which belongs to the level. The middle button only moves the designer's
// view.
void EditPathManager::Zoom() {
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

// Marks the place on the nearest curve where a click with Ctrl would insert a point, and inserts one there.
void EditPathManager::ShowInsertPlace(Vec2 pointer) {
  constexpr float NEAR = 0.2f;  // Units of the world between the mouse and the curve.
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

// Inserts a point into this section of the curve, that is, between the points `section` and `section + 1`. A point comes with two
// handles, which lie before and behind it on the tangent.
void EditPathManager::InsertPoint(CurvePlace curve, int section, Vec2 place, Vec2 tangent) {
  constexpr float REACH = 0.2f;  // Units of the world between the point and each handle.
  BackupPathData();
  std::vector<NodeInfo>& nodes = Nodes(curve);
  NodeInfo made[3];
  for (int side : {-1, 0, 1}) made[side + 1].SetPosition(Vec3(place + tangent * (REACH * float(side))));
  made[1].layer = nodes[size_t(section) * 3].layer;  // Both halves of the section stay on the same layer.
  nodes.insert(nodes.begin() + 3 * (section + 1) - 1, std::begin(made), std::end(made));
  ChooseNone();
  Reload();
  Choose(PointsOf(curve).at(size_t(section) + 1));
}
