// EditPathManager.Commands.cpp: commands on whole curves, on selected points, and for what stands on the map.
#include "tools/pathtool/EditPathManager.h"

#include "engine/render/Atlas.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/session/RollixController.h"
#include "tools/editor/ListClipboard.h"
#include "tools/editor/MapRoom.h"
#include "tools/pathtool/MoveableManager.h"

// ---- Whole curves

std::optional<CurvePlace> EditPathManager::CurveForCommand() {
  auto curve = GetSelectedCurvePoint();
  if (!curve) OnProblem("Click a point of the curve first");
  return curve;
}

// The points swap their positions. All else that a node holds, such as its layer, stays at its place in the list.
void EditPathManager::Revert() {
  auto curve = CurveForCommand();
  if (!curve) return;
  BackupPathData();
  std::vector<NodeInfo>& nodes = Nodes(*curve);
  std::vector<NodeInfo> before = nodes;
  for (size_t i = 0; i < nodes.size(); i++) nodes[i].SetPosition(before[nodes.size() - 1 - i].GetPosition());
  Reload();
}

// A straight horizontal path at a place with enough room between guns, bosses and other paths. It is tried at all heights, from
// the top down: first across the whole map, then on its left and its right half. If nothing has enough room, the roomiest place
// is taken.
static PathInfo NewPath(const LevelConfig& level) {
  // Units of the world in a level of the usual size.
  constexpr float HIGHEST = 4, STEP = 0.2f, ENOUGH = 0.7f;
  constexpr Vec2 WIDTHS[] = {{-2, 2}, {-2, 0}, {0, 2}};  // The left and the right end.
  const MapRoom map(level);
  float most = -10;
  Vec2 from, to;
  for (Vec2 width : WIDTHS)
    for (float height = HIGHEST; height >= -HIGHEST; height -= STEP) {
      const Vec2 left = Vec2(width.x, height) * level.cameraScale;
      const Vec2 right = Vec2(width.y, height) * level.cameraScale;
      const float room = std::min(ENOUGH, map.AroundPath(left, right));
      if (room <= most) continue;
      most = room;
      from = left;
      to = right;
    }
  PathInfo path;
  path.nodeGroups.emplace_back().nodeInfos.resize(4);
  for (size_t i = 0; i < 4; i++) path.nodeGroups[0].nodeInfos[i].SetPosition(from + (to - from) * (float(i) / 3));
  return path;
}

void EditPathManager::Complete(LevelConfig& level) {
  if (level.towerInfos.empty()) level.towerInfos.emplace_back();
  if (level.pathInfos.empty()) level.pathInfos.push_back(NewPath(level));
}

void EditPathManager::AddNewPath() {
  BackupPathData();
  level.pathInfos.push_back(NewPath(level));
  Reload();
  Choose(PointsOf({int(level.pathInfos.size()) - 1, 0}).back());
}

void EditPathManager::DeletePath() {
  if (!currentPoint) return OnProblem("Click a point of the path first");
  if (level.pathInfos.size() < 2) return OnProblem("A level needs a path");
  BackupPathData();
  level.pathInfos.erase(level.pathInfos.begin() + currentPoint->curve.path);
  ChooseNone();
  Reload();
}

void EditPathManager::CopyPath() {
  if (auto curve = CurveForCommand()) ListClipboard::Copy(Nodes(*curve));
}

void EditPathManager::PastePath() {
  auto curve = CurveForCommand();
  if (!curve) return;
  auto nodes = ListClipboard::Read<NodeInfo>();
  // A curve has a node for each point, and two handles between each two points.
  const bool isCurve = nodes && nodes->size() >= 4 && nodes->size() % 3 == 1;
  if (!isCurve) return OnProblem("The clipboard holds no curve");
  BackupPathData();
  Nodes(*curve) = std::move(*nodes);
  Reload();
}

// Only the first and the last point stay, each with its handle.
void EditPathManager::ClearCurvePoints() {
  constexpr size_t NODES_OF_THREE_POINTS = 7;
  auto curve = CurveForCommand();
  if (!curve || Nodes(*curve).size() < NODES_OF_THREE_POINTS) return;
  BackupPathData();
  std::vector<NodeInfo>& nodes = Nodes(*curve);
  nodes.erase(nodes.begin() + 2, nodes.end() - 2);
  Reload();
}

// ---- Points

// Removes a point with two handles. Returns false, and removes nothing, if the curve has only two points.
bool EditPathManager::RemovePoint(CurvePlace curve, int index) {
  std::vector<NodeInfo>& nodes = Nodes(curve);
  const int last = int(nodes.size() - 1) / 3;
  if (last < 2) return false;
  // Usually a point lies between its handles. The first and the last point have one handle each, and take that of their
  // neighbor along.
  int firstNode = 3 * index - 1;
  if (index == 0) firstNode = 0;
  else if (index == last) firstNode = 3 * index - 2;
  nodes.erase(nodes.begin() + firstNode, nodes.begin() + firstNode + 3);
  return true;
}

void EditPathManager::DeletePoint(PointControl* point) {
  BackupPathData();
  if (!RemovePoint(point->curve, point->index)) return OnProblem("A curve needs two points");
  ChooseNone();
  Reload();
}

// Moves all selected points to the x (axis 0) or the y (axis 1) of the one that was selected first.
void EditPathManager::Align(int axis) {
  if (listSelectedPoints.size() < 2) return;
  BackupPathData();
  Vec2 first = listSelectedPoints[0]->Place();
  for (PointControl* point : listSelectedPoints)
    point->MoveTo(axis == 0 ? Vec2(first.x, point->Place().y) : Vec2(point->Place().x, first.y));
  Redraw(Moving());
}

// Spreads the selected points evenly between the two outer ones.
void EditPathManager::Distribute(int axis) {
  if (listSelectedPoints.size() < 3) return;
  BackupPathData();
  auto along = [axis](const Ref<PointControl>& point) { return axis == 0 ? point->Place().x : point->Place().y; };
  std::ranges::stable_sort(listSelectedPoints, {}, along);
  const float from = along(listSelectedPoints.front());
  const float step = (along(listSelectedPoints.back()) - from) / float(listSelectedPoints.size() - 1);
  for (size_t i = 1; i < listSelectedPoints.size(); i++) {
    PointControl* point = listSelectedPoints[i];
    float place = from + step * float(i);
    point->MoveTo(axis == 0 ? Vec2(place, point->Place().y) : Vec2(point->Place().x, place));
  }
  Redraw(Moving());
}

// ---- What stands on the map

// The new thing is selected, so that the designer can drag it to its place.
void EditPathManager::AddAdornment(AdornmentStyle style) {
  constexpr int LAYER = 20;
  BackupPathData();
  AdornmentInfo info;
  info.style = style;
  info.layer = LAYER;
  level.adornmentInfos.push_back(std::move(info));
  Reload();
  MoveableManager::I->Select(eThing::Adornment, int(level.adornmentInfos.size()) - 1);
}
void EditPathManager::AddBridge() { AddAdornment(AdornmentStyle::Bridge_Desert); }
void EditPathManager::AddTreeHole() { AddAdornment(AdornmentStyle::TreeHole_Desert); }
void EditPathManager::AddDrill() { AddAdornment(AdornmentStyle::Landmine); }

void EditPathManager::AddGun() {
  BackupPathData();
  level.towerInfos.emplace_back();
  Reload();
  MoveableManager::I->Select(eThing::Gun, int(level.towerInfos.size()) - 1);
}

void EditPathManager::ShowFakeHolder() {
  std::vector<std::string> names = Atlas::Names("Guns/Holder_");
  auto next = names.begin();
  if (fakeHolder->sprite) next = std::ranges::find(names, fakeHolder->sprite->name) + 1;
  fakeHolder->sprite = next < names.end() ? Atlas::Find(*next) : nullptr;
  fakeHolder->object->SetActive(bool(fakeHolder->sprite));
  fakeHolder->object->SetPosition(RollixController::I->gunHolders.at(0)->Position());
}
