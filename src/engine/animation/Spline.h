// Spline.h: a smooth line through points with free handles, asked by distance along it. The ball paths are made of it.
//
// After Rebuild every question by distance is one look into a table of evenly spaced samples. Distances before the start
// or beyond the end give the start or the end.
#pragma once
#include <span>
#include <vector>

#include "engine/core/Math.h"

struct SplinePoint {
  Vec2 position;
  Vec2 in, out;  // the handles, as places, not as offsets
  float z = 0;
};

struct SplineSample {
  Vec2 position;
  Vec2 tangent;     // of length 1
  float angle = 0;  // that of the tangent in degrees; it goes on beyond 180 where the line winds
};

struct SplineHit {
  Vec2 position;
  float distance = 0;  // along the spline
  float away = 0;      // from the point that was asked for
};

class Spline {
 public:
  std::vector<SplinePoint> points;  // call Rebuild after changing them

  // From 3n - 2 nodes: point, its out handle, the next one's in handle, point, … The last node is always a point.
  void SetNodes(std::span<const Vec2> nodes);
  std::vector<Vec2> Nodes() const;
  void Rebuild();

  // Splits the section that is nearest, without changing its shape; the index of the new point.
  int InsertPoint(Vec2 near);
  void DeletePoint(int index);

  int SectionCount() const { return points.empty() ? 0 : int(points.size()) - 1; }
  float Length() const { return length; }
  // Distance of a point of the list.
  float DistanceOf(int point) const { return starts.at(size_t(point)); }
  // The section between two points, counted from 0; the last one at the end.
  int SectionAt(float distance) const;
  SplineHit Closest(Vec2 place) const;

  SplineSample At(float distance) const {
    if (samples.empty()) return {points.empty() ? Vec2() : points[0].position, {1, 0}, 0};
    float place = Clamp(distance, 0.0f, length) * samplesPerUnit;
    size_t index = std::min(size_t(place), samples.size() - 2);
    float part = place - float(index);
    const SplineSample &a = samples[index], &b = samples[index + 1];
    return {Lerp(a.position, b.position, part), Lerp(a.tangent, b.tangent, part), Lerp(a.angle, b.angle, part)};
  }
  Vec2 PositionAt(float distance) const { return At(distance).position; }
  Vec2 TangentAt(float distance) const { return At(distance).tangent.Normalized(); }
  float AngleAt(float distance) const { return At(distance).angle; }

 private:
  Vec2 Evaluate(int section, float t) const;

  std::vector<float> starts;          // distance of every point
  std::vector<SplineSample> samples;  // evenly spaced
  float length = 0;
  float samplesPerUnit = 0;
};
