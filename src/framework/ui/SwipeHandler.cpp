#include "framework/ui/SwipeHandler.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(SwipeHandler, minimalSwipeLengthX, maximumSwipeLengthY, maximumSwipeTime)

void SwipeHandler::Update() {
  if (Input::PointerDown() && !isTouchDown) {
    isTouchDown = true;
    firstTouchPos = Input::PointerPosition();
    firstTouchTime = Clock::Time();
  }
  if (!isTouchDown) return;
  Vec2 way = (Input::PointerPosition() - firstTouchPos) / Canvas::Of(object)->ScaleFactor();
  bool late = Clock::Time() - firstTouchTime >= double(maximumSwipeTime);
  if (late || std::abs(way.y) > maximumSwipeLengthY || !Input::PointerHeld()) {
    isTouchDown = false;
  } else if (std::abs(way.x) > minimalSwipeLengthX) {
    isTouchDown = false;
    OnSwipe(way.x > 0);
  }
}
