// TestServer.h: the home server inside the test. The game's requests go to it directly, without a network, and it uses the game's
// clock.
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
  // For Bed::Options::network. Must not be used after the server is gone.
  std::function<HttpReply(const HttpRequest&)> Network();
  // The same for a server that runs elsewhere: `server` passes requests on to it.
  static std::function<HttpReply(const HttpRequest&)> NetworkTo(std::function<Reply(const Request&)> server);
};
