#include "engine/net/Connection.h"

#include <atomic>
#include <fstream>
#include <iterator>
#include <sstream>

#include "engine/core/Clock.h"
#include "engine/net/Http.h"
#include "engine/net/Tunnel.h"
#include "engine/routines/Worker.h"

namespace {
// One of the system's tables of routes, which has a line for each.
struct RouteTable {
  const char* path;
  size_t destinationColumn, interfaceColumn;
  size_t flagsColumn;      // hexadecimal digits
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
    if (columns.size() <= std::max({table.destinationColumn, table.interfaceColumn, table.flagsColumn})) continue;
    const bool staysHere = columns[table.interfaceColumn] == "lo";
    if (staysHere || columns[table.destinationColumn] != table.everywhere) continue;
    const long flags = std::strtol(columns[table.flagsColumn].c_str(), nullptr, 16);
    if ((flags & USABLE) && !(flags & REFUSES)) return true;
  }
  return false;
}

// True if a program on this machine waits for connections at this port.
bool IsPortOpen(int port) {
  constexpr const char* LISTENS = "0A";
  constexpr const char* ANY_ADDRESS = "00000000";
  constexpr const char* THIS_MACHINE = "0100007F";  // 127.0.0.1
  char portDigits[8];
  std::snprintf(portDigits, sizeof portDigits, ":%04hX", uint16_t(port));
  std::ifstream file("/proc/net/tcp");
  for (std::string line; std::getline(file, line);) {
    std::string number, localAddress, remoteAddress, state;
    std::istringstream(line) >> number >> localAddress >> remoteAddress >> state;
    const bool isReachable = localAddress == THIS_MACHINE + std::string(portDigits) ||
                             localAddress == ANY_ADDRESS + std::string(portDigits);
    if (isReachable && state == LISTENS) return true;
  }
  return false;
}

int portHere = 0;

// What counts is the way to the game's server. That may be a tunnel, or a server on this very machine.
bool FindOut() {
  if (!Tunnel::Path().empty()) return Tunnel::IsOpen();
  if (HasRouteOut(IPV4_ROUTES) || HasRouteOut(IPV6_ROUTES)) return true;
  return portHere != 0 && IsPortOpen(portHere);
}

// The system may take longer than a frame to answer. So it is asked once a second, on another thread. Only when nobody has
// wanted to know for some seconds, the last answer is too old, and the game waits for a new one.
class Watch {
 public:
  bool IsConnected() {
    constexpr double FRESH_SECONDS = 1, TOO_OLD_SECONDS = 3;
    const double now = Clock::SinceStart();
    const bool isFresh = lastAsked && now - *lastAsked < FRESH_SECONDS;
    if (isFresh) return isConnected;
    const bool isTooOld = !lastAsked || now - *lastAsked >= TOO_OLD_SECONDS;
    lastAsked = now;
    if (isTooOld) isConnected = FindOut();
    else Worker::Run([this] { isConnected = FindOut(); });
    return isConnected;
  }

 private:
  std::optional<double> lastAsked;
  std::atomic<bool> isConnected = false;
};
}  // namespace

bool Connection::IsThere() {
  if (Http::Offline()) return false;
  if (Http::Faked()) return true;
  static Watch watch;
  return watch.IsConnected();
}

void Connection::SetPortHere(int port) { portHere = port; }
