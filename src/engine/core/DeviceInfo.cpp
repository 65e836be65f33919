#include "engine/core/DeviceInfo.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>
#include <thread>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Worker.h"
#include "engine/data/Encoding.h"
#include "engine/net/Http.h"
#include "engine/net/Tunnel.h"
#include "engine/render/Device.h"

#ifndef ROLLIX_VERSION
#define ROLLIX_VERSION "1.0.0"
#endif

extern char** environ;

namespace {
std::string graphics = "Unknown", clipboard;
int vibrations = 0;

std::string FirstLine(const char* path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);
  return line;
}

// "en_US.UTF-8" to "en" and "US".
std::string Locale(int part) {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (!value || !*value) continue;
    std::string locale = Text::Split(value, '.')[0];
    std::vector<std::string> parts = Text::Split(locale, '_');
    if (parts[0].size() != 2) return "";
    return part < int(parts.size()) ? parts[size_t(part)] : "";
  }
  return "";
}

// Does the system know a way out? One line an entry, with these columns: where to, by which interface, what kind of way.
bool HasRoute(const char* table, size_t where, const char* everywhere, size_t interface, size_t kind) {
  constexpr int64_t USABLE = 1, REFUSES = 0x200;
  std::ifstream file(table);
  for (std::string line; std::getline(file, line);) {
    std::istringstream words(line);
    std::vector<std::string> columns(std::istream_iterator<std::string>(words), {});
    if (columns.size() <= std::max({where, interface, kind}) || columns[where] != everywhere || columns[interface] == "lo")
      continue;
    long flags = std::strtol(columns[kind].c_str(), nullptr, 16);
    if ((flags & USABLE) && !(flags & REFUSES)) return true;
  }
  return false;
}

// Does a program of this machine wait for callers there?
bool IsAnswered(int port) {
  constexpr const char* LISTENS = "0A";
  char address[16];
  std::snprintf(address, sizeof address, "0100007F:%04X", unsigned(port));
  std::ifstream file("/proc/net/tcp");
  for (std::string line, number, local, remote, state; std::getline(file, line);)
    if (std::istringstream(line) >> number >> local >> remote >> state && local == address && state == LISTENS) return true;
  return false;
}

// Who plays with another computer's server needs the way there.
bool IsConnected() {
  if (!Tunnel::Path().empty()) return Tunnel::IsOpen();
  return HasRoute("/proc/net/route", 1, "00000000", 0, 3) ||
         HasRoute("/proc/net/ipv6_route", 0, "00000000000000000000000000000000", 9, 8) ||
         (Http::PortHere() && IsAnswered(Http::PortHere()));
}
}  // namespace

std::string DeviceInfo::Id() {
  static const std::string id = [] {
    std::string machine = FirstLine("/etc/machine-id");
    if (machine.empty()) machine = FirstLine("/var/lib/dbus/machine-id");
    if (machine.empty()) {
      char host[256] = "";
      ::gethostname(host, sizeof host - 1);
      machine = host;
    }
    // The machine's own id stays with the machine.
    return Encoding::Sha256("rollix " + machine).substr(0, 32);
  }();
  return id;
}

std::string DeviceInfo::Model() {
  std::string name = FirstLine("/sys/devices/virtual/dmi/id/product_name");
  return name.empty() ? "Unknown" : name;
}

std::string DeviceInfo::Processor() {
  std::ifstream file("/proc/cpuinfo");
  for (std::string line; std::getline(file, line);)
    if (line.starts_with("model name") || line.starts_with("Hardware"))
      return std::string(Text::Trim(line.substr(line.find(':') + 1)));
  return "Unknown";
}

std::string DeviceInfo::Graphics() { return graphics; }
void DeviceInfo::SetGraphics(const std::string& name) { graphics = name; }
int DeviceInfo::MemoryMegabytes() { return SDL_GetSystemRAM(); }

std::string DeviceInfo::System() {
  utsname info{};
  ::uname(&info);
  return std::string(info.sysname) + " " + info.release;
}

std::string DeviceInfo::Language() {
  std::string language = Locale(0);
  return language.empty() ? "en" : language;
}
std::string DeviceInfo::Country() { return Locale(1); }

std::vector<std::string> DeviceInfo::LocalAddresses() {
  std::vector<std::string> addresses;
  ifaddrs* list = nullptr;
  if (::getifaddrs(&list) != 0) return addresses;
  for (ifaddrs* at = list; at; at = at->ifa_next) {
    if (!at->ifa_addr || at->ifa_addr->sa_family != AF_INET || !(at->ifa_flags & IFF_UP) || (at->ifa_flags & IFF_LOOPBACK))
      continue;
    char text[INET_ADDRSTRLEN];
    ::inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(at->ifa_addr)->sin_addr, text, sizeof text);
    addresses.push_back(text);
  }
  ::freeifaddrs(list);
  return addresses;
}

// Menus ask at every frame, so the system is asked once a second, beside the game: it may take longer than a frame. Only where nobody has
// asked for a while the game waits for the answer.
bool DeviceInfo::Online() {
  constexpr double FRESH = 1, OLD = 3;  // seconds
  if (Http::Offline() || Http::Faked()) return !Http::Offline();
  static double asked = -OLD;
  static std::atomic<bool> online = false;
  double now = Clock::SinceStart(), age = now - asked;
  if (age < FRESH) return online;
  asked = now;
  if (age < OLD) Worker::Run([] { online = IsConnected(); });
  else online = IsConnected();
  return online;
}

std::string DeviceInfo::AppVersion() { return ROLLIX_VERSION; }
std::string DeviceInfo::AppName() { return "Rollix"; }
std::string DeviceInfo::AppId() { return "game.rollix"; }

// Without a window the clipboard is the game's own: a test must not change what a person has copied.
void DeviceInfo::SetClipboard(const std::string& text) {
  if (Device::Window()) SDL_SetClipboardText(text.c_str());
  else clipboard = text;
}
std::string DeviceInfo::Clipboard() {
  if (!Device::Window()) return clipboard;
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

static bool OpenOnDesktop(const std::string& what) {
  if (!Device::Window()) return true;
  char program[] = "xdg-open";
  char* arguments[] = {program, const_cast<char*>(what.c_str()), nullptr};
  pid_t child;
  if (::posix_spawnp(&child, program, nullptr, nullptr, arguments, environ) != 0) return false;
  std::thread([child] { ::waitpid(child, nullptr, 0); }).detach();
  return true;
}

bool DeviceInfo::OpenAddress(const std::string& address) {
  if (!Text::StartsWith(address, "https://", true) && !Text::StartsWith(address, "http://", true) &&
      !Text::StartsWith(address, "mailto:", true)) {
    Log::Warning("only web pages and letters are opened");
    return false;
  }
  Log::Info("opens " + address.substr(0, address.find_first_of("?#")));
  return OpenOnDesktop(address);
}

bool DeviceInfo::ShowFile(const std::string& path) {
  std::error_code error;
  std::filesystem::path file = std::filesystem::canonical(path, error);
  if (error) return false;
  Log::Info("shows " + file.string());
  return OpenOnDesktop(file.parent_path().string());
}

void DeviceInfo::Vibrate(float strength, float seconds) {
  vibrations++;
  Log::Info(Text::Format("vibrates {0:0.##} for {1:0.##} s", strength, seconds));
  if (!Device::Window()) return;
  static bool ready = SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0;
  auto power = Uint16(std::clamp(strength, 0.0f, 1.0f) * 65535);
  for (int i = 0; ready && i < SDL_NumJoysticks(); i++)
    if (SDL_GameController* pad = SDL_GameControllerOpen(i)) SDL_GameControllerRumble(pad, power, power, Uint32(seconds * 1000));
}
int DeviceInfo::VibrationCount() { return vibrations; }
