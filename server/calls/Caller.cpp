#include "calls/Caller.h"

#include <arpa/inet.h>
#include <linux/inet_diag.h>
#include <linux/netlink.h>
#include <linux/sock_diag.h>
#include <pwd.h>
#include <sys/socket.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <map>
#include <mutex>
#include <vector>

static constexpr int64_t NOBODY = -1;
static constexpr int WAITS_FOR_CALLS = 0;  // in place of the other end's port

// Over this socket the kernel answers who holds a connection. It is open from the start: later, one caller may hold all
// files that this program may open, and just then we must find out who it is.
static const int KERNEL = ::socket(AF_NETLINK, SOCK_DGRAM | SOCK_CLOEXEC, NETLINK_SOCK_DIAG);

// Whose program holds the end `address`:`port` of a connection with the port `otherPort` of 127.0.0.1. This asks for one
// connection alone, since thousands have just ended where many play, and the list of all in /proc/net/tcp would take too
// long.
static int64_t UserAt(in_addr_t address, int port, int otherPort) {
  static std::mutex lock;
  static uint32_t number = 0;
  std::lock_guard guard(lock);

  struct {
    nlmsghdr head;
    inet_diag_req_v2 end;
  } question{};
  number++;
  question.head = {
      .nlmsg_len = sizeof question, .nlmsg_type = SOCK_DIAG_BY_FAMILY, .nlmsg_flags = NLM_F_REQUEST, .nlmsg_seq = number};
  question.end.sdiag_family = AF_INET;
  question.end.sdiag_protocol = IPPROTO_TCP;
  question.end.id = {.idiag_sport = htons(uint16_t(port)),
                     .idiag_dport = htons(uint16_t(otherPort)),
                     .idiag_src = {address},
                     .idiag_dst = {otherPort == WAITS_FOR_CALLS ? INADDR_ANY : htonl(INADDR_LOOPBACK)},
                     .idiag_cookie = {INET_DIAG_NOCOOKIE, INET_DIAG_NOCOOKIE}};
  if (::send(KERNEL, &question, sizeof question, 0) < 0) return NOBODY;

  struct {
    nlmsghdr head;
    inet_diag_msg end;
    char more[1024];
  } answer{};
  // The kernel has answered by now, so there is nothing to wait for.
  while (::recv(KERNEL, &answer, sizeof answer, MSG_DONTWAIT) > 0) {
    if (answer.head.nlmsg_seq != number) continue;  // of an earlier question
    // Where there is no such connection, the kernel may answer with a program that only waits for calls at this port.
    bool isConnection = answer.head.nlmsg_type == SOCK_DIAG_BY_FAMILY && answer.end.id.idiag_dport == htons(uint16_t(otherPort));
    // Without an inode no program holds this end any more. The kernel then tells a user who has nothing to do with it.
    bool isHeld = answer.end.idiag_inode != 0;
    return isConnection && isHeld ? int64_t(answer.end.idiag_uid) : NOBODY;
  }
  return NOBODY;
}

int64_t UserOfServer(int port) { return UserAt(htonl(INADDR_LOOPBACK), port, WAITS_FOR_CALLS); }

std::string LoginOf(int64_t user) {
  if (user == NOBODY) return "";
  passwd entry{}, *found = nullptr;
  std::vector<char> text(1 << 16);
  int error = ::getpwuid_r(uid_t(user), &entry, text.data(), text.size(), &found);
  if (found) return found->pw_name;
  bool isUnknown = error == 0 || error == ENOENT || error == ESRCH;
  return isUnknown ? "#" + std::to_string(user) : "";
}

std::string LoginOfCaller(const std::string& address, int port, int ownPort) {
  return LoginOf(UserAt(::inet_addr(address.c_str()), port, ownPort));
}

void EndCallsOfBusiest(int ownPort) {
  constexpr int MOST_FILES = 1024;  // that this program may have open
  std::map<int64_t, std::vector<int>> connections;  // by user
  for (int file = 0; file < MOST_FILES; file++) {
    sockaddr_in caller{};
    socklen_t size = sizeof caller;
    bool isConnection = ::getpeername(file, reinterpret_cast<sockaddr*>(&caller), &size) == 0 && caller.sin_family == AF_INET;
    if (isConnection) connections[UserAt(caller.sin_addr.s_addr, ntohs(caller.sin_port), ownPort)].push_back(file);
  }
  auto busiest = std::ranges::max_element(connections, {}, [](const auto& each) { return each.second.size(); });
  if (busiest == connections.end()) return;
  std::fprintf(stderr, "user %s held %zu connections, which are ended to make room\n", std::to_string(busiest->first).c_str(),
               busiest->second.size());
  for (int file : busiest->second) ::shutdown(file, SHUT_RDWR);
}
