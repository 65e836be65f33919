// EditPathManager.Commands.cpp: commands on whole curves, on selected points, and for what stands on the map.
#include "tools/pathtool/EditPathManager.h"

#include "engine/pictures/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/LayoutSizes.h"
#include "level/session/RollixController.h"
#include "tools/ballrows/ListClipboard.h"
#include "tools/editor/MapRoom.h"
#include "tools/pathtool/CurveNodes.h"
#include "tools/pathtool/MoveableManager.h"

// Carries out commands on the level's curves, points and map objects. Edits of the level's record
// run inside Change, whereas aligning and spreading move the selected points directly, so they
// call BackupPathData before the first move and Redraw after the last. Deleting points or a path
// copies the indexes it needs, then drops the selection and only then changes the record. New
// things are looked up after Change, when they have their index, and become the selection.
static constexpr const char* NEEDS_TWO_POINTS = "A curve needs two points";
static constexpr const char* BY_FRAME = " first: draw a frame around them with the right button";

// ---- Whole curves

std::optional<CurvePlace> EditPathManager::CurveForCommand() {
  // Reports the missing selection itself, so callers just stop when they get nothing.
  auto curve = GetSelectedCurvePoint();
  if (!curve) OnProblem("Click a point of the curve first");
  return curve;
}

void EditPathManager::Revert() {
  if (auto curve = CurveForCommand()) Change([&](LevelConfig&) { CurveNodes::Reverse(Nodes(*curve)); });
}

void EditPathManager::ClearCurvePoints() {
  auto curve = CurveForCommand();
  // With two points there is nothing between the ends to remove, so this returns before Change is
  // called.
  if (!curve || CurveNodes::PointCount(Nodes(*curve)) < 3) return;
  Change([&](LevelConfig&) { CurveNodes::KeepEnds(Nodes(*curve)); });
}

void EditPathManager::CopyPath() {
  if (auto curve = CurveForCommand()) ListClipboard::Copy(Nodes(*curve));
}

void EditPathManager::PastePath() {
  auto curve = CurveForCommand();
  if (!curve) return;
  const auto nodes = ListClipboard::Read<NodeInfo>();
  // A list from the clipboard can have any length, but a curve has 4, 7, 10 … nodes. Six nodes,
  // for example, are refused before the old curve is overwritten.
  if (!nodes || !CurveNodes::IsCurve(*nodes)) return OnProblem("The clipboard holds no curve");
  Change([&](LevelConfig&) { Nodes(*curve) = *nodes; });
}

void EditPathManager::AddNewPath() {
  Change([](LevelConfig& level) { level.pathInfos.push_back(MapRoom(level).NewPath()); });
  Choose(PointsOf({int(level.pathInfos.size()) - 1, 0}).back());
}

void EditPathManager::DeletePath() {
  if (!currentPoint) return OnProblem("Click a point of the path first");
  if (level.pathInfos.size() < 2) return OnProblem("A level needs a path");
  const int path = currentPoint->curve.path;
  ChooseNone();
  Change([path](LevelConfig& level) { level.pathInfos.erase(level.pathInfos.begin() + path); });
}

// ---- Points

void EditPathManager::InsertPoint(CurvePlace curve, int section, Vec2 place, Vec2 tangent) {
  // The new point comes right behind the one that opens the section: in section 1 it gets index 2,
  // and the old point 2 becomes 3. That is why the points are fetched again after Change to choose
  // it.
  ChooseNone();
  Change([&](LevelConfig&) { CurveNodes::InsertPoint(Nodes(curve), section, place, tangent); });
  Choose(PointsOf(curve).at(size_t(section) + 1));
}

void EditPathManager::DeletePoint(PointControl* point) {
  const CurvePlace curve = point->curve;
  const int index = point->index;
  if (CurveNodes::PointCount(Nodes(curve)) < 3) return OnProblem(NEEDS_TWO_POINTS);
  ChooseNone();
  Change([&](LevelConfig&) { CurveNodes::RemovePoint(Nodes(curve), index); });
}

void EditPathManager::DeleteChosenPoints() {
  // The points with the highest indexes go first, so that the indexes of the others stay right.
  std::vector<std::pair<int, CurvePlace>> places;
  for (const PointControl* point : Moving()) places.emplace_back(point->index, point->curve);
  // Points of several curves may be mixed here. Sorting by index alone is enough, as a removal
  // shifts only later points of the same curve.
  std::ranges::sort(places, std::greater(), [](const auto& place) { return place.first; });
  auto mayLosePoint = [this](CurvePlace curve) { return CurveNodes::PointCount(Nodes(curve)) > 2; };
  const bool canRemoveAny = std::ranges::any_of(places, [&](const auto& place) { return mayLosePoint(place.second); });
  // This has to come before the next check: for an empty list canRemoveAny is false too, and the
  // designer would get a message about curves without having selected a point.
  if (places.empty()) return;
  if (!canRemoveAny) return OnProblem(NEEDS_TWO_POINTS);

  bool areAllRemoved = true;
  ChooseNone();
  Change([&](LevelConfig&) {
    for (const auto& [index, curve] : places) {
      // The count is taken anew for each point, since earlier removals shorten the curve. If
      // points 1, 2 and 3 of a four-point curve are selected, 3 and 2 go, then two points are left
      // and 1 stays.
      if (mayLosePoint(curve)) CurveNodes::RemovePoint(Nodes(curve), index);
      else areAllRemoved = false;
    }
  });
  if (!areAllRemoved) OnProblem(NEEDS_TWO_POINTS);
}

static void MoveAlong(eAxis axis, PointControl* point, float place) {
  const Vec2 now = point->Place();
  point->MoveTo(axis == eAxis::Horizontal ? Vec2(place, now.y) : Vec2(now.x, place));
}

// Moves all selected points to the x or the y of the one that was selected first.
static void AlignSelected(eAxis axis) {
  const auto& points = Tool().listSelectedPoints;
  if (points.size() < 2) return Tool().OnProblem(std::string("Choose two points or more") + BY_FRAME);
  Tool().BackupPathData();
  const float place = AlongAxis(points[0]->Place(), axis);
  for (PointControl* point : points) MoveAlong(axis, point, place);
  Tool().Redraw(Tool().Moving());
}
void EditPathManager::MakeSelectedPointsSameX() { AlignSelected(eAxis::Horizontal); }
void EditPathManager::MakeSelectedPointsSameY() { AlignSelected(eAxis::Vertical); }

// Spreads the selected points evenly between the two outer ones. Afterwards they count as selected in this order.
static void SpreadSelected(eAxis axis) {
  auto& points = Tool().listSelectedPoints;
  if (points.size() < 3) return Tool().OnProblem(std::string("Choose three points or more") + BY_FRAME);
  Tool().BackupPathData();
  // The list is a reference to the selection itself, so sorting it changes which point counts as
  // first, and a later alignment goes by the lowest one.
  std::ranges::stable_sort(points, {}, [axis](const Ref<PointControl>& point) { return AlongAxis(point->Place(), axis); });
  const float first = AlongAxis(points.front()->Place(), axis);
  const float last = AlongAxis(points.back()->Place(), axis);
  // Points at 0, 1 and 8 give a step of 4 and end up at 0, 4 and 8. At least three points are
  // selected here, so the divisor is never zero.
  const float step = (last - first) / float(points.size() - 1);
  for (size_t i = 1; i < points.size(); i++) MoveAlong(axis, points[i], first + step * float(i));
  Tool().Redraw(Tool().Moving());
}
void EditPathManager::DistributePointByX() { SpreadSelected(eAxis::Horizontal); }
void EditPathManager::DistributePointByY() { SpreadSelected(eAxis::Vertical); }

// ---- What stands on the map

// The new thing is selected, so that the designer can drag it to its place.
void EditPathManager::AddAdornment(AdornmentStyle style) {
  constexpr int LAYER = 20;
  Change([style](LevelConfig& level) {
    AdornmentInfo& info = level.adornmentInfos.emplace_back();
    info.style = style;
    info.layer = LAYER;
  });
  // The thing was appended, so it has the last index, which is right only once Change has run.
  MoveableManager::I->Select({eThing::Adornment, int(level.adornmentInfos.size()) - 1});
}
void EditPathManager::AddBridge() { AddAdornment(AdornmentStyle::Bridge_Desert); }
void EditPathManager::AddTreeHole() { AddAdornment(AdornmentStyle::TreeHole_Desert); }
void EditPathManager::AddDrill() { AddAdornment(AdornmentStyle::Landmine); }

void EditPathManager::AddGun() {
  Change([](LevelConfig& level) { level.towerInfos.emplace_back(); });
  MoveableManager::I->Select({eThing::Gun, int(level.towerInfos.size()) - 1});
}

void EditPathManager::ShowFakeHolder() {
  const std::vector<std::string> names = Atlas::Names("Guns/Holder_");
  size_t next = 0;
  // Each call goes one picture further, and the one after the last shows none. With three names
  // the calls show 0, 1, 2, then nothing, then 0 again. A sprite whose name isn't in the list also
  // leads to nothing.
  if (fakeHolder->sprite) next = size_t(std::ranges::find(names, fakeHolder->sprite->name) - names.begin()) + 1;
  fakeHolder->sprite = next < names.size() ? Atlas::Find(names[next]) : nullptr;
  fakeHolder->object->SetActive(bool(fakeHolder->sprite));
  fakeHolder->object->SetPosition(RollixController::I->gunHolders.at(0)->Position());
}

void EditPathManager::ResetCamera() {
  // The camera is moved without Change, so the step has to be kept here, before position and scale
  // are overwritten.
  BackupPathData();
  RollixController::MainCamera->object->SetPosition({});
  SetCameraScale(1);
}
