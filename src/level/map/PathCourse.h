// PathCourse.h: the way that a chain rolls along, from its start to the hole. Whatever is on it has a distance from the
// start, in units of the world. This class tells the place, the direction and the sorting order that belong to a distance.
//
// A path has one curve, or several in a row. Between two curves the chain goes through a portal, which hides it for a
// moment.
#pragma once
#include "engine/tweens/Spline.h"

class RollixCurve;

// From one distance towards another one, by at most `step`.
inline float StepToward(float from, float to, float step) {
  return from < to ? std::min(from + step, to) : std::max(from - step, to);
}

class PathCourse {
 public:
  std::vector<Ref<RollixCurve>> curves;  // the first one begins at the start
  std::vector<float> portalDistance;     // where the portals are, one fewer than curves
  float totalLength = 0;

  // Adds a curve at the end.
  void AddCurve(RollixCurve* curve);

  // A distance beyond one of the two ends gives that end.
  Vec3 CalcPositionByDistance(float distance) const;
  // The same, for what rolls there: balls farther along are drawn in front of those behind them.
  Vec3 PlaceOfBall(float distance) const;
  SplineSample PlaceAt(float distance) const;
  float GetAngleByDistance(float distance) const { return PlaceAt(distance).angle; }  // in degrees
  // The sorting order of what moves there: the larger order of the places one ball ahead and one ball behind.
  int CalcLayerAround(float distance) const;
  // An index in `curves`; the last one beyond the end.
  int GetCurveIndexOnDistance(float distance) const;

  // So near to a portal that it covers a part of a ball there.
  bool IsNearPortal(float distance) const;
  // A gate, a portal, a tunnel or a bridge covers what is at this distance, so shots pass it. `place` is where it is drawn.
  bool IsHidden(float distance, Vec3 place) const;

 private:
  // The curve at this distance, and the distance along that curve.
  struct PlaceOnCurve {
    const Spline& curve;
    float distance;
  };
  PlaceOnCurve CurveAt(float distance) const;
  int CalcLayer(float distance) const;

  // A part of the path with one sorting order. It ends where the next one begins.
  struct Section {
    float start;
    int sortingOrder;
  };
  std::vector<Section> sections;
};
