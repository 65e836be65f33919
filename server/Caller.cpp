#include "Caller.h"

#include <arpa/inet.h>
#include <pwd.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <map>
#include <vector>

// The system lists each connection from both ends, and who waits for one as called by nobody.
static int64_t UserIn(const char* list, const char* prefix, const std::string& address, int port, int called) {
  char ends[120];
  in_addr from{};
  ::inet_pton(AF_INET, address.c_str(), &from);
  in_addr_t to = called ? htonl(INADDR_LOOPBACK) : INADDR_ANY;
  std::snprintf(ends, sizeof ends, " %s%08X:%04X %s%08X:%04X ", prefix, from.s_addr, unsigned(port), prefix, to, unsigned(called));
  std::ifstream connections(list);
  for (std::string line; std::getline(connections, line);) {
    size_t at = line.find(ends);
    long user = -1, inode = 0;
    // Behind them: the state, queues, timers.
    if (at == line.npos || std::sscanf(line.c_str() + at, "%*s %*s %*s %*s %*s %*s %ld %*s %ld", &user, &inode) != 2) continue;
    if (inode) return user;  // else nobody holds that end any more, and any user may stand there
  }
  return -1;
}

int64_t UserOfServer(int port) { return UserIn("/proc/net/tcp", "", "127.0.0.1", port, 0); }

std::string LoginOf(int64_t user) {
  if (user < 0) return "";
  passwd entry{}, *found = nullptr;
  std::vector<char> text(1 << 16);
  ::getpwuid_r(uid_t(user), &entry, text.data(), text.size(), &found);
  return found ? found->pw_name : "#" + std::to_string(user);
}

std::string LoginOfCaller(const std::string& address, int port, int called) {
  int64_t user = UserIn("/proc/net/tcp", "", address, port, called);
  if (user < 0) user = UserIn("/proc/net/tcp6", "0000000000000000FFFF0000", address, port, called);  // ::ffff:127.0.0.1
  return LoginOf(user);
}

void EndCallsOfBusiest(int called) {
  constexpr int MOST_FILES = 1024;
  std::map<unsigned, int> ours;  // our ends, by the caller's port
  for (int file = 0; file < MOST_FILES; file++) {
    sockaddr_in caller{};
    socklen_t size = sizeof caller;
    if (::getpeername(file, reinterpret_cast<sockaddr*>(&caller), &size) == 0 && caller.sin_family == AF_INET)
      ours[ntohs(caller.sin_port)] = file;
  }
  std::map<long, std::vector<int>> calls;  // by user
  for (const char* list : {"/proc/net/tcp", "/proc/net/tcp6"}) {
    std::ifstream connections(list);
    for (std::string line; std::getline(connections, line);) {
      unsigned from = 0, to = 0;
      long user = -1;
      constexpr const char* FORM = " %*d: %*[^:]:%X %*[^:]:%X %*s %*s %*s %*s %ld";
      if (std::sscanf(line.c_str(), FORM, &from, &to, &user) == 3 && int(to) == called && ours.contains(from))
        calls[user].push_back(ours[from]);
    }
  }
  auto busiest = std::ranges::max_element(calls, {}, [](const auto& each) { return each.second.size(); });
  if (busiest == calls.end()) return;
  std::fprintf(stderr, "user %ld held %zu connections, which are ended to make room\n", busiest->first, busiest->second.size());
  for (int file : busiest->second) ::shutdown(file, SHUT_RDWR);
}
