#include "engine/input/Away.h"

#include <SDL.h>
#include <SDL_syswm.h>

#include "engine/core/Clock.h"

namespace {
double grabbedSince = -1;       // below 0: the keyboard is free
double slept = Clock::Slept();  // by the last frame
}  // namespace

// SDL tells of other windows, but not of programs that take the keyboard from all of them.
void Away::Take(const SDL_Event& event) {
#if defined(SDL_VIDEO_DRIVER_X11)
  const SDL_SysWMmsg* message = event.type == SDL_SYSWMEVENT ? event.syswm.msg : nullptr;
  if (!message || message->subsystem != SDL_SYSWM_X11) return;
  const XEvent& told = message->msg.x11.event;
  if (told.type == FocusOut && told.xfocus.mode == NotifyGrab) grabbedSince = Clock::RealTime();
  if (told.type == FocusIn) grabbedSince = -1;
#endif
}

bool Away::Now() {
  constexpr double MOMENT = 1;  // a volume key takes the keyboard, too
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);  // else it keeps them for itself
  double now = Clock::Slept();
  bool isBack = now - std::exchange(slept, now) > MOMENT;
  return isBack || (grabbedSince >= 0 && Clock::RealTime() - grabbedSince > MOMENT);
}
