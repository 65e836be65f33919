// Keeps all running colliders as shapes in the world, and answers questions about them.
//
// A question first rules out most shapes by a circle around each one, and then measures the others exactly.
#include "engine/physics/Physics.h"

#include <array>

#include "engine/core/Engine.h"
#include "engine/scene/LifeCycle.h"

FIELDS_OF(Collider, isTrigger, offset)
FIELDS_OF(CircleCollider, radius)
FIELDS_OF(BoxCollider, size)
FIELDS_OF(EdgeCollider, points)

namespace {
// ---- Shapes
//
// Shapes are known by their place in `shapes`. Place 0 stays empty, so that 0 can mean "none".

// A collider as it lies in the world: a circle, or lines between points.
struct Shape {
  Collider* collider = nullptr;
  uint64_t age = 0;        // counts up with each collider that is enabled
  uint32_t next = 0;       // the place of another shape on the same object
  bool isCircle = false;   // SurroundingCircle tells its middle and radius
  bool isClosed = false;   // the last point is joined to the first one, and there is an inside
  std::vector<Vec2> points;
};
std::vector<Shape> shapes(1);
std::vector<uint32_t> freePlaces;
uint64_t nextAge = 1;

struct Circle {
  Vec2 center;
  float radius;
};

// The circles around all shapes, eight in a block. So the processor can test eight of them at the same time.
constexpr uint32_t BLOCK = 8;
constexpr float FAR_AWAY = 1e15f;  // where the circles of disabled colliders are
struct CircleBlock {
  float x[BLOCK], y[BLOCK], radius[BLOCK];
};
std::vector<CircleBlock> surroundingCircles;

Circle SurroundingCircle(uint32_t place) {
  const CircleBlock& block = surroundingCircles[place / BLOCK];
  const uint32_t i = place % BLOCK;
  return {{block.x[i], block.y[i]}, block.radius[i]};
}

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

// Visits all shapes that a circle may meet on its way; some of them it will miss. The direction has the length 1, or is zero.
template <class F>
void ForEachNear(Vec2 from, float radius, Vec2 direction, float distance, F&& visit) {
  constexpr float ROUNDING = 1.0001f;  // rather one shape too many than one missed
  for (uint32_t first = 0; first < surroundingCircles.size(); first++) {
    const CircleBlock& block = surroundingCircles[first];
    int isNear[BLOCK];  // an int each, and no branches: so the compiler can treat all eight at once
    for (uint32_t i = 0; i < BLOCK; i++) {
      float x = block.x[i] - from.x, y = block.y[i] - from.y;
      // The point of the way that is nearest to the circle's middle.
      float along = x * direction.x + y * direction.y;
      along = along < 0 ? 0 : along;
      along = along > distance ? distance : along;
      x -= direction.x * along;
      y -= direction.y * along;
      const float reach = block.radius[i] + radius;
      isNear[i] = x * x + y * y <= reach * reach * ROUNDING;
    }
    int isAnyNear = 0;
    for (uint32_t i = 0; i < BLOCK; i++) isAnyNear |= isNear[i];
    if (!isAnyNear) continue;
    for (uint32_t i = 0; i < BLOCK; i++)
      if (isNear[i]) visit(first * BLOCK + i);
  }
}

// ---- Measuring one shape

// The point of a shape that is nearest to another point.
struct Nearest {
  Vec2 point;
  Vec2 normal;  // away from the shape
  float gap;    // the distance between both points; negative when the other one is inside the shape
};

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

Nearest FindNearest(uint32_t place, Vec2 p) {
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

// These three tell how far something goes in a direction before it meets something else; infinitely far if it never does.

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

// A circle, or with radius 0 a point, that doesn't touch the shape yet.
float CircleMeetsShape(uint32_t place, Vec2 from, Vec2 direction, float radius) {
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

// ---- Keeping shapes up to date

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

// Measures the colliders of all objects that have moved since the last question.
void UpdateMoved() {
  for (uint32_t first : Object::movedColliders)
    for (uint32_t place = first; place; place = shapes[place].next) Measure(place);
  Object::movedColliders.clear();
}

// ---- Layers, from 0 to 31. Others count as what is left when 32 is taken away as often as possible.

size_t IndexOfLayer(int layer) { return size_t(layer & 31); }
uint32_t BitOfLayer(int layer) { return 1u << IndexOfLayer(layer); }

// Objects that are about to be destroyed are on no layer any more.
bool IsOnLayerOf(const Collider* collider, uint32_t mask) {
  const bool isInMask = (mask & BitOfLayer(collider->object->physicsLayer)) != 0;
  return isInMask && !collider->object->Ending();
}

// ---- Casts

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
  ForEachNear(from, radius, direction, distance, [&](uint32_t place) {
    const Shape& shape = shapes[place];
    if (!IsOnLayerOf(shape.collider, mask)) return;
    Nearest nearest = FindNearest(place, from);
    const bool touchesAtStart = nearest.gap <= radius;
    if (touchesAtStart) {
      found(FoundHit{{shape.collider, nearest.point, nearest.normal, 0}, nearest.gap, shape.age});
      return;
    }
    const float travelled = distance > 0 ? CircleMeetsShape(place, from, direction, radius) : INFINITY;
    if (travelled > distance) return;
    nearest = FindNearest(place, from + direction * travelled);
    // A point lies exactly on what it meets, so it can't be told from which side it came. It came against its direction.
    constexpr float ALONG_SURFACE = -0.01f;
    if (radius <= 0 && Dot(nearest.normal, direction) > ALONG_SURFACE) nearest.normal = -direction;
    found(FoundHit{{shape.collider, nearest.point, nearest.normal, travelled}, 0, shape.age});
  });
}

bool DoTouch(uint32_t a, uint32_t b) {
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
    touches = CircleMeetsShape(b, from, (to - from).Normalized(), 0) <= length;
  });
  return touches;
}

// ---- Contacts

// By layer, a mask of the layers with which its colliders have contacts.
std::array<uint32_t, 32> contactMasks = [] {
  std::array<uint32_t, 32> masks;
  masks.fill(ALL_LAYERS);
  return masks;
}();

// A component that is to hear that a collider of its object touches another one.
struct Contact {
  Ref<Component> listener;
  Ref<Collider> other;
  float gap = 0;
  bool operator==(const Contact& contact) const {
    return listener.GetHandle() == contact.listener.GetHandle() && other.GetHandle() == contact.other.GetHandle();
  }
};
std::vector<Contact> contacts, lastContacts;  // of this frame, and of the one before it

bool Contains(const std::vector<Contact>& list, const Contact& contact) {
  return std::find(list.begin(), list.end(), contact) != list.end();
}

void FindContactsOf(const Ref<Component>& listener) {
  const Object* object = listener->object;
  const uint32_t mask = contactMasks[IndexOfLayer(object->physicsLayer)];
  const size_t first = contacts.size();
  for (uint32_t own = object->collider; own != 0; own = shapes[own].next) {
    const auto [center, radius] = SurroundingCircle(own);
    ForEachNear(center, radius, {}, 0, [&, center = center](uint32_t place) {
      Collider* other = shapes[place].collider;
      if (other->object == object || !IsOnLayerOf(other, mask)) return;
      const bool isTriggerAmongThem = other->isTrigger || shapes[own].collider->isTrigger;
      if (!isTriggerAmongThem || !DoTouch(own, place)) return;
      const Contact contact{listener, other, FindNearest(place, center).gap};
      if (!Contains(contacts, contact)) contacts.push_back(contact);
    });
  }
  // The nearest one comes first. The places of shapes depend on what was there before, and replays must play alike.
  std::stable_sort(contacts.begin() + ptrdiff_t(first), contacts.end(),
                   [](const Contact& a, const Contact& b) { return a.gap < b.gap; });
}

// Handlers may disable or destroy anything, so all is looked at again before each call.
void TellContact(const Contact& contact, void (Component::*handler)(Collider*)) {
  if (!contact.listener || !contact.listener->Running() || !contact.other) return;
  Guarded("a contact handler", [&] { (contact.listener.Get()->*handler)(contact.other); });
}

void StepContacts() {
  UpdateMoved();
  std::swap(contacts, lastContacts);
  contacts.clear();
  for (const Ref<Component>& listener : LifeCycle::TriggerHandlers())
    if (listener && !listener->object->Ending()) FindContactsOf(listener);

  for (const Contact& contact : lastContacts)
    if (!Contains(contacts, contact)) TellContact(contact, &Component::OnTriggerExit);
  for (const Contact& contact : contacts) {
    if (Contains(lastContacts, contact)) continue;
    const bool isStillThere = contact.other && contact.other->Running();
    if (isStillThere) TellContact(contact, &Component::OnTriggerEnter);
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

// ---- Questions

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

void Physics::SetContacts(int layer, int otherLayer, bool on) {
  const auto set = [&](int a, int b) {
    uint32_t& mask = contactMasks[IndexOfLayer(a)];
    if (on) mask |= BitOfLayer(b);
    else mask &= ~BitOfLayer(b);
  };
  set(layer, otherLayer);
  set(otherLayer, layer);
}
