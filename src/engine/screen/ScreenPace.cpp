#include "engine/screen/ScreenPace.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

namespace {
constexpr int SLOWEST_RATE = 50;  // pictures a second; with a slower screen the game keeps its own pace

double SecondsNow() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

void SleepUntil(double moment) {
  const double seconds = moment - SecondsNow();
  if (seconds > 0) std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

// In pictures a second; 0 if the system can't tell.
int RateOf(SDL_Window* window, int screen) {
  SDL_DisplayMode mode{};
  if (SDL_GetCurrentDisplayMode(screen, &mode) == 0 && mode.refresh_rate > 0) return mode.refresh_rate;
  return SDL_GetWindowDisplayMode(window, &mode) == 0 ? mode.refresh_rate : 0;
}

// Drawing into the next picture waits until the driver has room for it.
void WaitForRoom() {
  glEnable(GL_SCISSOR_TEST);
  glScissor(0, 0, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glFinish();
}
}  // namespace

void ScreenPace::Begin(SDL_Window* window) { KeepToScreen(window, SDL_GetWindowDisplayIndex(window)); }

void ScreenPace::ShowAndWait(SDL_Window* window) {
  FollowScreen(window);
  if (pace.IsByScreen()) glFinish();  // What the graphics card still has to do belongs to the frame's work.
  pace.OnDrawn(SecondsNow());
  SDL_GL_SwapWindow(window);
  SleepUntil(pace.PlanRequest(SecondsNow()));
  if (!pace.IsByScreen()) return;
  const double requested = SecondsNow();
  WaitForRoom();
  SleepUntil(pace.PlanFrame(requested, SecondsNow()));
}

// The player may move the window to another screen, or set this one to fewer pictures a second. The system tells the game
// only of the first. With every second picture of 144 the game would then have every second one of 60.
void ScreenPace::FollowScreen(SDL_Window* window) {
  const int screenNow = SDL_GetWindowDisplayIndex(window);
  const bool mayBeFastAgain = isRateMeasured && pace.IsUnheld();
  if (screenNow != screen || mayBeFastAgain) return KeepToScreen(window, screenNow);

  const double slowerFrame = pace.SlowerFrame();
  if (picturesPerFrame == 1 || slowerFrame == 0) return;
  const double measuredRate = picturesPerFrame / slowerFrame;
  if (measuredRate < SLOWEST_RATE) return;
  isRateMeasured = true;
  KeepTo(int(std::lround(measuredRate)));
}

void ScreenPace::KeepToScreen(SDL_Window* window, int newScreen) {
  screen = newScreen;
  isRateMeasured = false;
  KeepTo(RateOf(window, screen));
}

// The game shows 60 frames a second, or some more where the screen's pictures can't be shared out otherwise.
void ScreenPace::KeepTo(int picturesPerSecond) {
  constexpr int FRAMES_PER_SECOND = 60;
  const int rate = picturesPerSecond + 1;  // Systems say 59 where they mean 59.94.
  picturesPerFrame = std::max(1, rate / FRAMES_PER_SECOND);
  const bool canFollow = picturesPerSecond >= SLOWEST_RATE && SDL_GL_SetSwapInterval(picturesPerFrame) == 0;
  if (canFollow) return pace.FollowScreen(double(picturesPerFrame) / picturesPerSecond);
  SDL_GL_SetSwapInterval(0);  // The driver doesn't wait for the screen.
  pace.KeepOwnPace();
}
