// LocalServer.h: a web server on this computer, whose answers a test determines.
#pragma once
#include <functional>
#include <string>
#include <thread>

class LocalServer {
 public:
  // `answer` gets the whole text of a request, and returns the whole text of the reply ("HTTP/1.1 200 OK\r\n…"). An empty reply
  // closes the connection. Otherwise it stays open for the next request only if the reply has the line "Connection:
  // keep-alive".
  explicit LocalServer(std::function<std::string(const std::string& request)> answer) : LocalServer(std::move(answer), "") {}
  // Listens at a socket file instead of a port. The file stays when the server ends.
  LocalServer(std::function<std::string(const std::string& request)> answer, const std::string& path);
  ~LocalServer();
  std::string Address(const std::string& path = "/") const;
  static std::string Ok(const std::string& body, const std::string& headers = "");

 private:
  int socket = -1, port = 0;
  std::thread thread;
};
