// ScreenPace.h: puts drawn frames on the screen at its own pace, so that each is seen equally long: every picture of a usual
// screen is a frame, and every second one of a screen that is twice as fast. FramePace says when the next frame begins.
#pragma once
#include <SDL_video.h>

#include "engine/screen/FramePace.h"

class ScreenPace {
 public:
  // Takes the pace of the screen on which the window lies.
  void Begin(SDL_Window* window);
  // Shows what was drawn into the window, and waits until the next frame should begin.
  void ShowAndWait(SDL_Window* window);

 private:
  void FollowScreen(SDL_Window* window);
  void KeepToScreen(SDL_Window* window, int newScreen);
  void KeepTo(int picturesPerSecond);

  FramePace pace;
  int screen = 0;               // SDL's number of it
  int picturesPerFrame = 1;     // how many pictures of the screen show the same frame
  bool isRateMeasured = false;  // and not told by the system
};
