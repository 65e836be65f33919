// PathCourse.cpp: from a distance along a path to the place, the direction and the sorting order there.
#include "level/map/PathCourse.h"

#include "level/map/Adornments.h"
#include "level/map/RollixCurve.h"
#include "level/session/RollixController.h"

// Adding a curve extends three records: the curves, the portals between them, and the sections of
// equal sorting order. The lookups walk these from the start: CurveAt splits a path distance into
// a curve and a distance on it, which the spline turns into a place, while CalcLayer scans the
// sections. Curves must come in the order in which the chain rolls, because each one starts at the
// totalLength reached before it; so that sum grows last.
void PathCourse::AddCurve(RollixCurve* curve) {
  if (!curves.empty()) portalDistance.push_back(totalLength);
  curves.push_back(curve);
  for (int section = 0; section < curve->bgMath.SectionCount(); section++) {
    const int sortingOrder = curve->GetNodeInfo(section).layer;
    const bool isChange = sections.empty() || sections.back().sortingOrder != sortingOrder;
    if (isChange) sections.push_back({totalLength + curve->bgMath.DistanceOf(section), sortingOrder});
  }
  totalLength += curve->curveLength;
}

// With curves of 10 and 5 units, distance 12 gives the second curve at 2. Exactly 10 still belongs
// to the first curve, and 17 gives the second at 7, past its end.
inline PathCourse::PlaceOnCurve PathCourse::CurveAt(float distance) const {
  // Static, because the result holds a reference to it that must outlive this call.
  static const Spline NO_CURVE;
  if (curves.empty()) return {NO_CURVE, distance};
  size_t index = 0;
  while (index + 1 < curves.size() && distance > curves[index]->curveLength) {
    distance -= curves[index]->curveLength;
    index++;
  }
  return {curves[index]->bgMath, distance};
}

Vec3 PathCourse::CalcPositionByDistance(float distance) const {
  const PlaceOnCurve place = CurveAt(distance);
  return place.curve.PositionAt(place.distance);
}

Vec3 PathCourse::PlaceOfBall(float distance) const {
  constexpr float DEPTH_PER_UNIT = -0.01f;
  const PlaceOnCurve place = CurveAt(distance);
  const Vec2 position = place.curve.PositionAt(place.distance);
  return {position.x, position.y, distance * DEPTH_PER_UNIT};
}

SplineSample PathCourse::PlaceAt(float distance) const {
  const PlaceOnCurve place = CurveAt(distance);
  return place.curve.At(place.distance);
}

int PathCourse::CalcLayer(float distance) const {
  int sortingOrder = 0;
  for (const Section& section : sections) {
    // A section that starts at 0 also counts for negative distances, so a ball before the start
    // gets the first order.
    const bool isAhead = section.start > distance && section.start > 0;
    if (isAhead) break;
    sortingOrder = section.sortingOrder;
  }
  return sortingOrder;
}

int PathCourse::CalcLayerAround(float distance) const {
  // So it is on most paths, and each ball asks in each frame.
  if (sections.size() == 1) return sections.front().sortingOrder;
  const float ballSize = Session()->ballSize;
  return std::max(CalcLayer(distance + ballSize), CalcLayer(distance - ballSize));
}

// A joint belongs to the curve that ends there, as in CurveAt. Without curves the result is -1.
int PathCourse::GetCurveIndexOnDistance(float distance) const {
  for (size_t i = 0; i < curves.size(); i++) {
    if (distance <= curves[i]->curveLength) return int(i);
    distance -= curves[i]->curveLength;
  }
  return int(curves.size()) - 1;
}

bool PathCourse::IsNearPortal(float distance) const {
  constexpr float CUT_BY_PORTAL = 0.6f;
  return std::ranges::any_of(portalDistance, [&](float portal) { return std::abs(distance - portal) < CUT_BY_PORTAL; });
}

bool PathCourse::IsHidden(float distance, Vec3 place) const {
  const float covered = Session()->ballSize;  // by the gate at the start, and on each side of a portal
  // This also hides whatever has a negative distance, still before the start.
  if (distance < covered) return true;
  if (std::ranges::any_of(portalDistance, [&](float portal) { return std::abs(distance - portal) < covered; })) return true;
  return AdornmentOverPath::Covers(place, CalcLayerAround(distance));
}
