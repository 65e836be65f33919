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
std::string graphicsName = "Unknown";
std::string ownClipboard;  // used while there is no window
int vibrationCount = 0;

std::string FirstLine(const char* path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);
  return line;
}

// The system's setting, such as "en_US.UTF-8", as language and country: {"en", "US"}.
struct Locale {
  std::string language, country;
};
Locale ReadLocale() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (!value || !*value) continue;
    const std::vector<std::string> parts = Text::Split(Text::Split(value, '.')[0], '_');
    const bool isLanguage = parts[0].size() == 2;  // "C" and "POSIX" are none
    if (!isLanguage) return {};
    return {parts[0], parts.size() > 1 ? parts[1] : ""};
  }
  return {};
}

// One of the system's tables of routes. It has a line for each, and these columns tell what we need.
struct RouteTable {
  const char* path;
  size_t destination;      // column
  size_t interfaceName;    // column
  size_t flags;            // column, in hexadecimal digits
  const char* everywhere;  // the destination of a route that leads out of the local network
};
constexpr RouteTable IPV4_ROUTES = {"/proc/net/route", 1, 0, 3, "00000000"};
constexpr RouteTable IPV6_ROUTES = {"/proc/net/ipv6_route", 0, 9, 8, "00000000000000000000000000000000"};

bool HasRouteOut(const RouteTable& table) {
  constexpr long USABLE = 1, REFUSES = 0x200;
  std::ifstream file(table.path);
  for (std::string line; std::getline(file, line);) {
    std::istringstream words(line);
    const std::vector<std::string> columns(std::istream_iterator<std::string>(words), {});
    if (columns.size() <= std::max({table.destination, table.interfaceName, table.flags})) continue;
    const bool staysHere = columns[table.interfaceName] == "lo";
    if (staysHere || columns[table.destination] != table.everywhere) continue;
    const long flags = std::strtol(columns[table.flags].c_str(), nullptr, 16);
    if ((flags & USABLE) && !(flags & REFUSES)) return true;
  }
  return false;
}

// True if a program on this machine waits for connections at 127.0.0.1 and this port.
bool IsPortOpen(int port) {
  constexpr const char* LISTENS = "0A";
  char wanted[16];
  std::snprintf(wanted, sizeof wanted, "0100007F:%04X", unsigned(port));
  std::ifstream file("/proc/net/tcp");
  for (std::string line; std::getline(file, line);) {
    std::string number, localAddress, remoteAddress, state;
    std::istringstream(line) >> number >> localAddress >> remoteAddress >> state;
    if (localAddress == wanted && state == LISTENS) return true;
  }
  return false;
}

// What counts is the way to the game's server. That may be a tunnel, or a server on this very machine.
bool IsConnected() {
  if (!Tunnel::Path().empty()) return Tunnel::IsOpen();
  if (HasRouteOut(IPV4_ROUTES) || HasRouteOut(IPV6_ROUTES)) return true;
  return Http::PortHere() != 0 && IsPortOpen(Http::PortHere());
}
}  // namespace

// ---- The device

std::string DeviceInfo::Id() {
  static const std::string id = [] {
    std::string machine = FirstLine("/etc/machine-id");
    if (machine.empty()) machine = FirstLine("/var/lib/dbus/machine-id");
    if (machine.empty()) {
      char host[256] = "";
      ::gethostname(host, sizeof host - 1);
      machine = host;
    }
    // A hash, since the machine's own id should not leave the machine.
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

std::string DeviceInfo::Graphics() { return graphicsName; }
void DeviceInfo::SetGraphics(const std::string& name) { graphicsName = name; }
int DeviceInfo::MemoryMegabytes() { return SDL_GetSystemRAM(); }

std::string DeviceInfo::System() {
  utsname info{};
  ::uname(&info);
  return std::string(info.sysname) + " " + info.release;
}

std::string DeviceInfo::Language() {
  const std::string language = ReadLocale().language;
  return language.empty() ? "en" : language;
}
std::string DeviceInfo::Country() { return ReadLocale().country; }

std::vector<std::string> DeviceInfo::LocalAddresses() {
  std::vector<std::string> addresses;
  ifaddrs* list = nullptr;
  if (::getifaddrs(&list) != 0) return addresses;
  for (const ifaddrs* at = list; at; at = at->ifa_next) {
    const bool isIpv4 = at->ifa_addr && at->ifa_addr->sa_family == AF_INET;
    const bool isUp = at->ifa_flags & IFF_UP;
    const bool isThisDevice = at->ifa_flags & IFF_LOOPBACK;
    if (!isIpv4 || !isUp || isThisDevice) continue;
    char text[INET_ADDRSTRLEN];
    ::inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(at->ifa_addr)->sin_addr, text, sizeof text);
    addresses.push_back(text);
  }
  ::freeifaddrs(list);
  return addresses;
}

// Menus ask this every frame, and the system may take longer than a frame to answer. So it is asked once a second, on another
// thread. Only when nothing has asked for some seconds, the last answer is too old, and the game waits for a new one.
bool DeviceInfo::Online() {
  constexpr double FRESH_SECONDS = 1, TOO_OLD_SECONDS = 3;
  if (Http::Offline()) return false;
  if (Http::Faked()) return true;
  static double lastAsked = -TOO_OLD_SECONDS;
  static std::atomic<bool> isOnline = false;
  const double now = Clock::SinceStart();
  const double age = now - lastAsked;
  if (age < FRESH_SECONDS) return isOnline;
  lastAsked = now;
  if (age < TOO_OLD_SECONDS) Worker::Run([] { isOnline = IsConnected(); });
  else isOnline = IsConnected();
  return isOnline;
}

// ---- The game

std::string DeviceInfo::AppVersion() { return ROLLIX_VERSION; }
std::string DeviceInfo::AppName() { return "Rollix"; }
std::string DeviceInfo::AppId() { return "game.rollix"; }

// ---- What the game may ask of the device

// Without a window the game uses a clipboard of its own: a test must not change what a person has copied.
void DeviceInfo::SetClipboard(const std::string& text) {
  if (Device::Window()) SDL_SetClipboardText(text.c_str());
  else ownClipboard = text;
}
std::string DeviceInfo::Clipboard() {
  if (!Device::Window()) return ownClipboard;
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

// Lets the desktop open a file or an address with its usual program. Does nothing without a window.
static bool OpenOnDesktop(const std::string& what) {
  if (!Device::Window()) return true;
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

void DeviceInfo::Vibrate(float strength, float seconds) {
  vibrationCount++;
  Log::Info(Text::Format("vibrates {0:0.##} for {1:0.##} s", strength, seconds));
  if (!Device::Window()) return;
  static const bool canUsePads = SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0;
  if (!canUsePads) return;
  const auto power = Uint16(std::clamp(strength, 0.0f, 1.0f) * 65535);
  for (int i = 0; i < SDL_NumJoysticks(); i++)
    if (SDL_GameController* pad = SDL_GameControllerOpen(i)) SDL_GameControllerRumble(pad, power, power, Uint32(seconds * 1000));
}
int DeviceInfo::VibrationCount() { return vibrationCount; }
