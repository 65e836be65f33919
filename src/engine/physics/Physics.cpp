#include "engine/physics/Physics.h"

#include <array>

#include "engine/core/Engine.h"
#include "engine/scene/LifeCycle.h"

FIELDS_OF(Collider, isTrigger, offset)
FIELDS_OF(CircleCollider, radius)
FIELDS_OF(BoxCollider, size)
FIELDS_OF(EdgeCollider, points)

namespace {
// A collider as it lies in the world: a circle, or lines between points.
struct Shape {
  Collider* collider = nullptr;
  uint64_t age = 0;
  uint32_t next = 0;          // another one on the same object
  bool circle = false;
  bool closed = false;        // the last point is joined to the first, and there is an inside
  std::vector<Vec2> points;
};

// The circle around every shape. Most shapes are ruled out by a look at it, so these lie in blocks that the processor
// takes in a few steps.
constexpr uint32_t BLOCK = 8;
constexpr float FAR_AWAY = 1e15f;  // where those are that are switched off
struct Block {
  float x[BLOCK], y[BLOCK], radius[BLOCK];
};

std::vector<Shape> shapes(1);  // place 0 stays empty
std::vector<Block> around;
std::vector<uint32_t> freePlaces;

struct Circle {
  Vec2 center;
  float radius;
};
Circle CircleAround(uint32_t place) {
  const Block& block = around[place / BLOCK];
  uint32_t i = place % BLOCK;
  return {{block.x[i], block.y[i]}, block.radius[i]};
}
void SetCircle(uint32_t place, Circle circle) {
  while (around.size() <= place / BLOCK) {
    Block& block = around.emplace_back();
    for (uint32_t i = 0; i < BLOCK; i++) block.x[i] = block.y[i] = FAR_AWAY, block.radius[i] = 0;
  }
  Block& block = around[place / BLOCK];
  uint32_t i = place % BLOCK;
  block.x[i] = circle.center.x, block.y[i] = circle.center.y, block.radius[i] = circle.radius;
}

// Tells all shapes that a circle may meet on its way.
template <class F>
void ForEachNear(Vec2 from, float radius, Vec2 direction, float distance, F&& visit) {
  for (uint32_t first = 0; first < around.size(); first++) {
    const Block& block = around[first];
    int near[BLOCK], any = 0;
    for (uint32_t i = 0; i < BLOCK; i++) {
      float x = block.x[i] - from.x, y = block.y[i] - from.y;
      float along = x * direction.x + y * direction.y;
      along = along < 0 ? 0 : along;
      along = along > distance ? distance : along;
      x -= direction.x * along, y -= direction.y * along;
      float reach = block.radius[i] + radius;
      near[i] = x * x + y * y <= reach * reach * 1.0001f;
    }
    for (uint32_t i = 0; i < BLOCK; i++) any |= near[i];
    if (!any) continue;
    for (uint32_t i = 0; i < BLOCK; i++)
      if (near[i]) visit(first * BLOCK + i);
  }
}
uint64_t nextAge = 1;
std::array<uint32_t, 32> contactLayers = [] {
  std::array<uint32_t, 32> all;
  all.fill(ALL_LAYERS);
  return all;
}();

// Where a circle of this radius is nearest to a shape.
struct Nearest {
  Vec2 point;
  Vec2 normal;
  float gap;  // between the circle's middle and the shape; negative inside
};

Vec2 NearestOnLine(Vec2 a, Vec2 b, Vec2 p) {
  Vec2 along = b - a;
  float length = along.LengthSquared();
  return length > 0 ? a + along * Clamp01(Dot(p - a, along) / length) : a;
}

template <class F>
void ForEachLine(const Shape& shape, F&& visit) {
  for (size_t i = 0; i + 1 < shape.points.size(); i++) visit(shape.points[i], shape.points[i + 1]);
  if (shape.closed && shape.points.size() > 2) visit(shape.points.back(), shape.points.front());
}

bool Inside(const Shape& shape, Vec2 p) {
  if (!shape.closed) return false;
  bool inside = false;
  ForEachLine(shape, [&](Vec2 a, Vec2 b) {
    if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (p.y - a.y) / (b.y - a.y) * (b.x - a.x)) inside = !inside;
  });
  return inside;
}

Nearest FindNearest(uint32_t place, Vec2 p) {
  const Shape& shape = shapes[place];
  if (shape.circle) {
    auto [center, radius] = CircleAround(place);
    Vec2 away = p - center;
    float distance = away.Length();
    Vec2 normal = distance > 1e-6f ? away / distance : Vec2(0, 1);
    return {center + normal * radius, normal, distance - radius};
  }
  Vec2 best;
  float least = INFINITY;
  ForEachLine(shape, [&](Vec2 a, Vec2 b) {
    Vec2 point = NearestOnLine(a, b, p);
    float distance = (p - point).LengthSquared();
    if (distance < least) least = distance, best = point;
  });
  float distance = std::sqrt(least);
  bool inside = Inside(shape, p);
  Vec2 away = inside ? best - p : p - best;
  return {best, distance > 1e-6f ? away / distance : Vec2(0, 1), inside ? -distance : distance};
}

// How far a point goes before it meets a circle; infinite if never.
float MeetCircle(Vec2 from, Vec2 direction, Vec2 center, float radius) {
  Vec2 to = center - from;
  float along = Dot(to, direction), aside = to.LengthSquared() - along * along, reach = radius * radius - aside;
  if (along < 0 || reach < 0) return INFINITY;
  return std::max(along - std::sqrt(reach), 0.0f);
}

float MeetLine(Vec2 from, Vec2 direction, Vec2 a, Vec2 b) {
  Vec2 line = b - a;
  float cross = Cross(direction, line);
  if (std::abs(cross) < 1e-9f) return INFINITY;
  float distance = Cross(a - from, line) / cross, part = Cross(a - from, direction) / cross;
  return distance >= 0 && part >= 0 && part <= 1 ? distance : INFINITY;
}

// How far a circle goes before it meets a shape that it does not touch yet.
float Meet(uint32_t place, Vec2 from, Vec2 direction, float radius) {
  const Shape& shape = shapes[place];
  if (shape.circle) return MeetCircle(from, direction, CircleAround(place).center, CircleAround(place).radius + radius);
  float least = INFINITY;
  ForEachLine(shape, [&](Vec2 a, Vec2 b) {
    if (radius <= 0) {
      least = std::min(least, MeetLine(from, direction, a, b));
      return;
    }
    Vec2 along = (b - a).Normalized(), side = Vec2(-along.y, along.x) * radius;
    least = std::min({least, MeetLine(from, direction, a + side, b + side), MeetLine(from, direction, a - side, b - side),
                      MeetCircle(from, direction, a, radius), MeetCircle(from, direction, b, radius)});
  });
  return least;
}

void Measure(uint32_t place) {
  Shape& shape = shapes[place];
  if (!shape.collider) return;
  const Affine& world = shape.collider->object->World();
  Vec2 center = world.Apply(shape.collider->offset);
  if (auto* circle = shape.circle ? static_cast<CircleCollider*>(shape.collider) : nullptr) {
    float scale = std::sqrt(std::max(world.a * world.a + world.b * world.b, world.c * world.c + world.d * world.d));
    SetCircle(place, {center, circle->radius * scale});
    return;
  }
  if (auto* box = dynamic_cast<BoxCollider*>(shape.collider)) {
    Vec2 half = box->size / 2;
    shape.points = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
  } else if (auto* edge = dynamic_cast<EdgeCollider*>(shape.collider)) {
    shape.points = edge->points;
  }
  float radius = 0;
  for (Vec2& point : shape.points) {
    point = world.Apply(point + shape.collider->offset);
    radius = std::max(radius, (point - center).Length());
  }
  SetCircle(place, {center, radius});
}

void UpdateMoved() {
  for (uint32_t first : Object::movedColliders)
    for (uint32_t place = first; place; place = shapes[place].next) Measure(place);
  Object::movedColliders.clear();
}

bool InMask(const Collider* collider, uint32_t mask) {
  return (mask >> (collider->object->physicsLayer & 31) & 1) && !collider->object->Ending();
}

struct Candidate {
  CastHit hit;
  float gap;
  uint64_t age;
  bool operator<(const Candidate& other) const {
    if (hit.distance != other.hit.distance) return hit.distance < other.hit.distance;
    return gap != other.gap ? gap < other.gap : age < other.age;
  }
};

// Tells everything that a circle meets on its way.
template <class F>
void Cast(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask, F&& found) {
  UpdateMoved();
  direction = direction.Normalized();
  if (direction == Vec2()) distance = 0;
  ForEachNear(from, radius, direction, distance, [&](uint32_t place) {
    const Shape& shape = shapes[place];
    if (!InMask(shape.collider, mask)) return;
    Nearest nearest = FindNearest(place, from);
    if (nearest.gap <= radius) {
      found(Candidate{{shape.collider, nearest.point, nearest.normal, 0}, nearest.gap, shape.age});
      return;
    }
    float travelled = distance > 0 ? Meet(place, from, direction, radius) : INFINITY;
    if (travelled > distance) return;
    nearest = FindNearest(place, from + direction * travelled);
    // A point lies on what it meets, and has no side of its own there.
    if (radius <= 0 && Dot(nearest.normal, direction) > -0.01f) nearest.normal = -direction;
    found(Candidate{{shape.collider, nearest.point, nearest.normal, travelled}, 0, shape.age});
  });
}

std::vector<Candidate>& Sorted(std::vector<Candidate>& list) {
  std::sort(list.begin(), list.end());
  return list;
}

bool Touch(uint32_t a, uint32_t b) {
  if (shapes[b].circle) std::swap(a, b);
  if (shapes[a].circle) return FindNearest(b, CircleAround(a).center).gap <= CircleAround(a).radius;
  bool touch = Inside(shapes[a], shapes[b].points[0]) || Inside(shapes[b], shapes[a].points[0]);
  ForEachLine(shapes[a], [&](Vec2 from, Vec2 to) {
    float length = (to - from).Length();
    if (!touch) touch = Meet(b, from, (to - from).Normalized(), 0) <= length;
  });
  return touch;
}

// ---- Contacts

struct Contact {
  Ref<Component> listener;
  Ref<Collider> other;
  float gap = 0;
  bool operator==(const Contact& o) const {
    return listener.GetHandle() == o.listener.GetHandle() && other.GetHandle() == o.other.GetHandle();
  }
};
std::vector<Contact> contacts, lastContacts;

void StepContacts() {
  UpdateMoved();
  std::swap(contacts, lastContacts);
  contacts.clear();
  for (const Ref<Component>& listener : LifeCycle::TriggerHandlers()) {
    if (!listener || listener->object->Ending()) continue;
    size_t first = contacts.size();
    for (uint32_t own = listener->object->collider; own; own = shapes[own].next) {
      uint32_t layers = contactLayers[size_t(listener->object->physicsLayer & 31)];
      auto [center, radius] = CircleAround(own);
      ForEachNear(center, radius, {}, 0, [&](uint32_t place) {
        Collider* other = shapes[place].collider;
        if (other->object == listener->object || !InMask(other, layers)) return;
        if (!other->isTrigger && !shapes[own].collider->isTrigger) return;
        if (!Touch(own, place)) return;
        Contact contact{listener, other, FindNearest(place, center).gap};
        if (std::find(contacts.begin(), contacts.end(), contact) == contacts.end()) contacts.push_back(contact);
      });
    }
    // The nearest one first, whatever was there before: so a replay meets them in the same order.
    std::stable_sort(contacts.begin() + ptrdiff_t(first), contacts.end(),
                     [](const Contact& a, const Contact& b) { return a.gap < b.gap; });
  }
  // Handlers may switch anything off or destroy it.
  auto tell = [](const Contact& contact, void (Component::*handler)(Collider*)) {
    if (contact.listener && contact.listener->Running() && contact.other)
      Guarded("a contact handler", [&] { (contact.listener.Get()->*handler)(contact.other); });
  };
  for (const Contact& contact : lastContacts)
    if (std::find(contacts.begin(), contacts.end(), contact) == contacts.end()) tell(contact, &Component::OnTriggerExit);
  for (size_t i = 0; i < contacts.size(); i++) {
    Contact contact = contacts[i];
    if (std::find(lastContacts.begin(), lastContacts.end(), contact) != lastContacts.end()) continue;
    if (contact.other && contact.other->Running()) tell(contact, &Component::OnTriggerEnter);
  }
}
Engine::Step stepContacts(ePhase::Physics, &StepContacts);
}  // namespace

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
  shape.circle = dynamic_cast<CircleCollider*>(this) != nullptr;
  shape.closed = dynamic_cast<EdgeCollider*>(this) == nullptr;
  shape.next = std::exchange(object->collider, place);
  Measure(place);
}

void Collider::OnDisable() {
  uint32_t* at = &object->collider;
  while (*at != place) at = &shapes[*at].next;
  *at = shapes[place].next;
  shapes[place].collider = nullptr;
  shapes[place].next = 0;
  SetCircle(place, {{FAR_AWAY, FAR_AWAY}, 0});
  freePlaces.push_back(std::exchange(place, 0));
}

void Collider::Refresh() {
  if (place) Measure(place);
}

// ---- Questions

std::vector<CastHit> Physics::CircleCastAll(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask) {
  std::vector<Candidate> found;
  Cast(from, radius, direction, distance, mask, [&](const Candidate& candidate) { found.push_back(candidate); });
  std::vector<CastHit> hits;
  hits.reserve(found.size());
  for (const Candidate& candidate : Sorted(found)) hits.push_back(candidate.hit);
  return hits;
}

CastHit Physics::CircleCast(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask) {
  Candidate best;
  Cast(from, radius, direction, distance, mask, [&](const Candidate& candidate) {
    if (!best.hit || candidate < best) best = candidate;
  });
  return best.hit;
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

void Physics::SetContacts(int layer, int otherLayer, bool on) {
  auto set = [&](int a, int b) {
    uint32_t bit = 1u << (b & 31);
    if (on) contactLayers[size_t(a & 31)] |= bit;
    else contactLayers[size_t(a & 31)] &= ~bit;
  };
  set(layer, otherLayer);
  set(otherLayer, layer);
}
