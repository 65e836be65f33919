// Collider.h: the shapes that physics queries find, and that tell each other when they touch.
#pragma once
#include "engine/scene/Component.h"

// Found while it is switched on, on the layer of its object. Two colliders raise OnTriggerEnter and OnTriggerExit on the
// components of their objects when at least one of them is a trigger.
class Collider : public Component {
  FIELDS(Collider)
  bool isTrigger = false;
  Vec2 offset;  // of its middle, in the object's space

  void OnEnable() override;
  void OnDisable() override;
  // Call it after changing the shape of a running collider. Moves of the object are seen by themselves.
  void Refresh();

 private:
  uint32_t place = 0;  // in the list of running colliders, from 1
};

class CircleCollider : public Collider {
  FIELDS(CircleCollider)
  float radius = 0.5f;  // grows with the larger scale of the object
};

class BoxCollider : public Collider {
  FIELDS(BoxCollider)
  Vec2 size = {1, 1};
};

// A line of segments without inside.
class EdgeCollider : public Collider {
  FIELDS(EdgeCollider)
  std::vector<Vec2> points;
};
