// Physics.h: questions about colliders. Nothing is simulated. Answers see every move made so far, come nearest first,
// and of equally near ones the collider that was switched on earlier first.
#pragma once
#include "engine/physics/Collider.h"

constexpr uint32_t ALL_LAYERS = ~0u;
// A mask of layers: LayerMask(6, 8).
template <class... L>
constexpr uint32_t LayerMask(L... layers) {
  return (0u | ... | (1u << int(layers)));
}

struct CastHit {
  Collider* collider = nullptr;
  Vec2 point;          // on the collider
  Vec2 normal;         // from the collider to what was cast
  float distance = 0;  // travelled; 0 when they overlapped at the start

  explicit operator bool() const { return collider != nullptr; }
  Object* GetObject() const { return collider->object; }
  template <class T>
  T* Get() const {
    return collider->object->Get<T>();
  }
};

namespace Physics {
// What a circle meets on its way; also with no way to go. The direction needs no length.
std::vector<CastHit> CircleCastAll(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);
CastHit CircleCast(Vec2 from, float radius, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);
std::vector<CastHit> RayCastAll(Vec2 from, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);
CastHit RayCast(Vec2 from, Vec2 direction, float distance, uint32_t mask = ALL_LAYERS);

// What a circle touches or a point lies in.
std::vector<Collider*> OverlapCircle(Vec2 center, float radius, uint32_t mask = ALL_LAYERS);
Collider* OverlapPoint(Vec2 point, uint32_t mask = ALL_LAYERS);

// Whether colliders of two layers tell each other when they touch. They all do at first; queries don't ask this.
void SetContacts(int layer, int otherLayer, bool on);
}  // namespace Physics
