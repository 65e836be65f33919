// MoveableControl.cpp: changes the object that the session shows, and writes the result into the level.
#include "tools/pathtool/MoveableControl.h"

#include "engine/input/Input.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/pathtool/MoveableManager.h"

// A press selects the thing, fixes the mode for the whole drag and records the starting values.
// Each drag call then changes the shown object and writes the level from it.
FIELDS_OF(MoveableControl)

static float RoundToStep(float value, float step) { return std::nearbyint(value / step) * step; }

void MoveableControl::OnWorldPress(Vec2 at) {
  MoveableManager::I->Select(this);
  mode = Move;
  if (Input::KeyHeld(eKey::R) && thing.CanTurn()) mode = Turn;
  else if (Input::KeyHeld(eKey::S) && thing.CanScale()) mode = Scale;
  pressedAt = at;
  before = at;
  offset = Vec2(target->Position()) - at;
  turned = target->Angle();
  scaled = target->LocalScale().x;
  step.Begin();
}

void MoveableControl::OnWorldDrag(Vec2 at) {
  constexpr float DEGREES = -10, GROWTH = 0.4f;  // For each unit of the world that the mouse moves to the right.
  constexpr float SMALLEST = 0.3f, LARGEST = 2;
  const float way = at.x - before.x;
  // Updated before the early return, so movement made until then never enters the angle or scale.
  before = at;
  if (!target || !step.KeepOnceMoved(at - pressedAt)) return;
  if (mode == Move) {
    const Vec3 place = Vec3(at + offset, target->Position().z);
    target->SetPosition(HandControl::Snaps() ? HandControl::SnapToGrid(place, 0.1f) : place);
  } else if (mode == Turn) {
    // The sum stays unrounded: 0.1 units to the right add -1 degree, which rounding to steps of 5
    // would lose each time.
    turned += way * DEGREES;
    target->SetAngle(HandControl::Snaps() ? RoundToStep(turned, 5) : turned);
  } else {
    // Clamping the sum itself lets a drag back from a limit act at once.
    scaled = Clamp(scaled + way * GROWTH, SMALLEST, LARGEST);
    target->SetLocalScale(HandControl::Snaps() ? RoundToStep(scaled, 0.05f) : scaled);
  }
  thing.Write(Tool().level, target);
}
