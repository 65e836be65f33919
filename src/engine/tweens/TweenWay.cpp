/*
 * Turns a part of the whole length into a point on straight or curved sections. The constructor
 * walks the way in small steps and sums up their lengths in `distances`. At searches that table
 * for the step it needs, then turns the step back into a section and a place within it.
 */
#include "engine/tweens/TweenWay.h"

TweenWay::TweenWay(std::vector<Vec3> givenPoints, int stepsPerSection, ePathType type)
    : points(std::move(givenPoints)), stepsPerSection(stepsPerSection), type(type) {
  distances.push_back(0);
  Vec3 last = points[0];
  for (int section = 0; section + 1 < int(points.size()); section++)
    for (int step = 1; step <= stepsPerSection; step++) {
      const Vec3 next = InSection(section, float(step) / float(stepsPerSection));
      distances.push_back(distances.back() + (next - last).Length());
      last = next;
    }
}

Vec3 TweenWay::At(float part) const {
  const float distance = Clamp01(part) * Length();
  // The first entry beyond the distance, so the step before it has a length above 0 and can be
  // divided by. On a way without length there is none, and the last point is given.
  const auto next = std::upper_bound(distances.begin(), distances.end(), distance);
  if (part >= 1 || next == distances.end()) return points.back();
  const size_t step = size_t(next - distances.begin());
  const float partOfStep = (distance - distances[step - 1]) / (distances[step] - distances[step - 1]);
  // With 2 steps per section and distances 0, 0.5, 1, 2.5, 4, half the way is 2: step 3, two
  // thirds through, so 2.67 / 2 = 1.33, a third into section 1.
  const float place = (float(step - 1) + partOfStep) / float(stepsPerSection);  // in sections
  const int section = std::min(int(place), int(points.size()) - 2);
  return InSection(section, place - float(section));
}

// The curve needs a point before its first one and behind its last one: there the way goes on as if it were mirrored.
Vec3 TweenWay::PointBeyondEnds(int index) const {
  const int last = int(points.size()) - 1;
  if (index < 0) return points[0] * 2 - points[1];
  if (index > last) return points[size_t(last)] * 2 - points[size_t(last) - 1];
  return points[size_t(index)];
}

// At t = 0 the curve gives `a` and at t = 1 `b`, so neighbouring sections meet.
Vec3 TweenWay::InSection(int section, float t) const {
  const Vec3 a = PointBeyondEnds(section), b = PointBeyondEnds(section + 1);
  if (type == ePathType::Linear) return Lerp(a, b, t);
  const Vec3 before = PointBeyondEnds(section - 1), after = PointBeyondEnds(section + 2);
  return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
          (a * 3 - before - b * 3 + after) * (t * t * t)) *
         0.5f;
}
