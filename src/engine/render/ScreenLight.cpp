#include "engine/render/ScreenLight.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <dlfcn.h>

#include "engine/core/Engine.h"
#include "engine/render/Device.h"

static std::weak_ptr<void> kept;

ScreenLight KeepScreenLight() {
  ScreenLight light = kept.lock();
  if (!light) kept = light = std::make_shared<char>();
  return light;
}

// SDL 2.26 forgets it where it has asked the window system itself, since no desktop answers.
static void LetGoDark(SDL_Window* window) {
  SDL_EnableScreenSaver();
  SDL_SysWMinfo system;
  SDL_VERSION(&system.version);
  if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return;
  auto suspend = reinterpret_cast<void (*)(Display*, int)>(dlsym(RTLD_DEFAULT, "XScreenSaverSuspend"));
  if (suspend) suspend(system.info.x11.display, 0);
}

// A game that nobody sees needs none: it is minimised, or the screen is locked.
static void Step() {
  SDL_Window* window = Device::Window();
  if (!window) return;
  bool isLit = !kept.expired() && !Engine::Left();
  if (isLit != SDL_IsScreenSaverEnabled()) return;
  if (isLit) SDL_DisableScreenSaver();
  else LetGoDark(window);
}
static Engine::Step step(ePhase::EndOfFrame, &Step);
