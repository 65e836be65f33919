/*
 * Reads and writes what a tween changes, and works out its numbers for each part of the way. Begin
 * must come first: it reads the start into `from`, and FindWay prepares the way that Length and At
 * rely on. Place then passes the result of At to Write, whose false tells the record that the
 * subject is gone.
 */
#include "engine/tweens/TweenMovement.h"

#include "engine/core/Random.h"

static Vec3 ToVec3(const TweenNumbers& numbers) { return {float(numbers[0]), float(numbers[1]), float(numbers[2])}; }
static TweenNumbers ToNumbers(Vec3 place) { return {double(place.x), double(place.y), double(place.z)}; }

// ---- What is changed

TweenNumbers TweenSubject::Read() const {
  if (function) return function->first;
  TweenNumbers numbers{};
  property.get(RefTable::Find(target), numbers.data());
  return numbers;
}

bool TweenSubject::Write(const TweenNumbers& numbers) const {
  Tracked* object = RefTable::Find(target);
  // An empty handle is not a lost one: a function without an owner still gets its numbers.
  const bool isGone = !object && target != Handle();
  if (isGone) return false;
  if (function) function->set(numbers.data());
  else property.set(object, numbers.data());
  return true;
}

// ---- Straight

void StraightMovement::FindWay(bool isRelative, double) {
  // It starts from the given end each time, or a second Begin would add the start twice.
  to = givenEnd;
  if (isRelative) {
    for (size_t i = 0; i < to.size(); i++) to[i] += from[i];
  } else if (subject.property.isAngle) {
    // From 350 to 10 degrees the end becomes 370, so the value turns 20 degrees on instead of 340
    // back.
    to[0] = from[0] + double(DeltaAngle(float(from[0]), float(to[0])));
  }
}

std::optional<double> StraightMovement::Length() const {
  double sum = 0;
  for (size_t i = 0; i < size_t(subject.property.count); i++) {
    const double change = to[i] - from[i];
    sum += change * change;
  }
  return std::sqrt(sum);
}

TweenNumbers StraightMovement::At(double part, int runsBefore) const {
  const bool isAtEnd = part == 1 && runsBefore == 0;
  if (isAtEnd) return to;  // exactly, without rounding
  TweenNumbers numbers;
  // Earlier runs shift the value by whole ways: from 0 to 10, half of a run after two others gives
  // 25.
  for (size_t i = 0; i < numbers.size(); i++) numbers[i] = from[i] + (to[i] - from[i]) * (part + runsBefore);
  return numbers;
}

// ---- Jumps

TweenNumbers JumpMovement::At(double part, int runsBefore) const {
  TweenNumbers numbers = StraightMovement::At(part, runsBefore);
  const double arcs = part * arcCount;
  const double partOfArc = arcs - std::floor(arcs);
  // The parabola is 0 at both ends of an arc and reaches `height` in its middle. With two arcs,
  // part 0.25 is the top of the first.
  numbers[1] += height * 4 * partOfArc * (1 - partOfArc);
  return numbers;
}

// ---- Paths

void PathMovement::FindWay(bool isRelative, double) {
  constexpr float LEAST_WAY = 1e-4f;
  const Vec3 start = ToVec3(from);
  std::vector<Vec3> points = givenPoints;
  if (isRelative)
    for (Vec3& point : points) point += start;
  // At least one point must have been given. The start is added unless the first point already
  // lies there, but a single point always gets it, to have a section to go along.
  const bool beginsElsewhere = (points[0] - start).Length() > LEAST_WAY;
  if (beginsElsewhere || points.size() == 1) points.insert(points.begin(), start);
  way = TweenWay(std::move(points), stepsPerSection, type);
}

TweenNumbers PathMovement::At(double part, int runsBefore) const {
  Vec3 place = way.At(float(part));
  if (runsBefore != 0) place += way.FromStartToEnd() * float(runsBefore);
  return ToNumbers(place);
}

// ---- Shakes

void ShakeMovement::FindWay(bool, double seconds) {
  constexpr int FEWEST = 2, MOST = 1000;
  // Ten a second for 0.5 s make 5 sections. The limits hold for very short and very long shakes.
  const int count = Clamp(int(std::lround(form.timesASecond * seconds)), FEWEST, MOST);
  const Vec3 strength = form.strength;
  Random& random = Random::Engine();
  offsets = {Vec3()};
  float angle = random.Range(0.0f, 360.0f);
  for (int i = 0; i < count - 1; i++) {
    const float force = form.getsWeaker ? 1 - float(i) / float(count) : 1;
    const Vec2 direction = Direction(angle);
    const float z = strength.z == 0 ? 0 : random.Range(-strength.z, strength.z) * force;
    offsets.push_back({direction.x * strength.x * force, direction.y * strength.y * force, z});
    // About the opposite side, give or take the randomness.
    angle += 180 + random.Range(-form.randomness, form.randomness);
  }
  // The last offset is zero like the first, so the subject comes to rest where it began.
  offsets.push_back({});
}

TweenNumbers ShakeMovement::At(double part, int) const {
  const float place = Clamp01(float(part)) * float(offsets.size() - 1);
  // At part 1 `place` is the last index, so the section before it is taken and blended to its end.
  const size_t before = std::min(size_t(place), offsets.size() - 2);
  const Vec3 offset = Lerp(offsets[before], offsets[before + 1], place - float(before));
  return {from[0] + double(offset.x), from[1] + double(offset.y), from[2] + double(offset.z)};
}
