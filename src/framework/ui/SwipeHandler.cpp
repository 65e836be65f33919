/*
 * Follows one touch from its press and raises OnSwipe as soon as the way is long enough, without
 * waiting for the release.
 */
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
  // At a scale factor of 2, 500 pixels count as 250 units, which is more than the default 200.
  const Vec2 way = (Input::PointerPosition() - firstTouchPos) / Canvas::Of(object)->ScaleFactor();
  const bool isTooSlow = Clock::Time() - firstTouchTime >= double(maximumSwipeTime);
  const bool isTooSteep = std::abs(way.y) > maximumSwipeLengthY;
  const bool isNoSwipe = isTooSlow || isTooSteep || !Input::PointerHeld();
  const bool isSwipe = !isNoSwipe && std::abs(way.x) > minimalSwipeLengthX;
  // Either outcome ends the touch, so going on with the same one raises nothing more.
  if (isNoSwipe || isSwipe) isTouchDown = false;
  if (isSwipe) OnSwipe(way.x > 0);
}
