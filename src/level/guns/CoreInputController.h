// CoreInputController.h: turns the player's touches into what the gun does. A touch on the gun swaps its two balls, and one
// on a free holder moves the gun there. With any other touch the player aims, and shoots by lifting the finger.
#pragma once
#include "engine/scene/Component.h"

class BaseGun;

class CoreInputController : public Component {
  FIELDS(CoreInputController)
  // Where the first finger is in the world, and where it has come down. Within a frame it may move far.
  static Vec3 GetMousePosition();
  static Vec3 GetPressPosition();

  void OnEnable() override { touch = eTouch::None; }
  void Update() override;
  void PlaceGun(Object* holder);  // moves the gun to another holder
  void BeginAim() { touch = eTouch::Aiming; }  // The finger that is down will shoot.

 private:
  static bool IsLevelTouchable();
  void BeginTouch(bool isLevelTouchable);
  void EndTouch(BaseGun* aimingGun);
  void Press(Vec2 finger);
  void CheckMouseDown(Vec2 finger);
  bool IsOnGun(Vec2 finger) const;
  Object* CheckChangeShootPosition(Vec2 finger) const;

  // What the finger that is down does.
  enum class eTouch {
    None,    // nothing to the level
    Early,   // It came down just before play began, and counts as soon as play begins.
    OnGun,   // It has swapped the balls or moved the gun, so it doesn't aim.
    Aiming,  // It shoots when it is lifted.
  };
  eTouch touch = eTouch::None;
  float gunRestsUntil = 0;  // Until then another touch on the gun is ignored.
};
