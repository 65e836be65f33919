/*
 * Checks on real loopback connections that the other end of a line is matched to the local user
 * who holds it, and that a started server keeps its port, memory and answers to games. The tests
 * with a server process follow one path: start it on a port, call until it listens, send raw HTTP
 * text and judge the raw answer. Line plays either role, as it has its socket from the start and
 * becomes a listener or a caller later.
 */
#include <arpa/inet.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <vector>

#include "calls/Caller.h"
#include "support/Bed.h"
#include "support/ServerProcess.h"

namespace {
// One end of a connection within this machine.
struct Line {
  int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  // Port 0 lets the kernel choose a free port, so tests need no fixed one. Port() writes the
  // chosen one back here.
  sockaddr_in own{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
  ~Line() { Close(); }
  // The exchange leaves -1 behind, so the destructor after an explicit Close() can't close a
  // descriptor number that was given out again meanwhile.
  void Close() { ::close(std::exchange(socket, -1)); }
  // Works once the socket is bound or connected. A caller's port must be read before Close(),
  // which gives up the socket.
  int Port() {
    socklen_t size = sizeof own;
    ::getsockname(socket, reinterpret_cast<sockaddr*>(&own), &size);
    return ntohs(own.sin_port);
  }
  bool Call(int port) {
    sockaddr_in to = own;
    to.sin_port = htons(uint16_t(port));
    return ::connect(socket, reinterpret_cast<sockaddr*>(&to), sizeof to) == 0;
  }
  // Nobody accepts here: the kernel completes up to about five waiting calls by itself, which is
  // enough for Call() to succeed.
  void Answer() { ::bind(socket, reinterpret_cast<sockaddr*>(&own), sizeof own), ::listen(socket, 5); }
  // Without MSG_NOSIGNAL, sending to a closed connection would end the whole test program by
  // SIGPIPE.
  void Send(const std::string& text) const { ::send(socket, text.data(), text.size(), MSG_NOSIGNAL); }
  std::string HearRecord() const {  // one answer, which ends with its JSON record
    std::string heard;
    char part[1000];
    for (ssize_t size; !heard.ends_with('}') && (size = ::recv(socket, part, sizeof part, 0)) > 0;)
      heard.append(part, size_t(size));
    return heard;
  }
  std::string HearAll() const {  // until the other end closes
    std::string heard;
    char part[1000];
    for (ssize_t size; (size = ::recv(socket, part, sizeof part, 0)) > 0;) heard.append(part, size_t(size));
    return heard;
  }
};
}  // namespace

TEST(Caller, IsKnownWhileHeHoldsTheLine) {
  Line server, caller, other;
  server.Answer(), other.Answer();
  const std::string self = LoginOf(::getuid());
  EXPECT_FALSE(self.empty());
  EXPECT_EQ(UserOfServer(server.Port()), int64_t(::getuid()));
  ASSERT_TRUE(caller.Call(server.Port()));
  int port = caller.Port();
  EXPECT_EQ(LoginOfCaller("127.0.0.1", port, server.Port()), self);
  // A caller is known by both ports of the connection, so the right port with the wrong server
  // gives nobody.
  EXPECT_EQ(LoginOfCaller("127.0.0.1", port, other.Port()), "") << "he has called somebody else";
  EXPECT_EQ(LoginOfCaller("127.0.0.1", other.Port(), server.Port()), "") << "who only waits for calls there hasn't called";
  caller.Close();
  EXPECT_EQ(LoginOfCaller("127.0.0.1", port, server.Port()), "");
  EXPECT_EQ(UserOfServer(port), -1);

  // Somebody holds all files that the server may have. Nobody is taken for somebody else meanwhile.
  Line late;
  // The connection must stand before the files run out, since it needs a descriptor itself.
  ASSERT_TRUE(late.Call(server.Port()));
  std::vector<int> files;
  rlimit before{}, few{};
  ::getrlimit(RLIMIT_NOFILE, &before);
  // Only the soft limit sinks to 100. The hard one stays, or the old limit couldn't be restored
  // without privileges.
  few = {100, before.rlim_max};
  ::setrlimit(RLIMIT_NOFILE, &few);
  for (int file; (file = ::open("/dev/null", O_RDONLY | O_CLOEXEC)) >= 0;) files.push_back(file);
  // The result is kept and judged only after the files are free again. An empty login is fine
  // then, a wrong one isn't.
  std::string login = LoginOfCaller("127.0.0.1", late.Port(), server.Port());
  for (int file : files) ::close(file);
  ::setrlimit(RLIMIT_NOFILE, &before);
  EXPECT_TRUE(login == self || login.empty()) << login;
}

// Its browser tells where it comes from, and sends after its refused call what looks like another one.
TEST(Caller, APageInABrowserIsNoGame) {
  // Gives 20000 to 39999, so that test processes side by side seldom meet: process 45678 takes
  // port 25678.
  int port = 20000 + ::getpid() % 20000;
  ServerProcess server(port, Bed::NewDataFolder() + "/server.db");
  auto call = [&](const std::string& head, const std::string& body) {
    Line line;
    // The server needs time to start: 600 tries with 50 ms between them are about 30 seconds.
    for (int i = 0; i < 600 && !line.Call(port); i++) ::usleep(50000);
    // Head and body go apart, so the server can refuse the head before the body arrives and might
    // be read as a new request.
    line.Send("POST /user-guest/create HTTP/1.1\r\nHost: 127.0.0.1\r\n" + head + "\r\n\r\n");
    ::usleep(200000);
    line.Send(body);
    return line.HearAll();
  };
  // This complete request travels as a body. Were it taken for a call of its own, its answer would
  // bring an accessToken.
  const std::string own = "POST /user-guest/create HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Length: 2\r\n\r\n{}";
  EXPECT_NE(call("Content-Length: 2", "{}").find("accessToken"), std::string::npos);
  // Each head ends where the length is appended. In the second it lands in X-Length, so only the
  // chunked encoding tells of a body.
  for (const char* head : {"Origin: http://page.example\r\nContent-Length: ", "Transfer-Encoding: chunked\r\nX-Length: "}) {
    std::string heard = call(head + std::to_string(own.size()), own);
    EXPECT_TRUE(heard.starts_with("HTTP/1.1 403")) << heard;
    EXPECT_EQ(heard.find("accessToken"), std::string::npos) << heard;
  }
  server.Kill();
}

// A head without an end would take all memory. Bodies may be long, also several over one connection.
TEST(Caller, AnEndlessHeadIsBrokenOff) {
  int port = 20000 + ::getpid() % 20000;
  ServerProcess server(port, Bed::NewDataFolder() + "/server.db");
  Line line;
  for (int i = 0; i < 600 && !line.Call(port); i++) ::usleep(50000);
  const std::string body = R"({"more": ")" + std::string(100000, 'x') + "\"}";
  for (int i = 0; i < 5; i++) {  // more calls the library takes over no connection
    line.Send("POST /user-guest/create HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
              body);
    // The connection stays open for the next round, so waiting for its end, as HearAll() does,
    // would hang.
    std::string answer = line.HearRecord();
    EXPECT_TRUE(answer.starts_with("HTTP/1.1 200")) << i << ": " << answer;
  }

  Line endless;
  ASSERT_TRUE(endless.Call(port));
  bool isOver = false;
  // The text has no line break, so the head never ends. A failing send shows that the server has
  // hung up.
  for (int i = 0; i < 1000 && !isOver; i++) isOver = ::send(endless.socket, body.data(), body.size(), MSG_NOSIGNAL) < 0;
  EXPECT_TRUE(isOver) << "it has taken 100 MB";
  server.Kill();
}

TEST(Caller, AServerThatStandsByTakesOver) {
  Line first;
  first.Answer();
  int port = first.Port();
  int messages[2];
  ASSERT_EQ(::pipe2(messages, O_CLOEXEC), 0);
  // The child gets the writing end. The test closes its own copy next, or read() would wait
  // forever if the server ended without a word.
  ServerProcess server(port, Bed::NewDataFolder() + "/server.db", "--stand-by", messages[1]);
  ::close(messages[1]);
  char letter;
  EXPECT_EQ(::read(messages[0], &letter, 1), 1) << "it has ended, and never said that the port is taken";
  first.Close();
  Line line;
  bool isServed = false;
  for (int i = 0; i < 600 && !isServed; i++) {
    // Only the server can answer now, since the first holder has closed the port.
    isServed = line.Call(port);
    if (!isServed) ::usleep(50000);
  }
  EXPECT_TRUE(isServed);
  server.Kill();
  ::close(messages[0]);
}
