// PathToolInput.cpp: reads keys, buttons and the wheel, in each frame in which the map is edited.
#include "tools/pathtool/PathToolInput.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "level/chain/PathController.h"
#include "level/guns/CoreInputController.h"
#include "level/map/RollixCurve.h"
#include "level/session/RollixController.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/pathtool/MoveableManager.h"

namespace {
constexpr int RIGHT = -1, MIDDLE = -2;  // Buttons of the mouse, as Input::FindTouch names them.
bool IsHeld(eKey left, eKey right) { return Input::KeyHeld(left) || Input::KeyHeld(right); }
bool IsOverPanel(int button = 0) { return Input::PointerOverInterface(button); }
}  // namespace

void PathToolInput::Update() {
  const Vec2 pointer = CoreInputController::GetMousePosition();
  ReadKeys();
  SelectRegion();
  DragCurve(pointer);
  if (Input::KeyHeld(eKey::Z)) WidenCurve(pointer);
  else MoveView();
  ShowInsertPlace(pointer);
}

void PathToolInput::LetGo() {
  drag.reset();
  corner.reset();
  tool.selectionRegion->SetActive(false);
}

void PathToolInput::ReadKeys() {
  const bool control = IsHeld(eKey::LeftControl, eKey::RightControl);
  if (control && Input::KeyDown(eKey::Z)) return IsHeld(eKey::LeftShift, eKey::RightShift) ? tool.Redo() : tool.Undo();
  if (control && Input::KeyDown(eKey::Y)) return tool.Redo();
  if (control && Input::KeyDown(eKey::D)) return MoveableManager::I->Double();
  if (!Input::KeyDown(eKey::Delete)) return;
  if (MoveableManager::I->selected) MoveableManager::I->Delete();
  else tool.DeleteChosenPoints();
}

// ---- The frame that selects points

// While a trial picture lies over the gun's place, the right button moves that picture instead (FakeHolderController).
void PathToolInput::SelectRegion() {
  const Touch* touch = Input::FindTouch(RIGHT);
  if (!touch || tool.fakeHolder->ActiveInTree()) return;
  const Camera* camera = RollixController::MainCamera;
  if (touch->down && !IsOverPanel(RIGHT)) BeginRegion(camera->ScreenToWorld(touch->pressPosition));
  if (!corner) return;
  const Vec2 other = camera->ScreenToWorld(touch->position);
  const Vec2 low = {std::min(corner->x, other.x), std::min(corner->y, other.y)};
  const Rect frame = {low.x, low.y, std::abs(other.x - corner->x), std::abs(other.y - corner->y)};
  tool.selectionRegion->SetPosition(Vec3(frame.Center()));
  tool.selectionRegion->SetLocalScale(Vec3(frame.width, frame.height, 1));
  tool.SelectInside(frame);
  if (touch->up) EndRegion();
}

void PathToolInput::BeginRegion(Vec2 at) {
  corner = at;
  tool.selectionRegion->SetActive(true);
  if (!IsHeld(eKey::LeftShift, eKey::RightShift)) tool.ClearSelection();
  MoveableManager::I->Select(nullptr);
}

void PathToolInput::EndRegion() {
  corner.reset();
  tool.selectionRegion->SetActive(false);
  tool.SetCurrent(tool.listSelectedPoints.empty() ? nullptr : tool.listSelectedPoints[0].Get());
}

// ---- A whole curve

bool PathToolInput::CurveDrag::IsHeld() const {
  if (kind == Turn) return Input::KeyHeld(eKey::K) && Input::PointerHeld();
  return Input::KeyHeld(eKey::Z) && Input::FindTouch(MIDDLE);
}

void PathToolInput::BeginCurveDrag(Vec2 pointer) {
  const Touch* middle = Input::FindTouch(MIDDLE);
  const bool turns = Input::KeyHeld(eKey::K) && Input::PointerDown();
  const bool moves = Input::KeyHeld(eKey::Z) && middle && middle->down;
  const std::optional<CurvePlace> curve = tool.GetSelectedCurvePoint();
  if (!curve || (!turns && !moves)) return;
  tool.BackupPathData();
  drag = {turns ? CurveDrag::Turn : CurveDrag::Move, *curve, pointer, tool.Nodes(*curve)};
}

// The curve turns around the middle of the world. A drag to the right turns it clockwise.
void PathToolInput::DragCurve(Vec2 pointer) {
  constexpr float DEGREES = 5;  // For each unit of the world that the mouse moves.
  if (drag && !drag->IsHeld()) drag.reset();
  if (IsOverPanel()) return;
  if (!drag) BeginCurveDrag(pointer);
  if (!drag) return;
  const Vec2 way = pointer - drag->from;
  std::vector<NodeInfo>& nodes = tool.Nodes(drag->curve);
  for (size_t i = 0; i < nodes.size(); i++) {
    const Vec2 before = drag->before[i].GetPosition();
    nodes[i].SetPosition(Vec3(drag->kind == CurveDrag::Turn ? Rotate(before, -way.x * DEGREES) : before + way));
  }
  tool.Redraw(drag->curve);
}

// The wheel widens the curve around the middle of the world, or narrows it.
void PathToolInput::WidenCurve(Vec2 pointer) {
  constexpr float SPREAD = 0.38f;  // Units of the world for each step of the wheel.
  const float wheel = Input::Wheel().y;
  const std::optional<CurvePlace> curve = tool.GetSelectedCurvePoint();
  if (wheel == 0 || !curve || IsOverPanel()) return;
  BackupForWheel();
  for (PointControl* point : tool.PointsOf(*curve)) point->MoveTo(point->Place() + point->Place().Normalized() * (wheel * SPREAD));
  tool.Redraw(*curve);
  // A drag goes on from the new shape.
  if (drag) drag = {drag->kind, *curve, pointer, tool.Nodes(*curve)};
}

// Keeps a step for Undo before the wheel changes the level. Turns of the wheel that follow each other quickly are one step.
void PathToolInput::BackupForWheel() {
  constexpr double PAUSE = 1;  // Seconds.
  if (Clock::RealTime() - wheeledAt > PAUSE) tool.BackupPathData();
  wheeledAt = Clock::RealTime();
}

void PathToolInput::EndWheelStep() { wheeledAt = LONG_AGO; }

// ---- The view

// The wheel changes how much of the map players see, which belongs to the level. The middle button only moves the designer's
// view.
void PathToolInput::MoveView() {
  constexpr float STEP = 0.05f, LEAST = 0.11f, MOST = 2;
  const float wheel = Input::Wheel().y;
  if (wheel != 0 && !IsOverPanel()) {
    BackupForWheel();
    tool.SetCameraScale(Clamp(tool.level.cameraScale + wheel * STEP, LEAST, MOST));
  }
  const Touch* touch = Input::FindTouch(MIDDLE);
  if (!touch || touch->down || touch->overInterface) return;
  Camera* camera = RollixController::MainCamera;
  const Vec2 way = (touch->lastPosition - touch->position) / camera->PixelSize() * tool.dragSpeed;
  camera->object->SetPosition(camera->object->Position() + Vec3(way * camera->orthographicSize));
}

// ---- New points

namespace {
struct NearestCurve {
  CurvePlace place;
  const RollixCurve* curve = nullptr;  // nullptr if none is near.
  SplineHit hit;                       // The place on the curve that is nearest to the mouse.
};

NearestCurve FindCurveNear(Vec2 pointer) {
  constexpr float REACH = 0.2f;  // Units of the world between the mouse and the curve.
  float least = REACH;
  NearestCurve nearest;
  const auto& paths = RollixController::I->curveControllers;
  for (int path = 0; path < int(paths.size()); path++)
    for (int group = 0; group < int(paths[size_t(path)]->curves.size()); group++) {
      const RollixCurve* curve = paths[size_t(path)]->curves[size_t(group)];
      const SplineHit hit = curve->bgMath.Closest(pointer);
      if (hit.away >= least) continue;
      least = hit.away;
      nearest = {{path, group}, curve, hit};
    }
  return nearest;
}
}  // namespace

// Marks the place where a click with Ctrl would insert a point, and inserts one there.
void PathToolInput::ShowInsertPlace(Vec2 pointer) {
  const NearestCurve nearest = FindCurveNear(pointer);
  const bool isFree = nearest.curve && !IsOverPanel() && !WorldPicker::Under(pointer);
  if (tool.insertNotify->ActiveSelf() != isFree) tool.insertNotify->SetActive(isFree);
  if (!isFree) return;
  tool.insertNotify->SetPosition(Vec3(nearest.hit.position));
  if (!Input::PointerDown() || !IsHeld(eKey::LeftControl, eKey::RightControl)) return;
  const auto& spline = nearest.curve->bgMath;
  const float distance = nearest.hit.distance;
  tool.InsertPoint(nearest.place, spline.SectionAt(distance), nearest.hit.position, spline.TangentAt(distance));
}
