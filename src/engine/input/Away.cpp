#include "engine/input/Away.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <dbus/dbus.h>

#include <atomic>
#include <thread>

#include "engine/core/Clock.h"

namespace {
double grabbedSince = -1;             // when another program took the keyboard, by Clock::RealTime; negative while it is free
double sleptBefore = Clock::Slept();  // in the last frame
std::atomic<bool> isLocked = false;

// "org.freedesktop.ScreenSaver" and its likes tell with this signal whether the screen is locked.
void TakeSignal(DBusMessage* signal) {
  const char* sender = dbus_message_get_interface(signal);
  const bool isFromScreenSaver = sender && std::string_view(sender).ends_with(".ScreenSaver");
  dbus_bool_t isActive = false;
  const bool isReadable = dbus_message_get_args(signal, nullptr, DBUS_TYPE_BOOLEAN, &isActive, DBUS_TYPE_INVALID);
  if (isFromScreenSaver && isReadable) isLocked = isActive;
}

// Some desktops lock the screen without telling the window, but all tell it on the session's bus (D-Bus). This listens there on a
// thread of its own, since the bus may answer late, or never.
void ListenToDesktop() {
  DBusConnection* bus = dbus_bus_get_private(DBUS_BUS_SESSION, nullptr);
  if (!bus) return;
  dbus_connection_set_exit_on_disconnect(bus, false);
  dbus_bus_add_match(bus, "type='signal',member='ActiveChanged'", nullptr);
  constexpr int WITHOUT_END = -1;
  while (dbus_connection_read_write(bus, WITHOUT_END)) {
    while (DBusMessage* message = dbus_connection_pop_message(bus)) {
      TakeSignal(message);
      dbus_message_unref(message);
    }
  }
  isLocked = false;  // the connection is lost, and nothing would tell that the screen is unlocked
  dbus_connection_close(bus);
  dbus_connection_unref(bus);
}

// Nobody can touch the window through a locked screen. If it is touched, the signal came from another session of the same user,
// or the one that ends the lock was missed.
bool ShowsThatSomebodyIsHere(const SDL_Event& event) {
  const bool isKeyPress = event.type == SDL_KEYDOWN && !event.key.repeat;
  return event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN || isKeyPress;
}
}  // namespace

// SDL tells when another window gets the focus, but not when a program takes the keyboard from all windows, as a lock screen
// does. The window system's own messages tell that.
void Away::Take(const SDL_Event& event) {
  if (ShowsThatSomebodyIsHere(event)) isLocked = false;
#if defined(SDL_VIDEO_DRIVER_X11)
  const SDL_SysWMmsg* message = event.type == SDL_SYSWMEVENT ? event.syswm.msg : nullptr;
  if (!message || message->subsystem != SDL_SYSWM_X11) return;
  const XEvent& original = message->msg.x11.event;
  const bool isGrab = original.type == FocusOut && original.xfocus.mode == NotifyGrab;
  if (isGrab) grabbedSince = Clock::RealTime();
  if (original.type == FocusIn) grabbedSince = -1;
#endif
}

bool Away::IsScreenLocked() {
  static bool isListening = false;
  if (!isListening) std::thread(&ListenToDesktop).detach();
  isListening = true;
  return isLocked;
}

bool Away::Now() {
  constexpr double MOMENT = 1;  // seconds; a volume key takes the keyboard for a moment, too
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);  // otherwise SDL keeps the window system's messages for itself
  const double slept = Clock::Slept();
  const bool hasJustSlept = slept - sleptBefore > MOMENT;
  sleptBefore = slept;
  const bool isKeyboardTaken = grabbedSince >= 0 && Clock::RealTime() - grabbedSince > MOMENT;
  return hasJustSlept || isKeyboardTaken;
}
