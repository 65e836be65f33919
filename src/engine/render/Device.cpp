#include "engine/render/Device.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <dlfcn.h>

#include <fstream>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/render/Batch.h"
#include "engine/render/DeviceSession.h"
#include "engine/render/Pages.h"
#include "engine/render/ScreenPace.h"
#include "engine/render/Sprite.h"

namespace {
constexpr Int2 USUAL_SIZE = {540, 960};  // of the window, and of the frame without one

SDL_Window* window = nullptr;  // may be hidden
SDL_GLContext context = nullptr;
bool isVisible = false;
bool hasFailed = false;  // No window could be opened. It isn't tried again with each drawing.
int openedCount = 0;
ScreenPace pace;

Res<Texture> shownFrame;
Int2 wantedFrameSize;  // 0, 0: as large as the window

// ---- Sizes

// What the screen has for the inside of a window; 0, 0 if the system can't tell.
Int2 RoomOnScreen() {
  constexpr int TITLE_HEIGHT = 40, LEAST_SIDE = 100;
  SDL_Rect room{};
  const bool isKnown = SDL_GetDisplayUsableBounds(0, &room) == 0;
  if (!isKnown || room.w < LEAST_SIDE || room.h < LEAST_SIDE + TITLE_HEIGHT) return {};
  return {room.w, room.h - TITLE_HEIGHT};
}

// The size that was asked for, or the usual one, which takes the same part of every screen. Where there is less room, the window
// gets smaller in the same shape.
Int2 FittedSize(Int2 asked) {
  constexpr int HEIGHT_OF_COMMON_SCREEN = 1080;
  const Int2 room = RoomOnScreen();
  const bool isUsual = asked.x == 0;
  const Int2 size = isUsual ? USUAL_SIZE : asked;
  if (room.x == 0) return size;
  const float wantedScale = isUsual ? std::max(1.0f, float(room.y) / HEIGHT_OF_COMMON_SCREEN) : 1;
  const float scale = std::min({wantedScale, float(room.x) / float(size.x), float(room.y) / float(size.y)});
  return {int(float(size.x) * scale), int(float(size.y) * scale)};
}

Int2 PixelsOfWindow() {
  Int2 pixels;
  SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
  return pixels;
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

// When the player logs out, the window system X11 may end before the game. Its library then calls this function, and ends the
// program as soon as the function returns.
int SaveWithoutScreen(void*) {
  isVisible = false;  // There is no window left that could be hidden.
  Engine::SayGoodbye();
  return 0;
}

void SaveWhenScreenIsLost() {
  using Handler = int (*)(void*);
  auto setHandler = reinterpret_cast<Handler (*)(Handler)>(dlsym(RTLD_DEFAULT, "XSetIOErrorHandler"));
  if (setHandler) setHandler(&SaveWithoutScreen);
}

void SetHints(const char* title, bool isForPlayer) {
  if (!isForPlayer) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  SDL_SetHint(SDL_HINT_APP_NAME, title);  // The desktop's list of volumes shows it,
  if (isForPlayer) setenv("SDL_VIDEO_X11_WMCLASS", title, 0);  // and its list of windows.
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

bool LogFailure() {
  Log::Error(std::string("No picture: ") + SDL_GetError());
  return false;
}

bool TryToOpen(Int2 size, const char* title, bool isForPlayer) {
  SetHints(title, isForPlayer);
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return LogFailure();
  if (isForPlayer && IsScreenMissing()) {
    SDL_SetError("there is no screen for a window");
    return LogFailure();
  }
  AskForOpenGl();
  if (isForPlayer) size = FittedSize(size);
  if (!OpenWindow(size, title) && !OpenWithoutChip(size, title)) {
    LogFailure();
    if (isForPlayer) Device::Tell("This computer can't show Rollix: its graphics driver doesn't know OpenGL ES 3.");
    return false;
  }
  if (isForPlayer) {
    pace.Begin(window);
    SaveWhenScreenIsLost();
  }
  if (const GLubyte* name = glGetString(GL_RENDERER)) DeviceInfo::SetGraphics(reinterpret_cast<const char*>(name));
  return true;
}

bool OpenOnce(Int2 size, const char* title, bool isForPlayer) {
  if (context) return true;
  if (hasFailed) return false;
  hasFailed = !TryToOpen(size, title, isForPlayer);
  if (hasFailed) return false;
  isVisible = isForPlayer;
  openedCount++;
  return true;
}

// ---- After the computer has slept

void DrawAnewAfterSleep() {
  constexpr double LEAST_SECONDS = 1;
  static double sleptBefore = Clock::Slept();
  const double slept = Clock::Slept();
  const bool hasJustSlept = slept - sleptBefore > LEAST_SECONDS;
  sleptBefore = slept;
  if (hasJustSlept) Device::SendAnew();
}
constexpr int BEFORE_CAMERAS = -1;
Engine::Step drawAnewAfterSleep(ePhase::Draw, &DrawAnewAfterSleep, BEFORE_CAMERAS);
}  // namespace

int DeviceSession() { return context ? openedCount : 0; }

// ---- The window

bool Device::Open(Int2 size, const char* title) { return OpenOnce(size, title, true); }
bool Device::OpenHidden() { return OpenOnce({16, 16}, "", false); }

void Device::Hide() {
  if (isVisible) SDL_HideWindow(window);
}

void Device::Close() {
  shownFrame = nullptr;
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  context = nullptr;
  window = nullptr;
  isVisible = hasFailed = false;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

SDL_Window* Device::Window() { return isVisible ? window : nullptr; }

void Device::Tell(const char* message) {
  Log::Error(message);
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Rollix", message, nullptr);
}

void Device::SetIcon(const Sprite& picture) {
  if (!isVisible) return;
  constexpr int SIDE = 128;
  const Res<Texture> icon = Texture::Target(SIDE, SIDE);
  const Rect bounds = picture.Bounds();
  const float scale = 2 / std::max(bounds.width, bounds.height);
  // Upside down, since SDL expects the highest row first.
  const Affine view{scale, 0, 0, -scale, -bounds.Center().x * scale, bounds.Center().y * scale};
  const Color transparent(0, 0, 0, 0);
  Batch::Begin(icon, view, &transparent);
  Batch::Draw(picture, Affine(), Color());
  Batch::End();
  std::vector<uint8_t> pixels = icon->Read();
  if (pixels.empty()) return;
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), SIDE, SIDE, 32, SIDE * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

void Device::SetWindowSize(Int2 size) {
  constexpr int LEAST_SIDE = 100;
  if (!isVisible) return SetFrameSize(size);
  // SDL measures windows in units of the desktop, which may have several pixels each.
  const Int2 pixels = PixelsOfWindow(), room = RoomOnScreen();
  Int2 units;
  SDL_GetWindowSize(window, &units.x, &units.y);
  if (pixels.x > 0 && pixels.y > 0) size = {size.x * units.x / pixels.x, size.y * units.y / pixels.y};
  if (room.x > 0) size = {std::min(size.x, room.x), std::min(size.y, room.y)};
  SDL_RestoreWindow(window);
  SDL_SetWindowSize(window, std::max(size.x, LEAST_SIDE), std::max(size.y, LEAST_SIDE));
  SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

Int2 Device::ScreenSize() {
  constexpr Int2 COMMON_SCREEN = {1920, 1080};
  const Int2 room = isVisible ? RoomOnScreen() : Int2();
  return room.x > 0 ? room : COMMON_SCREEN;
}

// ---- The frame

Int2 Device::FrameSize() {
  if (wantedFrameSize.x > 0) return wantedFrameSize;
  const Int2 size = isVisible ? PixelsOfWindow() : USUAL_SIZE;
  return {std::max(1, size.x), std::max(1, size.y)};
}

void Device::SetFrameSize(Int2 size) { wantedFrameSize = size; }

const Res<Texture>& Device::Frame() {
  const Int2 size = FrameSize();
  const bool fits = shownFrame && shownFrame->Width() == size.x && shownFrame->Height() == size.y;
  if (!fits) shownFrame = Texture::Target(size.x, size.y);
  return shownFrame;
}

void Device::Show() {
  if (!isVisible || !shownFrame) return;
  const Int2 pixels = PixelsOfWindow();
  const bool isSameSize = shownFrame->Width() == pixels.x && shownFrame->Height() == pixels.y;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, shownFrame->UseAsTarget());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glDisable(GL_SCISSOR_TEST);
  glBlitFramebuffer(0, 0, shownFrame->Width(), shownFrame->Height(), 0, 0, pixels.x, pixels.y, GL_COLOR_BUFFER_BIT,
                    isSameSize ? GL_NEAREST : GL_LINEAR);
  pace.ShowAndWait(window);
}

void Device::SendAnew() {
  Texture::LetGoAll();
  Pages::SendAgain();
  Batch::ForgetFrame();
}

std::string Device::Capture() { return shownFrame ? shownFrame->ToPng() : ""; }

bool Device::CaptureTo(const std::string& file) {
  const std::string png = Capture();
  std::ofstream out(file, std::ios::binary);
  out.write(png.data(), std::streamsize(png.size()));
  return !png.empty() && out.good();
}
