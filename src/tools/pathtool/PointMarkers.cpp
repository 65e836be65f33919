// PointMarkers.cpp: makes markers, and lights up those that are selected.
#include "tools/pathtool/PointMarkers.h"

#include "tools/pathtool/CurveNodes.h"
#include "tools/pathtool/MoveableManager.h"

// ---- Markers

void PointMarkers::ShowMarkers(const LevelConfig& level, Object* parent) {
  // Init gives the markers new places below, so a pointer may stand for another point afterwards.
  // The selection is therefore kept as curve and index, and looked up again at the end.
  std::vector<PointPlace> selected;
  for (const PointControl* point : listSelectedPoints) selected.push_back({point->curve, point->index});
  std::optional<PointPlace> current;
  if (currentPoint) current = {currentPoint->curve, currentPoint->index};

  size_t count = 0;
  for (int path = 0; path < int(level.pathInfos.size()); path++) {
    const std::vector<NodeGroup>& curves = level.pathInfos[size_t(path)].nodeGroups;
    for (int group = 0; group < int(curves.size()); group++)
      for (int index = 0; index < CurveNodes::PointCount(curves[size_t(group)].nodeInfos); index++) {
        if (count == points.size()) points.push_back(Instantiate(pointTemplate->object, parent)->Get<PointControl>());
        PointControl* point = points[count++];
        point->object->SetActive(true);
        point->Init({path, group}, index);
      }
  }
  // Surplus markers are hidden rather than destroyed, and serve again later. With 12 markers and a
  // level of 9 points, the last three are hidden.
  for (size_t i = count; i < points.size(); i++) points[i]->object->SetActive(false);

  listSelectedPoints.clear();
  // This must come after the markers are shown and placed, as FindPoint sees only active ones. A
  // place that no longer exists drops out, and the others keep their order.
  for (PointPlace place : selected)
    if (PointControl* point = FindPoint(place)) listSelectedPoints.push_back(point);
  currentPoint = current ? FindPoint(*current) : nullptr;
  for (PointControl* point : Moving()) point->SetActive();
  OnSelectedPointChanged();
}

void PointMarkers::HideMarkers() {
  for (PointControl* point : points) point->object->SetActive(false);
}

PointControl* PointMarkers::FindPoint(PointPlace place) const {
  for (PointControl* point : PointsOf(place.curve))
    if (point->index == place.index) return point;
  return nullptr;
}

// Hidden markers keep the curve and index of their last use. Without the test of ActiveInTree they
// would be found as points of the level.
std::vector<PointControl*> PointMarkers::PointsOf(CurvePlace curve) const {
  std::vector<PointControl*> found;
  for (PointControl* point : points)
    if (point->ActiveInTree() && point->curve == curve) found.push_back(point);
  return found;
}

// ---- The selection

bool PointMarkers::IsSelected(const PointControl* point) const {
  return std::ranges::any_of(listSelectedPoints, [point](const Ref<PointControl>& each) { return each.Get() == point; });
}

// While there is a selection, a current point outside it doesn't move along.
std::vector<PointControl*> PointMarkers::Moving() const {
  if (!listSelectedPoints.empty()) return {listSelectedPoints.begin(), listSelectedPoints.end()};
  if (currentPoint) return {currentPoint};
  return {};
}

std::optional<CurvePlace> PointMarkers::GetSelectedCurvePoint() const {
  if (currentPoint) return currentPoint->curve;
  if (!listSelectedPoints.empty()) return listSelectedPoints[0]->curve;
  return std::nullopt;
}

void PointMarkers::SetCurrent(PointControl* point) {
  // The former current point keeps its active look if it is also selected.
  if (currentPoint && !IsSelected(currentPoint)) currentPoint->SetNormal();
  currentPoint = point;
  if (point) {
    point->SetActive();
    // This happens only for a real point: setting none leaves the choice in MoveableManager alone.
    MoveableManager::I->Select(nullptr);
  }
  OnSelectedPointChanged();
}

void PointMarkers::Choose(PointControl* point) {
  // The selection ends first, so that whoever hears OnSelectedPointChanged from SetCurrent finds
  // it already cleared.
  if (!IsSelected(point)) ClearSelection();
  SetCurrent(point);
}

void PointMarkers::SelectInside(const Rect& area) {
  for (PointControl* point : points) {
    const Vec2 place = point->object->Position();
    const bool isInside = place.x >= area.x && place.x <= area.Right() && place.y >= area.y && place.y <= area.Top();
    // Skipping selected points keeps the list free of duplicates when frames overlap.
    if (!point->ActiveInTree() || !isInside || IsSelected(point)) continue;
    listSelectedPoints.push_back(point);
    point->SetActive();
  }
}

void PointMarkers::ClearSelection() {
  for (PointControl* point : listSelectedPoints) point->SetNormal();
  listSelectedPoints.clear();
}

void PointMarkers::ChooseNone() {
  ClearSelection();
  SetCurrent(nullptr);
}
