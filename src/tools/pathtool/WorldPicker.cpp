#include "tools/pathtool/WorldPicker.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "gameplay/balls/CoreInputController.h"

FIELDS_OF(WorldPicker)

Object* WorldPicker::Under(Vec2 at) {
  Collider* hit = Physics::OverlapPoint(at, LayerMask(LAYER_TOOL));
  return hit ? hit->object : nullptr;
}

IWorldDrag* WorldPicker::Taker() const { return held && held->ActiveInTree() ? held->Get<IWorldDrag>() : nullptr; }

void WorldPicker::Update() {
  Vec2 at = CoreInputController::GetMousePosition();
  if (Input::PointerDown()) {
    held = Input::PointerOverInterface() ? nullptr : Under(at);
    if (IWorldDrag* taker = Taker()) taker->OnWorldPress(at);
  } else if (IWorldDrag* taker = Input::PointerHeld() || Input::PointerUp() ? Taker() : nullptr) {
    taker->OnWorldDrag(at);
  }
  if (!Input::PointerUp()) return;
  if (IWorldDrag* taker = Taker()) taker->OnWorldRelease();
  held = nullptr;
}
