// Collider.h: shapes that can be found by Physics.h, and that notice when they touch each other.
//
// When two colliders begin to touch, and at least one of them is a trigger, the components of both objects get OnTriggerEnter
// with the other collider. When they cease to touch, they get OnTriggerExit.
#pragma once
#include "engine/scene/Component.h"

class Collider : public Component {
  FIELDS(Collider)
  bool isTrigger = false;
  Vec2 offset;  // of the shape's middle, in the object's own space

  void OnEnable() override;
  void OnDisable() override;
  // Must be called after a change of the shape or offset. Moves of the object are noticed without it.
  void Refresh();

 private:
  uint32_t place = 0;  // in Physics.cpp's list of shapes; 0 while this is disabled
};

class CircleCollider : public Collider {
  FIELDS(CircleCollider)
  float radius = 0.5f;  // grows with the larger scale of the object
};

class BoxCollider : public Collider {
  FIELDS(BoxCollider)
  Vec2 size = {1, 1};
};

// A line through these points. It has no inside.
class EdgeCollider : public Collider {
  FIELDS(EdgeCollider)
  std::vector<Vec2> points;
};
