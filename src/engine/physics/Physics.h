// Physics.h: finds colliders: what lies at a point, and what a shot would hit. Nothing is moved by this: there are no forces.
//
//   CastHit hit = Physics::CircleCast(muzzle, ballRadius, direction, 2000, LayerMask(BALL_LAYER));
//   if (hit) Explode(hit.point);
//
// Answers take all moves into account that were made so far in this frame. What is nearest comes first. Of two that are equally
// near, the collider that was enabled earlier comes first, so that replays play alike.
#pragma once
#include "engine/physics/Collider.h"

// Each object has a layer from 0 to 31 (Object::physicsLayer). A mask says on which layers to look: LayerMask(6, 8).
constexpr uint32_t ALL_LAYERS = ~0u;
template <class... L>
constexpr uint32_t LayerMask(L... layers) {
  return (0u | ... | (1u << int(layers)));
}

struct CastHit {
  Collider* collider = nullptr;  // none when nothing was hit. Valid until the frame ends: to keep it, use a Ref.
  Vec2 point;                    // on the collider's outline
  Vec2 normal;                   // away from the collider, at that point
  float distance = 0;            // that was travelled; 0 when both touched at the start

  explicit operator bool() const { return collider != nullptr; }
  Object* GetObject() const { return collider->object; }
  template <class T>
  T* Get() const {
    return collider->object->Get<T>();
  }
};

namespace Physics {
// What a circle meets that moves so far in this direction. The direction may have any length; if it is zero, the circle stands.
CastHit CircleCast(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);
std::vector<CastHit> CircleCastAll(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);
// The same for a point.
CastHit RayCast(Vec2 from, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);
std::vector<CastHit> RayCastAll(Vec2 from, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);

// What a circle touches, and in what a point lies.
std::vector<Collider*> OverlapCircle(Vec2 center, float radius, uint32_t mask = ALL_LAYERS);
Collider* OverlapPoint(Vec2 point, uint32_t mask = ALL_LAYERS);

// Whether colliders of two layers notice when they touch each other. All do at first. The functions above find them in any case.
void SetContacts(int layer, int otherLayer, bool on);
}  // namespace Physics
