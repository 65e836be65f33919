#include "tools/pathtool/FakeHolderController.h"

#include "engine/input/Input.h"
#include "gameplay/balls/CoreInputController.h"

FIELDS_OF(FakeHolderController)

void FakeHolderController::Start() { startScale = object->LocalScale(); }

void FakeHolderController::Update() {
  constexpr int RIGHT = -1;
  constexpr float GROWTH = 0.01f;  // for each pixel
  Vec2 now = CoreInputController::GetMousePosition(), way = now - std::exchange(pointer, now);
  if (const Touch* right = Input::FindTouch(RIGHT); right && !right->down) object->SetPosition(object->Position() + Vec3(way));

  const Touch* left = Input::FindTouch(0);
  if (!left) return;
  if (left->down) isScaling = Input::KeyHeld(eKey::Z);
  if (!isScaling) return;
  float grown = (left->position.y - left->pressPosition.y) * GROWTH;
  object->SetLocalScale({startScale.x + grown, startScale.y + grown, startScale.z});
}
