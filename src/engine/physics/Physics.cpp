// Questions about all colliders: what lies at a point, and what a moving circle would hit.
#include "engine/physics/Physics.h"

#include "engine/physics/Shapes.h"

namespace {
using namespace Shapes;

// What a cast has found, in the order in which it is told.
struct FoundHit {
  CastHit hit;
  float gap;  // tells which one is nearer if several are touched at the start
  uint64_t age;
  bool operator<(const FoundHit& other) const {
    if (hit.distance != other.hit.distance) return hit.distance < other.hit.distance;
    if (gap != other.gap) return gap < other.gap;
    return age < other.age;
  }
};

// Calls `found` for all that a circle meets on its way, in no order.
template <class F>
void Cast(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask, F&& found) {
  UpdateMoved();
  direction = direction.Normalized();
  if (direction == Vec2()) distance = 0;
  ForEachNear({from, radius}, direction, distance, [&](uint32_t place) {
    const Shape& shape = At(place);
    if (!IsOnLayerOf(shape.collider, mask)) return;
    Nearest nearest = FindNearest(place, from);
    const bool touchesAtStart = nearest.gap <= radius;
    if (touchesAtStart) {
      found(FoundHit{{shape.collider, nearest.point, nearest.normal, 0}, nearest.gap, shape.age});
      return;
    }
    const float travelled = distance > 0 ? DistanceUntilMeeting(place, from, direction, radius) : INFINITY;
    if (travelled > distance) return;
    nearest = FindNearest(place, from + direction * travelled);
    // A point lies exactly on what it meets, so it can't be told from which side it came. It came against its direction.
    constexpr float ALONG_SURFACE = -0.01f;
    if (radius <= 0 && Dot(nearest.normal, direction) > ALONG_SURFACE) nearest.normal = -direction;
    found(FoundHit{{shape.collider, nearest.point, nearest.normal, travelled}, 0, shape.age});
  });
}
}  // namespace

std::vector<CastHit> Physics::CircleCastAll(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask) {
  std::vector<FoundHit> found;
  Cast(from, radius, direction, distance, mask, [&](const FoundHit& each) { found.push_back(each); });
  std::sort(found.begin(), found.end());
  std::vector<CastHit> hits;
  hits.reserve(found.size());
  for (const FoundHit& each : found) hits.push_back(each.hit);
  return hits;
}

CastHit Physics::CircleCast(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask) {
  FoundHit first;
  Cast(from, radius, direction, distance, mask, [&](const FoundHit& each) {
    if (!first.hit || each < first) first = each;
  });
  return first.hit;
}

std::vector<CastHit> Physics::RayCastAll(Vec2 from, Vec2 direction, float distance, uint32_t mask) {
  return CircleCastAll(from, 0, direction, distance, mask);
}

CastHit Physics::RayCast(Vec2 from, Vec2 direction, float distance, uint32_t mask) {
  return CircleCast(from, 0, direction, distance, mask);
}

std::vector<Collider*> Physics::OverlapCircle(Vec2 center, float radius, uint32_t mask) {
  std::vector<Collider*> all;
  for (const CastHit& hit : CircleCastAll(center, radius, {}, 0, mask)) all.push_back(hit.collider);
  return all;
}

Collider* Physics::OverlapPoint(Vec2 point, uint32_t mask) { return CircleCast(point, 0, {}, 0, mask).collider; }
