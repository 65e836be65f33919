#include "engine/screen/ScreenLight.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <dlfcn.h>

#include "engine/core/Engine.h"
#include "engine/screen/GameWindow.h"

// All who keep the screen lit share one light. When the last of them lets go, this has expired.
static std::weak_ptr<void> sharedLight;

ScreenLight KeepScreenLight() {
  ScreenLight light = sharedLight.lock();
  if (light) return light;
  light = std::make_shared<char>();
  sharedLight = light;
  return light;
}

// SDL 2.26 asks X11 itself to keep the screen lit where no desktop answers, and later forgets to take that back. So this
// does it.
static void LetScreenGoDark(SDL_Window* window) {
  SDL_EnableScreenSaver();
  SDL_SysWMinfo system;
  SDL_VERSION(&system.version);
  const bool isX11 = SDL_GetWindowWMInfo(window, &system) && system.subsystem == SDL_SYSWM_X11;
  if (!isX11) return;
  auto suspend = reinterpret_cast<void (*)(Display*, int)>(dlsym(RTLD_DEFAULT, "XScreenSaverSuspend"));
  if (suspend) suspend(system.info.x11.display, 0);
}

static void UpdateScreenLight() {
  SDL_Window* window = GameWindow::Handle();
  if (!window) return;
  const bool isGameSeen = !Engine::Left();  // It isn't while it is minimised, or while the screen is locked.
  const bool shallBeLit = !sharedLight.expired() && isGameSeen;
  const bool isLit = !SDL_IsScreenSaverEnabled();
  if (shallBeLit == isLit) return;
  if (shallBeLit) SDL_DisableScreenSaver();
  else LetScreenGoDark(window);
}
static Engine::Step updateScreenLight(ePhase::EndOfFrame, &UpdateScreenLight);
