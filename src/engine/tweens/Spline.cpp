/*
 * Turns the points of a spline into a table of samples at even distances, and searches and edits
 * the line with its help. SetNodes, InsertPoint and DeletePoint all end with Rebuild, whose steps
 * depend on each other: MeasureSteps adds up short chords, PlaceSamples spaces the samples by
 * these sums, and FindTangents compares neighboring samples. InsertPoint uses Closest, SectionAt
 * and NearestStep to find where a section is to be cut. With fewer than two points, or without any
 * length, the table stays empty.
 */
#include "engine/tweens/Spline.h"

static constexpr int STEPS_OF_SECTION = 128;  // for measuring it. On average it also gets so many samples.

// ---- Nodes

void Spline::SetNodes(std::span<const Vec2> nodes) {
  points.clear();
  const size_t last = nodes.size() - 1;
  for (size_t i = 0; i < nodes.size(); i++) {
    // Of seven nodes, 0, 3 and 6 are points and the others are handles. The first point has no
    // `in` in the list and the last no `out`, so their own position stands in for it.
    const bool isHandle = i % 3 != 0 && i != last;
    if (isHandle) continue;
    const Vec2 in = i == 0 ? nodes[i] : nodes[i - 1], out = i == last ? nodes[i] : nodes[i + 1];
    points.push_back({nodes[i], in, out});
  }
  Rebuild();
}

std::vector<Vec2> Spline::Nodes() const {
  std::vector<Vec2> nodes;
  for (size_t i = 0; i < points.size(); i++) {
    const bool isFirst = i == 0, isLast = i + 1 == points.size();
    if (!isFirst) nodes.push_back(points[i].in);
    nodes.push_back(points[i].position);
    if (!isLast) nodes.push_back(points[i].out);
  }
  return nodes;
}

// ---- Samples

// A cubic Bézier curve.
Vec2 Spline::InSection(int section, float t) const {
  const SplinePoint &a = points[size_t(section)], &b = points[size_t(section) + 1];
  const float u = 1 - t;
  return a.position * (u * u * u) + a.out * (3 * u * u * t) + b.in * (3 * u * t * t) + b.position * (t * t * t);
}

void Spline::Rebuild() {
  // The first point begins at 0, and MeasureSteps adds one entry for each section. So there are as
  // many starts as points, which At asserts.
  starts.assign(points.empty() ? 0 : 1, 0.0f);
  samples.clear();
  length = samplesPerUnit = 0;
  if (points.size() < 2) return;
  const std::vector<float> stepStarts = MeasureSteps();
  length = stepStarts.back();
  // All points lie in one place. Going on would divide by this length.
  if (length <= 0) return;
  PlaceSamples(stepStarts);
  FindTangents();
}

// Gives the distance at which each step begins, and the length of the whole line at the end.
std::vector<float> Spline::MeasureSteps() {
  std::vector<float> stepStarts = {0};
  Vec2 last = points[0].position;
  for (int section = 0; section < SectionCount(); section++) {
    for (int step = 1; step <= STEPS_OF_SECTION; step++) {
      const Vec2 next = InSection(section, float(step) / STEPS_OF_SECTION);
      stepStarts.push_back(stepStarts.back() + (next - last).Length());
      last = next;
    }
    starts.push_back(stepStarts.back());
  }
  return stepStarts;
}

void Spline::PlaceSamples(const std::vector<float>& stepStarts) {
  const size_t last = size_t(SectionCount()) * STEPS_OF_SECTION;
  // One section of length 10 gets 129 samples, 12.8 to a unit, and sample 64 lies at distance 5.
  samplesPerUnit = float(last) / length;
  samples.resize(last + 1);
  size_t step = 0;
  // Equal steps of `t` are not equally long, so each distance is first looked up among the
  // measured steps and then turned back into a `t`. Distances only grow, so `step` never has to go
  // back. It stops at the last step, so `step + 1` stays a valid index even if rounding puts the
  // distance past the end.
  for (size_t i = 0; i <= last; i++) {
    const float distance = length * float(i) / float(last);
    while (step + 2 < stepStarts.size() && stepStarts[step + 1] < distance) step++;
    const float stepLength = stepStarts[step + 1] - stepStarts[step];
    const float partOfStep = stepLength > 0 ? Clamp01((distance - stepStarts[step]) / stepLength) : 0;
    const float stepsInSection = float(step % STEPS_OF_SECTION) + partOfStep;
    samples[i].position = InSection(int(step / STEPS_OF_SECTION), stepsInSection / STEPS_OF_SECTION);
  }
}

void Spline::FindTangents() {
  const size_t last = samples.size() - 1;
  for (size_t i = 0; i <= last; i++) {
    const Vec2 before = samples[i == 0 ? 0 : i - 1].position, after = samples[std::min(i + 1, last)].position;
    const Vec2 way = after - before;
    const float angle = AngleOf(way), formerAngle = i == 0 ? angle : samples[i - 1].angle;
    samples[i].tangent = way.Normalized();
    // At blends the angles of neighboring samples. After 170, an angle of -170 is stored as 190,
    // so halfway between them is 180 and not 0.
    samples[i].angle = formerAngle + DeltaAngle(formerAngle, angle);  // never a jump from 180 to -180
  }
}

// ---- Questions

int Spline::SectionAt(float distance) const {
  if (points.size() < 2) return 0;
  // With starts at 0, 5 and 9, distance 5 belongs to section 1, which begins there. Distance 9
  // would give 2 and is clamped to 1; a negative one gives 0.
  const auto next = std::upper_bound(starts.begin(), starts.end(), distance);
  return Clamp(int(next - starts.begin()) - 1, 0, SectionCount() - 1);
}

SplineHit Spline::Closest(Vec2 place) const {
  if (samples.empty()) {
    const Vec2 only = points.empty() ? Vec2() : points[0].position;
    return {only, 0, (place - only).Length()};
  }
  size_t nearest = 0;
  float leastSquared = INFINITY;
  for (size_t i = 0; i < samples.size(); i++) {
    const float squared = (samples[i].position - place).LengthSquared();
    if (squared >= leastSquared) continue;
    leastSquared = squared;
    nearest = i;
  }
  // The line may come nearer still on either side of this sample.
  SplineHit hit{samples[nearest].position, float(nearest) / samplesPerUnit, std::sqrt(leastSquared)};
  // Checks the straight pieces before and after the nearest sample, or just one of them at an end
  // of the line.
  for (size_t i = nearest == 0 ? 0 : nearest - 1; i <= nearest && i + 1 < samples.size(); i++) {
    const Vec2 start = samples[i].position, way = samples[i + 1].position - start;
    const float part = way.LengthSquared() > 0 ? Clamp01(Dot(place - start, way) / way.LengthSquared()) : 0;
    const Vec2 position = start + way * part;
    const float away = (place - position).Length();
    if (away < hit.away) hit = {position, (float(i) + part) / samplesPerUnit, away};
  }
  return hit;
}

// ---- Editing

// The `t` of InSection at which a section comes nearest to a place.
float Spline::NearestStep(int section, Vec2 place) const {
  float nearest = 0, leastSquared = INFINITY;
  // Both ends are left out, so an inserted point never falls on an existing one by a `t` of 0 or
  // 1.
  for (int step = 1; step < STEPS_OF_SECTION; step++) {
    const float t = float(step) / STEPS_OF_SECTION;
    const float squared = (InSection(section, t) - place).LengthSquared();
    if (squared >= leastSquared) continue;
    leastSquared = squared;
    nearest = t;
  }
  return nearest;
}

int Spline::InsertPoint(Vec2 near) {
  if (points.size() < 2) {
    points.push_back({near, near, near});
    Rebuild();
    return int(points.size()) - 1;
  }
  const SplineHit hit = Closest(near);
  const int section = SectionAt(hit.distance);
  const float t = NearestStep(section, hit.position);

  // De Casteljau's way to divide a Bézier curve: the handles of both neighbors get shorter.
  SplinePoint &a = points[size_t(section)], &b = points[size_t(section) + 1];
  // `middle` needs the old handles, so it is computed before they are overwritten. The lines after
  // it need the new ones.
  const Vec2 middle = Lerp(a.out, b.in, t);
  a.out = Lerp(a.position, a.out, t);
  b.in = Lerp(b.in, b.position, t);
  const Vec2 in = Lerp(a.out, middle, t), out = Lerp(middle, b.in, t);
  const SplinePoint added{Lerp(in, out, t), in, out, Lerp(a.z, b.z, t)};
  points.insert(points.begin() + section + 1, added);
  Rebuild();
  return section + 1;
}

void Spline::DeletePoint(int index) {
  // The index must be that of an existing point. The neighbors keep their handles, so the line
  // between them takes a new shape.
  points.erase(points.begin() + index);
  Rebuild();
}
