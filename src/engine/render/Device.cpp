#include "engine/render/Device.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <dlfcn.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/render/Batch.h"
#include "engine/render/DeviceSession.h"
#include "engine/render/FramePace.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"

namespace {
SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
bool visible = false, failed = false;
int session = 0;
Int2 wantedSize;
Res<Texture> shown;
FramePace pace;
int screen = 0;  // that gives it
int each = 1;    // every so many of its pictures is one of ours
bool isTold = true;  // how many it shows a second, and not measured

// What the screen has beside the window's frame; none when nobody knows.
Int2 Room() {
  constexpr int TITLE = 40;
  SDL_Rect room{};
  if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w < 100 || room.h < 100 + TITLE) return {};
  return {room.w, room.h - TITLE};
}

// As large as asked for, or as there is room for, in the same shape. Who asks for nothing has the usual window, which takes the
// same part of every screen.
Int2 Fitted(Int2 size) {
  Int2 room = Room();
  constexpr int COMMON_SCREEN = 1080;
  float wish = 1;
  if (size.x == 0) {
    size = {540, 960};
    wish = std::max(1.0f, float(room.y) / COMMON_SCREEN);
  }
  if (room.x == 0) return size;
  float scale = std::min({wish, float(room.x) / float(size.x), float(room.y) / float(size.y)});
  return {int(float(size.x) * scale), int(float(size.y) * scale)};
}

// Pictures a second; 0 when nobody knows.
int RateOf(int display) {
  SDL_DisplayMode mode{};
  if (SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0) return mode.refresh_rate;
  return SDL_GetWindowDisplayMode(window, &mode) == 0 ? mode.refresh_rate : 0;
}

constexpr int SLOWEST = 50;

// Every picture of a usual screen, every second one of twice as fast ones: 60 a second or some more, none of them longer than others.
void KeepTo(int rate) {
  each = std::max(1, (rate + 1) / 60);  // 59 is 59.94
  bool keeps = rate >= SLOWEST && SDL_GL_SetSwapInterval(each) == 0;
  if (!keeps) SDL_GL_SetSwapInterval(0);
  pace.Set(keeps ? double(each) / rate : FramePace::OWN, keeps);
}

void KeepToScreen(int display) {
  screen = display;
  isTold = true;
  KeepTo(RateOf(screen));
}

// The window may go to another screen. And nobody tells when this one is set to fewer pictures a second: instead of every second one of
// 144 the game would have every second one of 60. Where it never has to wait, the screen may be as fast as before.
void FollowScreen() {
  int display = SDL_GetWindowDisplayIndex(window);
  if (display != screen || (!isTold && pace.IsAlone())) return KeepToScreen(display);
  double frame = pace.Longer();
  if (each == 1 || frame == 0 || each / frame < SLOWEST) return;
  isTold = false;
  KeepTo(int(std::lround(each / frame)));
}

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

void SleepUntil(double moment) {
  if (double left = moment - Now(); left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
}

bool OpenWindow(Int2 size, const char* title) {
  Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
  if (window) context = SDL_GL_CreateContext(window);
  if (!context && window) SDL_DestroyWindow(std::exchange(window, nullptr));
  return context;
}

// An old chip can't draw the game: the processor does.
bool OpenWithoutChip(Int2 size, const char* title) {
  constexpr const char* ONLY_SOFTWARE = "LIBGL_ALWAYS_SOFTWARE";
  Log::Warning(std::string("No picture by the graphics chip: ") + SDL_GetError());
  setenv(ONLY_SOFTWARE, "1", 1);
  bool opened = OpenWindow(size, title);
  unsetenv(ONLY_SOFTWARE);  // programs that the game starts may fare better
  return opened;
}

// Where the player logs out, X11 may end before the game. Its library then ends the program as soon as this returns.
int SaveWithoutScreen(void*) {
  visible = false;  // there is no window left to be hidden
  Engine::SayGoodbye();
  return 0;
}

void SaveWhenScreenIsLost() {
  using Handler = int (*)(void*);
  auto setHandler = reinterpret_cast<Handler (*)(Handler)>(dlsym(RTLD_DEFAULT, "XSetIOErrorHandler"));
  if (setHandler) setHandler(&SaveWithoutScreen);
}

bool Start(Int2 size, const char* title, bool show) {
  if (context) return true;
  if (failed) return false;
  if (!show) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  SDL_SetHint(SDL_HINT_APP_NAME, title);  // in the desktop's volumes
  if (show) setenv("SDL_VIDEO_X11_WMCLASS", title, 0);  // in its bar
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // ScreenLight keeps it away
  // Who writes Japanese or Chinese sees what he is about to choose.
  SDL_SetHint("SDL_IME_SHOW_UI", "1");
  SDL_SetHint("SDL_IME_INTERNAL_EDITING", "1");
  failed = true;
  auto fail = [] {
    Log::Error(std::string("No picture: ") + SDL_GetError());
    return false;
  };
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return fail();
  // Without a screen a window would open where nobody sees it, unless that is asked for.
  if (show && !SDL_GetHint(SDL_HINT_VIDEODRIVER) && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
    SDL_SetError("there is no screen for a window");
    return fail();
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  if (show) size = Fitted(size);
  if (!OpenWindow(size, title) && !OpenWithoutChip(size, title)) {
    fail();
    if (show) Device::Tell("This computer can't show Rollix: its graphics driver doesn't know OpenGL ES 3.");
    return false;
  }
  if (show) {
    KeepToScreen(SDL_GetWindowDisplayIndex(window));
    SaveWhenScreenIsLost();
  }
  if (const GLubyte* name = glGetString(GL_RENDERER)) DeviceInfo::SetGraphics(reinterpret_cast<const char*>(name));
  visible = show;
  failed = false;
  session++;
  return true;
}

void LookForSleep() {
  constexpr double MOMENT = 1;
  static double slept = Clock::Slept();
  double now = Clock::Slept();
  if (now - std::exchange(slept, now) > MOMENT) Device::SendAnew();
}
Engine::Step lookForSleep(ePhase::Draw, &LookForSleep, -1);
}  // namespace

int DeviceSession() { return context ? session : 0; }

bool Device::Open(Int2 size, const char* title) { return Start(size, title, true); }
bool Device::OpenHidden() { return Start({16, 16}, "", false); }
void Device::Tell(const char* message) {
  Log::Error(message);
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Rollix", message, nullptr);
}
SDL_Window* Device::Window() { return visible ? window : nullptr; }

void Device::SetIcon(const Sprite& picture) {
  if (!visible) return;
  constexpr int SIDE = 128;
  Res<Texture> drawn = Texture::Target(SIDE, SIDE);
  Rect bounds = picture.Bounds();
  float scale = 2 / std::max(bounds.width, bounds.height);
  Color nothing(0, 0, 0, 0);
  // Upside down: pictures of the desktop begin with their highest row.
  Batch::Begin(drawn, {scale, 0, 0, -scale, -bounds.Center().x * scale, bounds.Center().y * scale}, &nothing);
  Batch::Draw(picture, Affine(), Color());
  Batch::End();
  std::vector<uint8_t> pixels = drawn->Read();
  if (pixels.empty()) return;
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), SIDE, SIDE, 32, SIDE * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

void Device::Hide() {
  if (visible) SDL_HideWindow(window);
}

void Device::Close() {
  shown = nullptr;
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  context = nullptr;
  window = nullptr;
  visible = failed = false;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Device::SetWindowSize(Int2 size) {
  if (!visible) return SetFrameSize(size);
  Int2 room = Room(), units, pixels;
  SDL_GetWindowSize(window, &units.x, &units.y);
  SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
  if (pixels.x > 0 && pixels.y > 0) size = {size.x * units.x / pixels.x, size.y * units.y / pixels.y};
  if (room.x > 0) size = {std::min(size.x, room.x), std::min(size.y, room.y)};
  SDL_RestoreWindow(window);
  SDL_SetWindowSize(window, std::max(size.x, 100), std::max(size.y, 100));
  SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

Int2 Device::ScreenSize() {
  Int2 room = visible ? Room() : Int2();
  return room.x > 0 ? room : Int2{1920, 1080};
}

Int2 Device::FrameSize() {
  if (wantedSize.x > 0) return wantedSize;
  Int2 size{540, 960};
  if (visible) SDL_GL_GetDrawableSize(window, &size.x, &size.y);
  return {std::max(1, size.x), std::max(1, size.y)};
}

void Device::SetFrameSize(Int2 size) { wantedSize = size; }

const Res<Texture>& Device::Frame() {
  Int2 size = FrameSize();
  if (!shown || shown->Width() != size.x || shown->Height() != size.y) shown = Texture::Target(size.x, size.y);
  return shown;
}

void Device::SendAnew() {
  Texture::LetGoAll();
  Batch::ForgetFrame();
}

void Device::Show() {
  if (!visible || !shown) return;
  int width, height;
  SDL_GL_GetDrawableSize(window, &width, &height);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, shown->UseAsTarget());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glDisable(GL_SCISSOR_TEST);
  glBlitFramebuffer(0, 0, shown->Width(), shown->Height(), 0, 0, width, height, GL_COLOR_BUFFER_BIT,
                    shown->Width() == width && shown->Height() == height ? GL_NEAREST : GL_LINEAR);
  FollowScreen();
  if (pace.ByScreen()) glFinish();  // work of the graphics card is work, too
  pace.Drawn(Now());
  SDL_GL_SwapWindow(window);
  SleepUntil(pace.Due(Now()));
  if (!pace.ByScreen()) return;
  double asked = Now();
  glEnable(GL_SCISSOR_TEST);
  glScissor(0, 0, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);  // touches the next picture: this waits until there is room for it
  glFinish();
  SleepUntil(pace.Begin(asked, Now()));
}

std::string Device::Capture() { return shown ? shown->ToPng() : ""; }

bool Device::CaptureTo(const std::string& file) {
  std::string png = Capture();
  std::ofstream out(file, std::ios::binary);
  out.write(png.data(), std::streamsize(png.size()));
  return !png.empty() && out.good();
}
