// Collider.h: shapes that can be found by Physics.h, and that notice when they touch each other.
//
// When two colliders begin to touch, and at least one of them is a trigger, the components of both objects get OnTriggerEnter
// with the other collider. When they cease to touch, they get OnTriggerExit.
#pragma once
#include "engine/scene/Component.h"

// The form of a collider: a circle, or lines between points.
struct ColliderOutline {
  bool isCircle = false;
  Vec2 center;
  float radius = 0;         // of a circle
  std::vector<Vec2> points; // of lines
  bool isClosed = false;    // The last point is joined to the first one, and there is an inside.
};

class Collider : public Component {
  FIELDS(Collider)
  bool isTrigger = false;
  Vec2 offset;  // of the shape's middle, in the object's own space

  // Tells the outline as it lies in the world.
  virtual void Trace(ColliderOutline& outline) const {}
  void OnEnable() override;
  void OnDisable() override;
  // Must be called after a change of the shape or offset. Moves of the object are noticed without it.
  void Refresh();

 protected:
  // Lines between points of the object's own space.
  void TraceLines(ColliderOutline& outline, const std::vector<Vec2>& points) const;

 private:
  uint32_t place = 0;  // in the list of Shapes.h; 0 while this is disabled
};

class CircleCollider : public Collider {
  FIELDS(CircleCollider)
  float radius = 0.5f;  // grows with the larger scale of the object
  void Trace(ColliderOutline& outline) const override;
};

class BoxCollider : public Collider {
  FIELDS(BoxCollider)
  Vec2 size = {1, 1};
  void Trace(ColliderOutline& outline) const override;
};

// A line through these points. It has no inside.
class EdgeCollider : public Collider {
  FIELDS(EdgeCollider)
  std::vector<Vec2> points;
  void Trace(ColliderOutline& outline) const override;
};
