// SwipeHandler.h: notices a quick move of the finger to the left or right, wherever it is.
#pragma once
#include "engine/scene/Component.h"

class SwipeHandler : public Component {
  FIELDS(SwipeHandler)
  static inline constinit Event<bool> OnSwipe;  // to the right? Once for each touch

  // In units of the interface, which has 1080 x 1920 of them or more, and in seconds.
  float minimalSwipeLengthX = 200, maximumSwipeLengthY = 100, maximumSwipeTime = 0.7f;

  void OnEnable() override { isTouchDown = false; }
  void Update() override;

 private:
  bool isTouchDown = false;
  Vec2 firstTouchPos;
  double firstTouchTime = 0;
};
