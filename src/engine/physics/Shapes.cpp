#include "engine/physics/Shapes.h"

using namespace Shapes;

CircleList Shapes::circlesAround;

// ---- The list

static std::vector<Shape> shapes(1);  // place 0 stays empty
static std::vector<uint32_t> freePlaces;

const Shape& Shapes::At(uint32_t place) { return shapes[place]; }

uint32_t Shapes::Add(Collider* collider) {
  static uint64_t nextAge = 1;
  if (freePlaces.empty()) {
    freePlaces.push_back(uint32_t(shapes.size()));
    shapes.emplace_back();
  }
  const uint32_t place = freePlaces.back();
  freePlaces.pop_back();
  // The new shape comes first in the object's list.
  shapes[place] = {.collider = collider, .age = nextAge, .next = collider->object->collider};
  collider->object->collider = place;
  nextAge++;
  Measure(place);
  return place;
}

void Shapes::Remove(uint32_t place) {
  // Takes it out of the object's list.
  uint32_t* link = &shapes[place].collider->object->collider;
  while (*link != place) link = &shapes[*link].next;
  *link = shapes[place].next;
  shapes[place] = {};
  circlesAround.Clear(place);
  freePlaces.push_back(place);
}

void Shapes::Measure(uint32_t place) {
  Shape& shape = shapes[place];
  if (!shape.collider) return;
  shape.collider->Trace(shape.outline);
  const ColliderOutline& outline = shape.outline;
  shape.around = {outline.center, outline.radius};
  for (const Vec2 point : outline.points) shape.around.radius = std::max(shape.around.radius, (point - outline.center).Length());
  circlesAround.Set(place, shape.around);
}

void Shapes::UpdateMoved() {
  for (uint32_t first : Object::movedColliders)
    for (uint32_t place = first; place != 0; place = shapes[place].next) Measure(place);
  Object::movedColliders.clear();
}

// ---- Questions

namespace {
Vec2 NearestOnLine(Vec2 a, Vec2 b, Vec2 p) {
  Vec2 along = b - a;
  float length = along.LengthSquared();
  return length > 0 ? a + along * Clamp01(Dot(p - a, along) / length) : a;
}

constexpr Vec2 ANY_NORMAL = {0, 1};  // for two points that are the same

template <class F>
void ForEachLine(const ColliderOutline& shape, F&& visit) {
  for (size_t i = 0; i + 1 < shape.points.size(); i++) visit(shape.points[i], shape.points[i + 1]);
  if (shape.isClosed && shape.points.size() > 2) visit(shape.points.back(), shape.points.front());
}

// A line from the point to the right crosses the outline once, three times, … if the point is inside.
bool IsInside(const ColliderOutline& shape, Vec2 p) {
  if (!shape.isClosed) return false;
  bool isInside = false;
  ForEachLine(shape, [&](Vec2 a, Vec2 b) {
    const bool passesHeight = (a.y > p.y) != (b.y > p.y);
    if (passesHeight && p.x < a.x + (p.y - a.y) / (b.y - a.y) * (b.x - a.x)) isInside = !isInside;
  });
  return isInside;
}

// These two tell how far a point goes in a direction before it meets something else; infinitely far if it never does.

float PointMeetsCircle(Vec2 from, Vec2 direction, Vec2 center, float radius) {
  const Vec2 toCenter = center - from;
  const float along = Dot(toCenter, direction);
  const float asideSquared = toCenter.LengthSquared() - along * along;  // how far it passes the middle
  const float halfChordSquared = radius * radius - asideSquared;        // negative if it misses the circle
  if (along < 0 || halfChordSquared < 0) return INFINITY;
  return std::max(along - std::sqrt(halfChordSquared), 0.0f);
}

float PointMeetsLine(Vec2 from, Vec2 direction, Vec2 a, Vec2 b) {
  const Vec2 line = b - a;
  const float cross = Cross(direction, line);
  const bool isParallel = std::abs(cross) < 1e-9f;
  if (isParallel) return INFINITY;
  const float distance = Cross(a - from, line) / cross;
  const float partOfLine = Cross(a - from, direction) / cross;  // 0 at a, 1 at b
  return distance >= 0 && partOfLine >= 0 && partOfLine <= 1 ? distance : INFINITY;
}
}  // namespace

Nearest Shapes::FindNearest(uint32_t place, Vec2 p) {
  const ColliderOutline& shape = shapes[place].outline;
  constexpr float SAME_POINT = 1e-6f;
  if (shape.isCircle) {
    const Vec2 away = p - shape.center;
    const float distance = away.Length();
    const Vec2 normal = distance > SAME_POINT ? away / distance : ANY_NORMAL;
    return {shape.center + normal * shape.radius, normal, distance - shape.radius};
  }
  Vec2 nearest;
  float leastSquared = INFINITY;
  ForEachLine(shape, [&](Vec2 a, Vec2 b) {
    const Vec2 point = NearestOnLine(a, b, p);
    const float squared = (p - point).LengthSquared();
    if (squared < leastSquared) {
      leastSquared = squared;
      nearest = point;
    }
  });
  const float distance = std::sqrt(leastSquared);
  const bool isInside = IsInside(shape, p);
  const Vec2 away = isInside ? nearest - p : p - nearest;
  return {nearest, distance > SAME_POINT ? away / distance : ANY_NORMAL, isInside ? -distance : distance};
}

float Shapes::DistanceUntilMeeting(uint32_t place, Vec2 from, Vec2 direction, float radius) {
  const ColliderOutline& shape = shapes[place].outline;
  if (shape.isCircle) return PointMeetsCircle(from, direction, shape.center, shape.radius + radius);
  float least = INFINITY;
  ForEachLine(shape, [&](Vec2 a, Vec2 b) {
    if (radius <= 0) {
      least = std::min(least, PointMeetsLine(from, direction, a, b));
      return;
    }
    // The middle of the circle is as far from the line as its radius: on a line at either side, or on a circle about an end.
    const Vec2 along = (b - a).Normalized();
    const Vec2 side = Vec2(-along.y, along.x) * radius;
    least = std::min({least, PointMeetsLine(from, direction, a + side, b + side),
                      PointMeetsLine(from, direction, a - side, b - side), PointMeetsCircle(from, direction, a, radius),
                      PointMeetsCircle(from, direction, b, radius)});
  });
  return least;
}

bool Shapes::DoTouch(uint32_t a, uint32_t b) {
  if (shapes[b].outline.isCircle) std::swap(a, b);
  const ColliderOutline &first = shapes[a].outline, &second = shapes[b].outline;
  if (first.isCircle) return FindNearest(b, first.center).gap <= first.radius;
  if (first.points.empty() || second.points.empty()) return false;
  // Two shapes of lines touch if one lies in the other, or if their lines cross.
  bool touches = IsInside(first, second.points[0]) || IsInside(second, first.points[0]);
  ForEachLine(first, [&](Vec2 from, Vec2 to) {
    if (touches) return;
    const float length = (to - from).Length();
    touches = DistanceUntilMeeting(b, from, (to - from).Normalized(), 0) <= length;
  });
  return touches;
}
