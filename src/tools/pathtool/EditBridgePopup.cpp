// EditBridgePopup.cpp: keeps the bin above the chosen bridge, and deletes the bridge when the bin is pressed.
#include "tools/pathtool/EditBridgePopup.h"

#include "engine/input/Input.h"
#include "level/map/Adornments.h"
#include "tools/pathtool/MoveableManager.h"

FIELDS_OF(EditBridgePopup)

void EditBridgePopup::Show(AdornmentBrigde* chosen) {
  bridge = chosen;
  SetActive(bool(chosen));
  if (bridge) LateUpdate();
}

void EditBridgePopup::LateUpdate() {
  constexpr int RIGHT_BUTTON = -1;
  constexpr Vec3 ABOVE = {0, 1, 0};
  const Touch* right = Input::FindTouch(RIGHT_BUTTON);
  if (!bridge || !MoveableManager::I->selected || (right && right->down)) return SetActive(false);
  object->SetPosition(bridge->object->Position() + ABOVE);
}

void EditBridgePopup::OnWorldPress(Vec2) {
  SetActive(false);
  MoveableManager::I->Delete();
}
