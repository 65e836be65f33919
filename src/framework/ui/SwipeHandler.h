// SwipeHandler.h: notices when the player quickly moves a finger to the left or to the right, anywhere on the screen.
#pragma once
#include "engine/scene/Component.h"

class SwipeHandler : public Component {
  FIELDS(SwipeHandler)
  static inline constinit Event<bool> OnSwipe;  // True: to the right. Raised once for each touch.

  // Lengths in units of the interface, which is at least 1080 x 1920 units large; the time in seconds.
  float minimalSwipeLengthX = 200, maximumSwipeLengthY = 100, maximumSwipeTime = 0.7f;

  void OnEnable() override { isTouchDown = false; }
  void Update() override;

 private:
  bool isTouchDown = false;
  Vec2 firstTouchPos;
  double firstTouchTime = 0;
};
