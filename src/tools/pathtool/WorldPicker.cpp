#include "tools/pathtool/WorldPicker.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "gameplay/balls/CoreInputController.h"

FIELDS_OF(WorldPicker)

// The smallest one: what is small lies on what is large, and points of a curve on everything.
Object* WorldPicker::Under(Vec2 at) {
  Collider* best = nullptr;
  float least = 0;
  for (Collider* hit : Physics::OverlapCircle(at, 0, LayerMask(LAYER_TOOL))) {
    auto* box = dynamic_cast<BoxCollider*>(hit);
    float size = box ? box->size.x * box->size.y : 0;
    if (best && size >= least) continue;
    best = hit;
    least = size;
  }
  return best ? best->object : nullptr;
}

IWorldDrag* WorldPicker::Taker() const { return held && held->ActiveInTree() ? held->Get<IWorldDrag>() : nullptr; }

void WorldPicker::Update() {
  Vec2 at = CoreInputController::GetMousePosition();
  if (Input::PointerDown()) {
    bool isForMore = Input::KeyHeld(eKey::K) || Input::KeyHeld(eKey::Z);  // than the one thing: see EditPathManager.Input.cpp
    held = isForMore || Input::PointerOverInterface() ? nullptr : Under(at);
    if (IWorldDrag* taker = Taker()) taker->OnWorldPress(at);
  } else if (IWorldDrag* taker = Input::PointerHeld() || Input::PointerUp() ? Taker() : nullptr) {
    taker->OnWorldDrag(at);
  }
  if (!Input::PointerUp()) return;
  if (IWorldDrag* taker = Taker()) taker->OnWorldRelease();
  held = nullptr;
}
