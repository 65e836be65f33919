#include "engine/screen/GameWindow.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <dlfcn.h>

#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/screen/Device.h"
#include "engine/screen/DeviceSession.h"
#include "engine/screen/ScreenPace.h"

namespace {
enum class eState : uint8_t {
  Closed,
  Failed,  // No window could be opened. It isn't tried again with each drawing.
  Offscreen,
  Seen,
  Hidden,  // after the player has seen it
};
eState state = eState::Closed;
SDL_Window* window = nullptr;  // not in the first two states
SDL_GLContext context = nullptr;
int openedCount = 0;
bool isDrawnByProcessor = false;
ScreenPace pace;

// ---- Sizes. SDL measures windows in units of the desktop, which may have several pixels each.

// What the screen has for the inside of a window; 0, 0 if the system can't tell.
Int2 RoomOnScreen() {
  constexpr int TITLE_HEIGHT = 40, LEAST_SIDE = 100;
  SDL_Rect room{};
  const bool isKnown = SDL_GetDisplayUsableBounds(0, &room) == 0;
  if (!isKnown || room.w < LEAST_SIDE || room.h < LEAST_SIDE + TITLE_HEIGHT) return {};
  return {room.w, room.h - TITLE_HEIGHT};
}

// The size that was asked for, or the usual one, which takes the same part of every screen. Where there is less room, the
// window gets smaller in the same shape.
Int2 FittedSize(Int2 asked) {
  constexpr int HEIGHT_OF_COMMON_SCREEN = 1080;
  const Int2 room = RoomOnScreen();
  const bool isUsual = asked.x == 0;
  const Int2 size = isUsual ? Device::USUAL_SIZE : asked;
  if (room.x == 0) return size;
  const float wantedScale = isUsual ? std::max(1.0f, float(room.y) / HEIGHT_OF_COMMON_SCREEN) : 1;
  const float scale = std::min({wantedScale, float(room.x) / float(size.x), float(room.y) / float(size.y)});
  return {int(float(size.x) * scale), int(float(size.y) * scale)};
}

Int2 SizeInUnits() {
  Int2 units;
  SDL_GetWindowSize(window, &units.x, &units.y);
  return units;
}

// ---- Opening

bool OpenWindow(Int2 size, const char* title) {
  const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
  if (!window) return false;
  context = SDL_GL_CreateContext(window);
  if (context) return true;
  SDL_DestroyWindow(window);
  window = nullptr;
  return false;
}

// For computers whose graphics chip is too old for the game: the processor draws.
bool OpenWithoutChip(Int2 size, const char* title) {
  constexpr const char* ONLY_SOFTWARE = "LIBGL_ALWAYS_SOFTWARE";
  Log::Warning(std::string("No picture by the graphics chip: ") + SDL_GetError());
  setenv(ONLY_SOFTWARE, "1", 1);
  const bool isOpen = OpenWindow(size, title);
  unsetenv(ONLY_SOFTWARE);  // Programs that the game starts may well use the chip.
  return isOpen;
}

// When the player logs out, the window system X11 may end before the game. Its library then calls this function, and ends
// the program as soon as the function returns.
int SaveWithoutScreen(void*) {
  state = eState::Hidden;  // There is no window left that could be hidden.
  Engine::SayGoodbye();
  return 0;
}

void SaveWhenScreenIsLost() {
  using Handler = int (*)(void*);
  auto setHandler = reinterpret_cast<Handler (*)(Handler)>(dlsym(RTLD_DEFAULT, "XSetIOErrorHandler"));
  if (setHandler) setHandler(&SaveWithoutScreen);
}

void SetHints(const char* title) {
  SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  SDL_SetHint(SDL_HINT_APP_NAME, title);  // The desktop's list of volumes shows it.
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // ScreenLight keeps the screen lit when that is needed.
  // Players who write Japanese or Chinese see the words from which they choose.
  SDL_SetHint("SDL_IME_SHOW_UI", "1");
  SDL_SetHint("SDL_IME_INTERNAL_EDITING", "1");
}

void AskForOpenGl() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

// Without a screen SDL would open the window where nobody sees it. That is fine only if somebody has asked for it.
bool IsScreenMissing() {
  const bool isChosen = SDL_GetHint(SDL_HINT_VIDEODRIVER);
  return !isChosen && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
}

bool Fail() {
  Log::Error(std::string("No picture: ") + SDL_GetError());
  state = eState::Failed;
  return false;
}

void Succeed(eState as) {
  state = as;
  openedCount++;
  const GLubyte* name = glGetString(GL_RENDERER);
  if (!name) return;
  const std::string renderer = reinterpret_cast<const char*>(name);
  DeviceInfo::SetGraphics(renderer);
  isDrawnByProcessor = false;
  for (const char* software : {"llvmpipe", "softpipe", "SwiftShader"})
    if (renderer.find(software) != std::string::npos) isDrawnByProcessor = true;
}
}  // namespace

int DeviceSession() { return context ? openedCount : 0; }

bool GameWindow::Open(Int2 size, const char* title) {
  if (state == eState::Offscreen) Close();  // Something was drawn before the game had its window.
  if (state != eState::Closed) return state != eState::Failed;
  SetHints(title);
  setenv("SDL_VIDEO_X11_WMCLASS", title, 0);  // The desktop's list of windows shows it.
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail();
  if (IsScreenMissing()) {
    SDL_SetError("there is no screen for a window");
    return Fail();
  }
  AskForOpenGl();
  size = FittedSize(size);
  if (!OpenWindow(size, title) && !OpenWithoutChip(size, title)) {
    Fail();
    Device::Tell("This computer can't show Rollix: its graphics driver doesn't know OpenGL ES 3.");
    return false;
  }
  pace.Begin(window);
  SaveWhenScreenIsLost();
  Succeed(eState::Seen);
  return true;
}

bool GameWindow::OpenOffscreen() {
  if (state != eState::Closed) return state != eState::Failed;
  constexpr Int2 SMALL = {16, 16};  // Nothing is drawn into the window itself.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SetHints("");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail();
  AskForOpenGl();
  if (!OpenWindow(SMALL, "") && !OpenWithoutChip(SMALL, "")) return Fail();
  Succeed(eState::Offscreen);
  return true;
}

void GameWindow::Hide() {
  if (state != eState::Seen) return;
  state = eState::Hidden;
  SDL_HideWindow(window);
}

void GameWindow::Close() {
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  context = nullptr;
  window = nullptr;
  SDL_ResetHint(SDL_HINT_VIDEODRIVER);  // The next window may be one that the player sees.
  state = eState::Closed;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

SDL_Window* GameWindow::Handle() { return state == eState::Seen ? window : nullptr; }

Int2 GameWindow::PixelSize() {
  Int2 pixels;
  if (state == eState::Seen || state == eState::Hidden) SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
  return pixels;
}

void GameWindow::SetPixelSize(Int2 size) {
  constexpr int LEAST_SIDE = 100;
  if (!Handle()) return;
  const Int2 pixels = PixelSize(), units = SizeInUnits(), room = RoomOnScreen();
  if (pixels.x > 0 && pixels.y > 0) size = {size.x * units.x / pixels.x, size.y * units.y / pixels.y};
  if (room.x > 0) size = {std::min(size.x, room.x), std::min(size.y, room.y)};
  SDL_RestoreWindow(window);
  SDL_SetWindowSize(window, std::max(size.x, LEAST_SIDE), std::max(size.y, LEAST_SIDE));
  SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

Int2 GameWindow::RoomInPixels() {
  if (!Handle()) return {};
  const Int2 pixels = PixelSize(), units = SizeInUnits(), room = RoomOnScreen();
  if (units.x <= 0 || units.y <= 0) return room;
  return {room.x * pixels.x / units.x, room.y * pixels.y / units.y};
}

void GameWindow::SetIcon(uint8_t* rgba, int side) {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(rgba, side, side, 32, side * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

void GameWindow::ShowAndWait() { pace.ShowAndWait(window); }
bool GameWindow::IsDrawnByProcessor() { return isDrawnByProcessor; }
