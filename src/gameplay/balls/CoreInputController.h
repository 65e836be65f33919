// CoreInputController.h: turns the first finger into what the gun does: a press on the gun swaps its balls, one near another
// holder moves it there, any other aims, and lifting fires.
#pragma once
#include "engine/scene/Component.h"

class CoreInputController : public Component {
  FIELDS(CoreInputController)
  // The finger's place in the world, and the one where it came down: within one frame it may go far.
  static Vec3 GetMousePosition();
  static Vec3 GetPressPosition();

  void OnEnable() override { isAim = false; }
  void Update() override;
  void PlaceGun(Object* holder);  // to another of its places
  void BeginAim() { isAim = true; }  // the finger that is down will shoot

 private:
  void Press(Vec2 finger);
  void CheckMouseDown(Vec2 finger);
  bool IsOnGun(Vec2 finger) const;
  Object* CheckChangeShootPosition(Vec2 finger) const;
  bool isAim = false;
  bool isEarly = false;    // it came down before play began, and counts as pressed then
  bool isOnGun = false;    // the finger has swapped its balls or moved it
  float gunRestsUntil = 0;  // takes no tap before, unless it shoots
};
