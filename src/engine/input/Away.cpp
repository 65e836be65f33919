#include "engine/input/Away.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <dbus/dbus.h>

#include <atomic>
#include <thread>

#include "engine/core/Clock.h"

namespace {
double grabbedSince = -1;       // below 0: the keyboard is free
double slept = Clock::Slept();  // by the last frame
std::atomic<bool> isLocked = false;

// Some desktops lock the screen without a word to the window, but all tell it on the session's bus. This waits there, on a thread of its
// own: a bus may answer late, or never.
void ListenToDesktop() {
  DBusConnection* bus = dbus_bus_get_private(DBUS_BUS_SESSION, nullptr);
  if (!bus) return;
  dbus_connection_set_exit_on_disconnect(bus, false);
  dbus_bus_add_match(bus, "type='signal',member='ActiveChanged'", nullptr);
  while (dbus_connection_read_write(bus, -1))
    while (DBusMessage* message = dbus_connection_pop_message(bus)) {
      const char* from = dbus_message_get_interface(message);
      dbus_bool_t now;
      if (from && std::string_view(from).ends_with(".ScreenSaver") &&
          dbus_message_get_args(message, nullptr, DBUS_TYPE_BOOLEAN, &now, DBUS_TYPE_INVALID))
        isLocked = now;
      dbus_message_unref(message);
    }
  isLocked = false;
  dbus_connection_close(bus);
  dbus_connection_unref(bus);
}

// Through a locked screen nobody reaches the window. So the signal came from another session of the same user, or its end was missed.
bool ShowsThatSomebodyIsHere(const SDL_Event& event) {
  return event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN || (event.type == SDL_KEYDOWN && !event.key.repeat);
}
}  // namespace

// SDL tells of other windows, but not of programs that take the keyboard from all of them.
void Away::Take(const SDL_Event& event) {
  if (ShowsThatSomebodyIsHere(event)) isLocked = false;
#if defined(SDL_VIDEO_DRIVER_X11)
  const SDL_SysWMmsg* message = event.type == SDL_SYSWMEVENT ? event.syswm.msg : nullptr;
  if (!message || message->subsystem != SDL_SYSWM_X11) return;
  const XEvent& told = message->msg.x11.event;
  if (told.type == FocusOut && told.xfocus.mode == NotifyGrab) grabbedSince = Clock::RealTime();
  if (told.type == FocusIn) grabbedSince = -1;
#endif
}

bool Away::IsScreenLocked() {
  static bool listens = false;
  if (!std::exchange(listens, true)) std::thread(&ListenToDesktop).detach();
  return isLocked;
}

bool Away::Now() {
  constexpr double MOMENT = 1;  // a volume key takes the keyboard, too
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);  // else it keeps them for itself
  double now = Clock::Slept();
  bool isBack = now - std::exchange(slept, now) > MOMENT;
  return isBack || (grabbedSince >= 0 && Clock::RealTime() - grabbedSince > MOMENT);
}
