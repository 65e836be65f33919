/*
 * Each static call but Free goes through Begin, which reuses or adds the component, stores a place
 * and moves the object at once. LateUpdate then repeats Place, so later moves of the target are
 * followed.
 */
#include "framework/ui/StaysAt.h"

FIELDS_OF(StaysAt)

void StaysAt::Begin(Object* thing, const Object* target, Vec3 place) {
  auto* stays = thing->GetOrAdd<StaysAt>();
  stays->target = const_cast<Object*>(target);
  stays->place = place;
  stays->isFixed = !target;
  stays->SetEnabled(true);
  stays->Place();
}

void StaysAt::Set(Object* thing, const Object* target) { Begin(thing, target, {}); }
void StaysAt::Set(Object* thing, Vec3 place) { Begin(thing, nullptr, place); }
void StaysAt::Beside(Object* thing, const Object* target) { Begin(thing, target, target->ToLocal(thing->Position())); }
void StaysAt::Free(Object* thing) {
  if (auto* stays = thing->Get<StaysAt>()) stays->SetEnabled(false);
}

void StaysAt::LateUpdate() {
  // A missing target without `isFixed` also leaves the object where it is.
  if (isFixed || (target && target->ActiveInTree())) Place();
}

void StaysAt::Place() {
  constexpr float SMALLEST_MOVE = 1e-4f;
  // The depth is the target's own, whatever `place` holds.
  const Vec3 goal = isFixed ? place : Vec3(target->ToWorld(place), target->Position().z);
  const bool hasMoved = (object->Position() - goal).Length() > SMALLEST_MOVE;
  if (hasMoved) object->SetPosition(goal);
}
