#include "engine/physics/Shapes.h"

FIELDS_OF(Collider, isTrigger, offset)
FIELDS_OF(CircleCollider, radius)
FIELDS_OF(BoxCollider, size)
FIELDS_OF(EdgeCollider, points)

using namespace Shapes;

std::vector<CircleBlock> Shapes::surroundingCircles;

namespace {
std::vector<Shape> shapes(1);  // place 0 stays empty
std::vector<uint32_t> freePlaces;
uint64_t nextAge = 1;

constexpr float FAR_AWAY = 1e15f;  // where the circles of disabled colliders are

void SetSurroundingCircle(uint32_t place, Circle circle) {
  while (surroundingCircles.size() <= place / BLOCK) {
    CircleBlock& added = surroundingCircles.emplace_back();
    std::fill_n(added.x, BLOCK, FAR_AWAY);
    std::fill_n(added.y, BLOCK, FAR_AWAY);
    std::fill_n(added.radius, BLOCK, 0.0f);
  }
  CircleBlock& block = surroundingCircles[place / BLOCK];
  const uint32_t i = place % BLOCK;
  block.x[i] = circle.center.x;
  block.y[i] = circle.center.y;
  block.radius[i] = circle.radius;
}

// ---- Measuring one shape

Vec2 NearestOnLine(Vec2 a, Vec2 b, Vec2 p) {
  Vec2 along = b - a;
  float length = along.LengthSquared();
  return length > 0 ? a + along * Clamp01(Dot(p - a, along) / length) : a;
}

constexpr Vec2 ANY_NORMAL = {0, 1};  // for two points that are the same

template <class F>
void ForEachLine(const Shape& shape, F&& visit) {
  for (size_t i = 0; i + 1 < shape.points.size(); i++) visit(shape.points[i], shape.points[i + 1]);
  if (shape.isClosed && shape.points.size() > 2) visit(shape.points.back(), shape.points.front());
}

// A line from the point to the right crosses the outline once, three times, … if the point is inside.
bool IsInside(const Shape& shape, Vec2 p) {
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

// Works out where a collider lies in the world.
void Measure(uint32_t place) {
  Shape& shape = shapes[place];
  if (!shape.collider) return;
  const Affine& world = shape.collider->object->World();
  const Vec2 center = world.Apply(shape.collider->offset);
  if (shape.isCircle) {
    const auto* circle = static_cast<const CircleCollider*>(shape.collider);
    const float scale = std::sqrt(std::max(world.a * world.a + world.b * world.b, world.c * world.c + world.d * world.d));
    SetSurroundingCircle(place, {center, circle->radius * scale});
    return;
  }
  if (const auto* box = dynamic_cast<const BoxCollider*>(shape.collider)) {
    const Vec2 half = box->size / 2;
    shape.points = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
  } else if (const auto* edge = dynamic_cast<const EdgeCollider*>(shape.collider)) {
    shape.points = edge->points;
  }
  float radius = 0;
  for (Vec2& point : shape.points) {
    point = world.Apply(point + shape.collider->offset);
    radius = std::max(radius, (point - center).Length());
  }
  SetSurroundingCircle(place, {center, radius});
}
}  // namespace

const Shape& Shapes::At(uint32_t place) { return shapes[place]; }

void Shapes::UpdateMoved() {
  for (uint32_t first : Object::movedColliders)
    for (uint32_t place = first; place != 0; place = shapes[place].next) Measure(place);
  Object::movedColliders.clear();
}

Circle Shapes::SurroundingCircle(uint32_t place) {
  const CircleBlock& block = surroundingCircles[place / BLOCK];
  const uint32_t i = place % BLOCK;
  return {{block.x[i], block.y[i]}, block.radius[i]};
}

Nearest Shapes::FindNearest(uint32_t place, Vec2 p) {
  const Shape& shape = shapes[place];
  constexpr float SAME_POINT = 1e-6f;
  if (shape.isCircle) {
    const auto [center, radius] = SurroundingCircle(place);
    const Vec2 away = p - center;
    const float distance = away.Length();
    const Vec2 normal = distance > SAME_POINT ? away / distance : ANY_NORMAL;
    return {center + normal * radius, normal, distance - radius};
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
  const Shape& shape = shapes[place];
  if (shape.isCircle) {
    const Circle circle = SurroundingCircle(place);
    return PointMeetsCircle(from, direction, circle.center, circle.radius + radius);
  }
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
  if (shapes[b].isCircle) std::swap(a, b);
  if (shapes[a].isCircle) {
    const Circle circle = SurroundingCircle(a);
    return FindNearest(b, circle.center).gap <= circle.radius;
  }
  // Two shapes of lines touch if one lies in the other, or if their lines cross.
  bool touches = IsInside(shapes[a], shapes[b].points[0]) || IsInside(shapes[b], shapes[a].points[0]);
  ForEachLine(shapes[a], [&](Vec2 from, Vec2 to) {
    if (touches) return;
    const float length = (to - from).Length();
    touches = DistanceUntilMeeting(b, from, (to - from).Normalized(), 0) <= length;
  });
  return touches;
}

// ---- Colliders

void Collider::OnEnable() {
  if (freePlaces.empty()) {
    place = uint32_t(shapes.size());
    shapes.emplace_back();
  } else {
    place = freePlaces.back();
    freePlaces.pop_back();
  }
  Shape& shape = shapes[place];
  shape.collider = this;
  shape.age = nextAge++;
  shape.isCircle = dynamic_cast<CircleCollider*>(this) != nullptr;
  shape.isClosed = dynamic_cast<EdgeCollider*>(this) == nullptr;
  shape.next = object->collider;  // the new one comes first in the object's list
  object->collider = place;
  Measure(place);
}

void Collider::OnDisable() {
  // Takes the shape out of the object's list.
  uint32_t* link = &object->collider;
  while (*link != place) link = &shapes[*link].next;
  *link = shapes[place].next;
  shapes[place].collider = nullptr;
  shapes[place].next = 0;
  SetSurroundingCircle(place, {{FAR_AWAY, FAR_AWAY}, 0});
  freePlaces.push_back(place);
  place = 0;
}

void Collider::Refresh() {
  if (place) Measure(place);
}
