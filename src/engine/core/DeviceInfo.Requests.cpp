// DeviceInfo.Requests.cpp: what the game may ask of the device.
#include "engine/core/DeviceInfo.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/screen/Device.h"

extern char** environ;

static std::string ownClipboard;  // used while there is no window

// Without a window the game uses a clipboard of its own: a test must not change what a person has copied.
void DeviceInfo::SetClipboard(const std::string& text) {
  if (Device::IsWindowSeen()) SDL_SetClipboardText(text.c_str());
  else ownClipboard = text;
}
std::string DeviceInfo::Clipboard() {
  if (!Device::IsWindowSeen()) return ownClipboard;
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

// Lets the desktop open a file or an address with its usual program. Does nothing without a window.
static bool OpenOnDesktop(const std::string& what) {
  if (!Device::IsWindowSeen()) return true;
  char program[] = "xdg-open";
  char* arguments[] = {program, const_cast<char*>(what.c_str()), nullptr};
  pid_t child;
  if (::posix_spawnp(&child, program, nullptr, nullptr, arguments, environ) != 0) return false;
  std::thread([child] { ::waitpid(child, nullptr, 0); }).detach();  // so that the system can forget the ended program
  return true;
}

bool DeviceInfo::OpenAddress(const std::string& address) {
  const auto beginsWith = [&](std::string_view scheme) { return Text::StartsWith(address, scheme, true); };
  if (!beginsWith("https://") && !beginsWith("http://") && !beginsWith("mailto:")) {
    Log::Warning("only web pages and letters are opened");
    return false;
  }
  Log::Info("opens " + address.substr(0, address.find_first_of("?#")));  // what follows may identify the player
  return OpenOnDesktop(address);
}

bool DeviceInfo::ShowFile(const std::string& path) {
  std::error_code error;
  std::filesystem::path file = std::filesystem::canonical(path, error);
  if (error) return false;
  Log::Info("shows " + file.string());
  return OpenOnDesktop(file.parent_path().string());
}

// A game pad is opened once, and stays open: closing it would end its shaking.
static SDL_GameController* OpenPad(int index) {
  SDL_GameController* open = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(index));
  return open ? open : SDL_GameControllerOpen(index);
}

static int vibrationCount = 0;
void DeviceInfo::Vibrate(float strength, float seconds) {
  vibrationCount++;
  Log::Info(Text::Format("vibrates {0:0.##} for {1:0.##} s", strength, seconds));
  if (!Device::IsWindowSeen()) return;
  static const bool canUsePads = SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0;
  if (!canUsePads) return;
  const auto power = Uint16(std::clamp(strength, 0.0f, 1.0f) * 65535);
  for (int i = 0; i < SDL_NumJoysticks(); i++)
    if (SDL_GameController* pad = OpenPad(i)) SDL_GameControllerRumble(pad, power, power, Uint32(seconds * 1000));
}
int DeviceInfo::VibrationCount() { return vibrationCount; }
