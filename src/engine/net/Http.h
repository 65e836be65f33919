// Http.h: requests to servers. Each one ends in exactly one answer, given on the main thread.
//
//   HttpRequest request{"https://…/eventlist"};
//   request.headers["authorization"] = token;
//   Http::Send(request, Do(this, [=](const HttpReply& reply) { … }));
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Map.h"

struct HttpRequest {
  std::string address;          // http or https
  std::string method = "GET";   // GET, POST, PUT or DELETE; the last three may have a body
  std::string body;
  Map<std::string, std::string> headers;
  // These identify the player: another host, also one that a redirect leads to, never gets them. Nor does the log.
  Map<std::string, std::string> secretHeaders;
  float timeout = 0;            // seconds for each try, redirects included; 0 waits without end
  int retries = 0;              // further tries after one that got no reply
  std::string file;             // the reply's bytes go here rather than into `body`; no file unless all came
  size_t largest = size_t(256) << 20;
  // Never comes twice, over a connection of its own: where a kept one breaks, the library sends a request again by itself, though the
  // server may have taken it.
  bool isSentOnce = false;
};

enum class eHttpEnd { Reply, Failure, Stopped };

struct HttpReply {
  eHttpEnd end = eHttpEnd::Failure;
  int status = 0;  // 0: no reply
  std::string body;  // also of error pages
  std::string error;  // why there is no reply
  Map<std::string, std::string> headers;  // names in lower case
  // For fakes: the answer comes later. This is asked once a frame, until it gives it or the request's time is out.
  std::function<std::optional<HttpReply>()> later;
  bool Ok() const { return end == eHttpEnd::Reply && status < 400; }
};

// A running request; can be copied and kept after its end.
class HttpCall {
 public:
  bool Running() const;
  float Progress() const;  // of the download, 0 to 1
  // Ends it with the answer "stopped", at the next frame.
  void Stop();

 private:
  friend struct HttpWork;
  std::shared_ptr<struct HttpWork> work;
};

namespace Http {
HttpCall Send(const HttpRequest& request, const Action<const HttpReply&>& done = {}, const Action<float>& progress = {});
// Waits for the reply. For tools only: the frame stands still meanwhile.
HttpReply Get(const std::string& address, const Map<std::string, std::string>& headers = {}, float timeout = 10);

// While offline every request fails at once and nothing is sent.
void SetOffline(bool offline);
bool Offline();
// The game's server may stand on this machine: it is reached there without any network, as on a train. 0: it doesn't.
void SetPortHere(int port);
int PortHere();
// Answers instead of the network, for tests; empty brings the network back. What the last one still owes an answer to fails.
void SetFake(std::function<HttpReply(const HttpRequest&)> fake);
bool Faked();
}  // namespace Http
