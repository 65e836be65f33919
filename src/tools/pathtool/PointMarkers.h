// PointMarkers.h: the markers of all points on the map, and which of them the designer has selected. It is a part of
// EditPathManager.
//
// A frame selects several points, which then move together. Besides, there is a current point: the one that was pressed last, or
// the first one in the frame. Points and other things on the map are never selected at the same time.
#pragma once
#include "engine/core/Event.h"
#include "tools/pathtool/PointControl.h"

class PointMarkers {
 public:
  Ref<PointControl> pointTemplate;
  Ref<PointControl> currentPoint;
  std::vector<Ref<PointControl>> listSelectedPoints;  // In the order in which the designer selected them.
  Event<> OnSelectedPointChanged;

  std::vector<PointControl*> PointsOf(CurvePlace curve) const;
  bool IsSelected(const PointControl* point) const;  // Is it one of listSelectedPoints?
  // The points that move together: all selected ones, or else the current point.
  std::vector<PointControl*> Moving() const;
  // The curve that commands work on. It belongs to the current point, or else to the first selected one.
  std::optional<CurvePlace> GetSelectedCurvePoint() const;

  void SetCurrent(PointControl* point);  // Leaves the selection as it is. nullptr for none.
  void Choose(PointControl* point);      // Makes it the current one. If it isn't selected, the selection ends.
  void SelectInside(const Rect& area);   // Adds the points in this rectangle, or on its edge, to the selection.
  void ClearSelection();
  void ChooseNone();  // Neither a current point nor a selection.

 protected:
  // Shows a marker for each point of the level. The selection stays at its places.
  void ShowMarkers(const LevelConfig& level, Object* parent);
  void HideMarkers();

 private:
  // A point by its place in the level, which stays the same when markers are used for other points.
  struct PointPlace {
    CurvePlace curve;
    int index;
  };
  PointControl* FindPoint(PointPlace place) const;  // nullptr if the level has no such point.
  std::vector<Ref<PointControl>> points;            // All markers. Those that are not needed now are hidden.
};
