// LocalServer.cpp: a small web server on a socket.
#include "support/LocalServer.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

// Reads until the head and the announced body are there, since a request can arrive in pieces. If
// the client closes early, returns what came so far, which may be nothing.
static std::string Receive(int client) {
  std::string request;
  char buffer[4096];
  while (true) {
    ssize_t got = ::recv(client, buffer, sizeof buffer, 0);
    if (got <= 0) return request;
    request.append(buffer, size_t(got));
    size_t end = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
    if (end == request.npos) continue;
    // 16 is the length of "Content-Length: ". If the words are missing, `length` is npos and so
    // never below `end`. With `end` at 100 and a body of 20, the request is complete at 124 bytes.
    size_t body = length < end ? std::stoul(request.substr(length + 16)) : 0;
    if (request.size() >= end + 4 + body) return request;
  }
}

// Waits until either this client sends another request, or a new one connects. Returns true for the first.
static bool IsNext(int client, int door) {
  pollfd both[] = {{client, POLLIN, 0}, {door, POLLIN, 0}};
  ::poll(both, 2, -1);
  // Also set when the client hangs up. Receive then returns an empty text, which ends the
  // connection.
  return both[0].revents;
}

static int BindTo(const std::string& path) {
  int socket = ::socket(AF_UNIX, SOCK_STREAM, 0);
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  // The last byte stays 0, as the address was zeroed, so the path is terminated.
  path.copy(address.sun_path, sizeof address.sun_path - 1);
  ::bind(socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
  return socket;
}

// The port is left at 0, so the system picks a free one, and getsockname tells which.
static int BindToPort(int& port) {
  int socket = ::socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  ::bind(socket, reinterpret_cast<sockaddr*>(&address), size);
  ::getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
  port = ntohs(address.sin_port);
  return socket;
}

LocalServer::LocalServer(std::function<std::string(const std::string&)> answer, const std::string& path) {
  socket = path.empty() ? BindToPort(port) : BindTo(path);
  ::listen(socket, 16);
  // The socket listens already, so clients can connect as soon as the constructor returns.
  thread = std::thread([this, answer = std::move(answer)] {
    for (int client; (client = ::accept(socket, nullptr, nullptr)) >= 0; ::close(client)) {
      std::string reply;
      // One thread serves one client at a time. So a kept connection is given up when another
      // client knocks, which would otherwise wait.
      do {
        std::string request = Receive(client);
        reply = request.empty() ? "" : answer(request);
        for (size_t sent = 0; sent < reply.size();) {
          // May take only a part of the reply. MSG_NOSIGNAL keeps a client that has gone from
          // ending the whole test with SIGPIPE.
          ssize_t step = ::send(client, reply.data() + sent, reply.size() - sent, MSG_NOSIGNAL);
          if (step <= 0) break;
          sent += size_t(step);
        }
      } while (reply.find("Connection: keep") != reply.npos && IsNext(client, socket));
    }
  });
}

LocalServer::~LocalServer() {
  ::shutdown(socket, SHUT_RDWR);
  ::close(socket);
  // The shutdown above wakes `accept`, which then fails and ends the thread's loop.
  thread.join();
}

std::string LocalServer::Address(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }

// `headers` needs "\r\n" after each of its lines, because the empty line that ends the head
// follows directly.
std::string LocalServer::Ok(const std::string& body, const std::string& headers) {
  return "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers + "\r\n" +
         body;
}
