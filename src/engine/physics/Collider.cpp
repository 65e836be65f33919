/*
 * Enters colliders into the list of shapes while they are enabled, and works out their outlines in
 * the world from the object's transform.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Shapes.h"

FIELDS_OF(Collider, isTrigger, offset)
FIELDS_OF(CircleCollider, radius)
FIELDS_OF(BoxCollider, size)
FIELDS_OF(EdgeCollider, points)

void Collider::OnEnable() { place = Shapes::Add(this); }

void Collider::OnDisable() {
  Shapes::Remove(place);
  place = 0;
}

// Place 0 means disabled; such a collider is added anew by OnEnable anyway.
void Collider::Refresh() {
  if (place != 0) Shapes::Measure(place);
}

// ---- Outlines

void CircleCollider::Trace(ColliderOutline& outline) const {
  const Affine& world = object->World();
  // The longer of the two axes counts, so the shape stays a circle: with axis lengths 2 and 3, a
  // radius of 0.5 becomes 1.5.
  const float scale = std::sqrt(std::max(world.a * world.a + world.b * world.b, world.c * world.c + world.d * world.d));
  outline.isCircle = true;
  outline.center = world.Apply(offset);
  outline.radius = radius * scale;
}

void Collider::TraceLines(ColliderOutline& outline, const std::vector<Vec2>& points) const {
  const Affine& world = object->World();
  outline.center = world.Apply(offset);
  outline.points.clear();
  // The offset is added before the transform, so it turns and scales with the object.
  for (const Vec2 point : points) outline.points.push_back(world.Apply(point + offset));
}

void BoxCollider::Trace(ColliderOutline& outline) const {
  const Vec2 half = size / 2;
  // The corners must go round in order, since consecutive points are joined.
  TraceLines(outline, {-half, {half.x, -half.y}, half, {-half.x, half.y}});
  outline.isClosed = true;
}

void EdgeCollider::Trace(ColliderOutline& outline) const { TraceLines(outline, points); }
