// WorldPicker.cpp: finds the thing under the mouse, and passes the drag on to it.
#include "tools/pathtool/WorldPicker.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "level/guns/CoreInputController.h"

FIELDS_OF(WorldPicker)

// Small things lie on large ones. Points of a curve have a round collider without a size, so they come first.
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

IWorldDrag* WorldPicker::Dragged() const { return held && held->ActiveInTree() ? held->Get<IWorldDrag>() : nullptr; }

void WorldPicker::Update() {
  const Vec2 at = CoreInputController::GetMousePosition();
  if (Input::PointerDown()) {
    // With these keys a drag turns or moves the whole curve: see PathToolInput.h.
    const bool isForWholeCurve = Input::KeyHeld(eKey::K) || Input::KeyHeld(eKey::Z);
    held = isForWholeCurve || Input::PointerOverInterface() ? nullptr : Under(at);
    if (IWorldDrag* thing = Dragged()) thing->OnWorldPress(at);
  } else if (Input::PointerHeld() || Input::PointerUp()) {
    if (IWorldDrag* thing = Dragged()) thing->OnWorldDrag(at);
  }
  if (!Input::PointerUp()) return;
  if (IWorldDrag* thing = Dragged()) thing->OnWorldRelease();
  held = nullptr;
}
