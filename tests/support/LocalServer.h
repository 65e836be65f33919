// LocalServer.h: a web server on this machine that answers as a test says.
#pragma once
#include <functional>
#include <string>
#include <thread>

class LocalServer {
 public:
  // Takes a whole request, gives a whole reply ("HTTP/1.1 200 OK\r\n…"); an empty one closes the connection. That stays
  // open for the next request only behind "Connection: keep-alive".
  explicit LocalServer(std::function<std::string(const std::string& request)> answer) : LocalServer(std::move(answer), "") {}
  // At a socket in a folder, whose file stays when this ends.
  LocalServer(std::function<std::string(const std::string& request)> answer, const std::string& path);
  ~LocalServer();
  std::string Address(const std::string& path = "/") const;
  static std::string Ok(const std::string& body, const std::string& headers = "");

 private:
  int socket = -1, port = 0;
  std::thread thread;
};
