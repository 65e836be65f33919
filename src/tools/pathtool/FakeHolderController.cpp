// FakeHolderController.cpp: moves and scales a trial picture over the gun's place.
#include "tools/pathtool/FakeHolderController.h"

#include "engine/input/Input.h"
#include "level/guns/CoreInputController.h"

// Movement is added frame by frame, while the size is worked out anew from the scale at Start and
// the whole length of the drag.
FIELDS_OF(FakeHolderController)

void FakeHolderController::Start() { startScale = object->LocalScale(); }

void FakeHolderController::Update() {
  constexpr int RIGHT = -1;
  constexpr float GROWTH = 0.01f;  // For each pixel of the drag.
  const Vec2 now = CoreInputController::GetMousePosition();
  const Vec2 way = now - pointer;
  // Kept up to date without a button too, so a drag doesn't begin with a jump.
  pointer = now;
  const Touch* right = Input::FindTouch(RIGHT);
  if (right && !right->down) object->SetPosition(object->Position() + Vec3(way));

  const Touch* left = Input::FindTouch(0);
  if (!left) return;
  // Z counts only at the press, so releasing it later doesn't stop the scaling.
  if (left->down) isScaling = Input::KeyHeld(eKey::Z);
  if (!isScaling) return;
  // A difference of 50 pixels adds 0.5 to startScale, whatever size an earlier drag reached.
  float grown = (left->position.y - left->pressPosition.y) * GROWTH;
  object->SetLocalScale({startScale.x + grown, startScale.y + grown, startScale.z});
}
