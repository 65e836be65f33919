/*
 * Answers questions about the device from system files, environment variables, SDL and calls to
 * the operating system, and names the app. The id is worked out once and kept, and the graphics
 * name is whatever was stored last; texts from files and environment variables are read anew at
 * each call. Where a source is missing, a fallback text or an empty result takes its place.
 */
#include "engine/core/DeviceInfo.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>

#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/net/Connection.h"

#ifndef ROLLIX_VERSION
#define ROLLIX_VERSION "1.0.0"
#endif

namespace {
std::string graphicsName = "Unknown";

// A file that can't be opened leaves the line empty, which callers take as not found.
std::string FirstLine(const char* path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);
  return line;
}

// The system's setting, such as "en_US.UTF-8" or "de_DE@euro", as language and country: {"en", "US"}.
struct Locale {
  std::string language, country;
};
Locale ReadLocale() {
  // The first variable that is set and not empty decides alone: with LC_ALL=C the result is empty,
  // even if LANG names a language.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    if (!value || !*value) continue;
    // "de_DE@euro" becomes "de_DE" here, then "de" and "DE". Without a dot or an at sign,
    // find_first_of gives npos and the whole name stays.
    const std::string name = std::string(value).substr(0, std::string_view(value).find_first_of(".@"));
    const std::vector<std::string> parts = Text::Split(name, '_');
    const bool isLanguage = parts[0].size() == 2;  // "C" and "POSIX" are none
    if (!isLanguage) return {};
    return {parts[0], parts.size() > 1 ? parts[1] : ""};
  }
  return {};
}
}  // namespace

// ---- The device

std::string DeviceInfo::Id() {
  static const std::string id = [] {
    std::string machine = FirstLine("/etc/machine-id");
    if (machine.empty()) machine = FirstLine("/var/lib/dbus/machine-id");
    if (machine.empty()) {
      // Zeroed, and its last byte is never handed out, so the text is terminated even if a long
      // name is cut.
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
  // A line such as "model name : ABC" gives "ABC". The first match ends the search, so further
  // cores aren't read.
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
    // An interface may have no address, so the pointer is checked before the family is read.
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

bool DeviceInfo::Online() { return Connection::IsThere(); }

// ---- The game

std::string DeviceInfo::AppVersion() { return ROLLIX_VERSION; }
std::string DeviceInfo::AppName() { return "Rollix"; }
std::string DeviceInfo::AppId() { return "game.rollix"; }
