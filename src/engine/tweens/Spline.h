// Spline.h: a smooth line through points, which one asks for places by their distance along it. The paths of the balls are made
// of it.
//
// Each point has two handles, towards which the line arrives and leaves. After Rebuild, a question by distance is one look into a
// table of evenly spaced samples. Distances before the start or beyond the end give the start or the end.
#pragma once
#include <cassert>
#include <span>
#include <vector>

#include "engine/core/Math.h"

struct SplinePoint {
  Vec2 position;
  Vec2 in, out;  // the handles: places, not offsets from the point
  float z = 0;
};

struct SplineSample {
  Vec2 position;
  Vec2 tangent;     // the direction of the line, with length 1
  float angle = 0;  // of the tangent, in degrees. It goes on beyond 180 where the line winds.
};

struct SplineHit {
  Vec2 position;
  float distance = 0;  // along the spline
  float away = 0;      // from the place that was asked for
};

class Spline {
 public:
  std::vector<SplinePoint> points;  // Call Rebuild after changing them.

  // Points and handles in one list: the first point, its `out`, the `in` of the next point, that point, and so on. The last
  // node is always a point.
  void SetNodes(std::span<const Vec2> nodes);
  std::vector<Vec2> Nodes() const;
  void Rebuild();

  // Adds a point on the line where it is nearest to this place. The shape stays as it is. Gives the point's index.
  int InsertPoint(Vec2 near);
  void DeletePoint(int index);

  // A section lies between two points.
  int SectionCount() const { return points.empty() ? 0 : int(points.size()) - 1; }
  float Length() const { return length; }
  float DistanceOf(int point) const { return starts.at(size_t(point)); }
  int SectionAt(float distance) const;
  SplineHit Closest(Vec2 place) const;

  SplineSample At(float distance) const {
    assert(starts.size() == points.size());  // else Rebuild is missing
    if (samples.empty()) return {points.empty() ? Vec2() : points[0].position, {1, 0}, 0};
    const float place = Clamp(distance, 0.0f, length) * samplesPerUnit;
    const size_t index = std::min(size_t(place), samples.size() - 2);
    const float part = place - float(index);
    const SplineSample &a = samples[index], &b = samples[index + 1];
    return {Lerp(a.position, b.position, part), Lerp(a.tangent, b.tangent, part), Lerp(a.angle, b.angle, part)};
  }
  Vec2 PositionAt(float distance) const { return At(distance).position; }
  Vec2 TangentAt(float distance) const { return At(distance).tangent.Normalized(); }
  float AngleAt(float distance) const { return At(distance).angle; }

 private:
  Vec2 InSection(int section, float t) const;  // `t` from 0 to 1, but not by length
  std::vector<float> MeasureSteps();
  void PlaceSamples(const std::vector<float>& stepStarts);
  void FindTangents();
  float NearestStep(int section, Vec2 place) const;

  std::vector<float> starts;  // the distance of each point
  std::vector<SplineSample> samples;
  float length = 0;
  float samplesPerUnit = 0;
};
