#include "Caller.h"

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

// Open from the start: who holds all files that this program may have must be found out, too.
static const int LINE = ::socket(AF_NETLINK, SOCK_DGRAM | SOCK_CLOEXEC, NETLINK_SOCK_DIAG);

// Whose program holds this end of a connection with that other port of 127.0.0.1; 0 when it waits for calls. The system is asked for this
// one alone: thousands have just ended where many play, and /proc/net/tcp lists them all.
static int64_t UserAt(in_addr_t address, int port, int other) {
  static std::mutex lock;
  static uint32_t number = 0;
  std::lock_guard guard(lock);
  struct {
    nlmsghdr head;
    inet_diag_req_v2 end;
  } question{};
  question.head = {
      .nlmsg_len = sizeof question, .nlmsg_type = SOCK_DIAG_BY_FAMILY, .nlmsg_flags = NLM_F_REQUEST, .nlmsg_seq = ++number};
  question.end.sdiag_family = AF_INET, question.end.sdiag_protocol = IPPROTO_TCP;
  question.end.id = {.idiag_sport = htons(uint16_t(port)),
                     .idiag_dport = htons(uint16_t(other)),
                     .idiag_src = {address},
                     .idiag_dst = {other ? htonl(INADDR_LOOPBACK) : INADDR_ANY},
                     .idiag_cookie = {INET_DIAG_NOCOOKIE, INET_DIAG_NOCOOKIE}};
  if (::send(LINE, &question, sizeof question, 0) < 0) return -1;

  struct {
    nlmsghdr head;
    inet_diag_msg end;
    char more[1024];
  } answer{};
  while (::recv(LINE, &answer, sizeof answer, MSG_DONTWAIT) > 0) {  // it is there already
    if (answer.head.nlmsg_seq != number) continue;
    // Else it is only somebody who waits for calls there; and without an inode nobody holds that end any more, and any user may stand here.
    bool isIt = answer.head.nlmsg_type == SOCK_DIAG_BY_FAMILY && answer.end.id.idiag_dport == htons(uint16_t(other));
    return isIt && answer.end.idiag_inode ? int64_t(answer.end.idiag_uid) : -1;
  }
  return -1;
}

int64_t UserOfServer(int port) { return UserAt(htonl(INADDR_LOOPBACK), port, 0); }

std::string LoginOf(int64_t user) {
  if (user < 0) return "";
  passwd entry{}, *found = nullptr;
  std::vector<char> text(1 << 16);
  int error = ::getpwuid_r(uid_t(user), &entry, text.data(), text.size(), &found);
  if (found) return found->pw_name;
  return error == 0 || error == ENOENT || error == ESRCH ? "#" + std::to_string(user) : "";  // else nobody can tell just now
}

std::string LoginOfCaller(const std::string& address, int port, int called) {
  return LoginOf(UserAt(::inet_addr(address.c_str()), port, called));
}

void EndCallsOfBusiest(int called) {
  constexpr int MOST_FILES = 1024;
  std::map<int64_t, std::vector<int>> calls;  // our ends, by user
  for (int file = 0; file < MOST_FILES; file++) {
    sockaddr_in caller{};
    socklen_t size = sizeof caller;
    if (::getpeername(file, reinterpret_cast<sockaddr*>(&caller), &size) == 0 && caller.sin_family == AF_INET)
      calls[UserAt(caller.sin_addr.s_addr, ntohs(caller.sin_port), called)].push_back(file);
  }
  auto busiest = std::ranges::max_element(calls, {}, [](const auto& each) { return each.second.size(); });
  if (busiest == calls.end()) return;
  std::fprintf(stderr, "user %s held %zu connections, which are ended to make room\n", std::to_string(busiest->first).c_str(),
               busiest->second.size());
  for (int file : busiest->second) ::shutdown(file, SHUT_RDWR);
}
