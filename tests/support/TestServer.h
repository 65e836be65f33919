// TestServer.h: the home server in place of the network, without sockets, on the game's own clock.
//
//   TestServer server;
//   Bed::Start({.scene = "Main", .network = server.Network()});
//   server.Next("/api/team/join", {.times = 3, .delay = 2, .http = 503});
#pragma once
#include "HomeServer.h"
#include "engine/net/Http.h"

class TestServer : public HomeServer {
 public:
  explicit TestServer(Options options = {});
  // Good as long as the server.
  std::function<HttpReply(const HttpRequest&)> Network();
  // A server that stands elsewhere.
  static std::function<HttpReply(const HttpRequest&)> NetworkTo(std::function<Reply(const Request&)> server);
};
