/*
 * Keeps a chain of cubic Bézier sections and turns it into a table that is even in distance,
 * though the curve's own parameter is not. Rebuild first measures each section in small steps,
 * then walks those lengths to place the samples, and last derives tangents and angles from
 * neighboring samples. Closest searches that table, and InsertPoint uses its answer to find where
 * to split. Whatever changes the points here ends with Rebuild.
 */
#include "engine/animation/Spline.h"

namespace {
constexpr int STEPS = 128;  // of a section, both for measuring it and, on average, for its samples
}

void Spline::SetNodes(std::span<const Vec2> nodes) {
  points.clear();
  size_t last = nodes.size() - 1;
  for (size_t i = 0; i < nodes.size(); i++) {
    if (i % 3 != 0 && i != last) continue;
    // With seven nodes, 0, 3 and 6 become points, and point 3 gets node 2 as its in handle and
    // node 4 as its out handle. The outer handles of both ends lie on their points.
    points.push_back({nodes[i], i == 0 ? nodes[i] : nodes[i - 1], i == last ? nodes[i] : nodes[i + 1]});
  }
  Rebuild();
}

std::vector<Vec2> Spline::Nodes() const {
  std::vector<Vec2> nodes;
  for (size_t i = 0; i < points.size(); i++) {
    if (i > 0) nodes.push_back(points[i].in);
    nodes.push_back(points[i].position);
    if (i + 1 < points.size()) nodes.push_back(points[i].out);
  }
  return nodes;
}

Vec2 Spline::Evaluate(int section, float t) const {
  const SplinePoint &a = points[size_t(section)], &b = points[size_t(section) + 1];
  float u = 1 - t;
  return a.position * (u * u * u) + a.out * (3 * u * u * t) + b.in * (3 * u * t * t) + b.position * (t * t * t);
}

void Spline::Rebuild() {
  starts.assign(points.empty() ? 0 : 1, 0.0f);
  samples.clear();
  length = samplesPerUnit = 0;
  // Without a section the samples stay empty, which At and Closest take as the sign to answer with
  // the first point.
  if (points.size() < 2) return;

  // How far along every step begins.
  std::vector<float> lengths = {0};
  Vec2 last = points[0].position;
  for (int section = 0; section < SectionCount(); section++) {
    for (int step = 1; step <= STEPS; step++) {
      Vec2 next = Evaluate(section, float(step) / STEPS);
      lengths.push_back(lengths.back() + (next - last).Length());
      last = next;
    }
    starts.push_back(lengths.back());
  }
  length = lengths.back();
  // All points may lie on one spot; the division below would then be by zero.
  if (length <= 0) return;

  size_t count = size_t(SectionCount()) * STEPS, step = 0;
  samplesPerUnit = float(count) / length;
  samples.resize(count + 1);
  for (size_t i = 0; i <= count; i++) {
    float distance = length * float(i) / float(count);
    while (step + 2 < lengths.size() && lengths[step + 1] < distance) step++;
    // The place within the step is interpolated too. Halfway through step 130, place is 2.5, so
    // section 1 is evaluated at 2.5 / 128.
    float span = lengths[step + 1] - lengths[step];
    float place = float(step % STEPS) + (span > 0 ? Clamp01((distance - lengths[step]) / span) : 0);
    samples[i].position = Evaluate(int(step / STEPS), place / STEPS);
  }
  for (size_t i = 0; i <= count; i++) {
    Vec2 across = samples[std::min(i + 1, count)].position - samples[i == 0 ? 0 : i - 1].position;
    samples[i].tangent = across.Normalized();
    // Adds the turn since the last sample instead of storing the raw angle: after 179, a raw -179
    // is stored as 181, so At can blend the two without spinning back.
    float angle = AngleOf(across), before = i == 0 ? angle : samples[i - 1].angle;
    samples[i].angle = before + DeltaAngle(before, angle);
  }
}

int Spline::SectionAt(float distance) const {
  if (points.size() < 2) return 0;
  auto after = std::upper_bound(starts.begin(), starts.end(), distance);
  // With starts at 0, 10 and 25, a distance of 10 gives section 1, and 25 gives 2, which is
  // clamped to 1.
  return Clamp(int(after - starts.begin()) - 1, 0, SectionCount() - 1);
}

SplineHit Spline::Closest(Vec2 place) const {
  if (samples.empty()) {
    Vec2 only = points.empty() ? Vec2() : points[0].position;
    return {only, 0, (place - only).Length()};
  }
  size_t best = 0;
  float least = INFINITY;
  for (size_t i = 0; i < samples.size(); i++) {
    float distance = (samples[i].position - place).LengthSquared();
    if (distance < least) least = distance, best = i;
  }
  // It may lie on either side of the nearest sample.
  SplineHit hit{samples[best].position, float(best) / samplesPerUnit, std::sqrt(least)};
  for (size_t i = best == 0 ? 0 : best - 1; i <= best && i + 1 < samples.size(); i++) {
    Vec2 a = samples[i].position, along = samples[i + 1].position - a;
    float part = along.LengthSquared() > 0 ? Clamp01(Dot(place - a, along) / along.LengthSquared()) : 0;
    Vec2 on = a + along * part;
    if (float away = (place - on).Length(); away < hit.away) hit = {on, (float(i) + part) / samplesPerUnit, away};
  }
  return hit;
}

int Spline::InsertPoint(Vec2 near) {
  if (points.size() < 2) {
    points.push_back({near, near, near});
    Rebuild();
    return int(points.size()) - 1;
  }
  SplineHit hit = Closest(near);
  int section = SectionAt(hit.distance);
  float t = 0, least = INFINITY;
  for (int step = 1; step < STEPS; step++) {
    float distance = (Evaluate(section, float(step) / STEPS) - hit.position).LengthSquared();
    if (distance < least) least = distance, t = float(step) / STEPS;
  }
  SplinePoint &a = points[size_t(section)], &b = points[size_t(section) + 1];
  // De Casteljau's split at t. The middle must be taken before both handles are shortened, while
  // the new inner handles need the shortened ones.
  Vec2 middle = Lerp(a.out, b.in, t);
  a.out = Lerp(a.position, a.out, t);
  b.in = Lerp(b.in, b.position, t);
  Vec2 in = Lerp(a.out, middle, t), out = Lerp(middle, b.in, t);
  points.insert(points.begin() + section + 1, {Lerp(in, out, t), in, out, Lerp(a.z, b.z, t)});
  Rebuild();
  return section + 1;
}

void Spline::DeletePoint(int index) {
  points.erase(points.begin() + index);
  Rebuild();
}
