// Http.h: requests to servers. They run beside the game, and each one gets exactly one answer, on the main thread.
//
//   HttpRequest request{"https://example.com/eventlist"};
//   request.secretHeaders["authorization"] = token;
//   Http::Send(request, Do(this, [=](const HttpReply& reply) { if (reply.Ok()) Show(reply.body); }));
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Map.h"

struct HttpRequest {
  std::string address;         // http or https
  std::string method = "GET";  // GET, POST, PUT or DELETE
  std::string body;            // not for GET
  Map<std::string, std::string> headers;
  // Headers that identify the player. They are never logged, and never sent to another host to which the server may redirect.
  Map<std::string, std::string> secretHeaders;
  float timeout = 0;  // seconds for each try, redirects included; 0 waits without end
  int retries = 0;    // how many more tries there are when no reply comes
  // If this is set, the reply's bytes go into this file instead of `body`. The file is only there once all of them have come.
  std::string file;
  size_t largest = size_t(256) << 20;  // bytes; a longer reply counts as a failure
  // For requests that the server must not get twice. Normally a connection that has broken off makes the library send a
  // request again by itself, though the server may have received it. This one gets a new connection, on which that doesn't
  // happen.
  bool isSentOnce = false;
};

enum class eHttpEnd {
  Reply,    // the server has answered, even if only with an error page
  Failure,  // no answer came; `error` tells why
  Stopped,  // the game has stopped the request
};

struct HttpReply {
  eHttpEnd end = eHttpEnd::Failure;
  int status = 0;  // such as 200 or 404; 0 without a reply
  std::string body;
  std::string error;
  Map<std::string, std::string> headers;  // names in lower case
  // Only for the replies of a fake (see SetFake) that come later. It is asked once a frame until it gives the reply, or until
  // the request has timed out.
  std::function<std::optional<HttpReply>()> later;
  bool Ok() const { return end == eHttpEnd::Reply && status < 400; }
  // The body is what was asked for, and no page of the server that tells something else.
  bool HasContent() const { return end == eHttpEnd::Reply && status < 300; }
  // For the log: "status 404", or "no answer, " and why.
  std::string Outcome() const { return status > 0 ? "status " + std::to_string(status) : "no answer, " + error; }
};

// A request that was sent. It can be copied, and asked even after its end.
class HttpCall {
 public:
  bool Running() const;
  // How much of the reply has come, from 0 to 1.
  float Progress() const;
  // The request gets its answer, eHttpEnd::Stopped, in the next frame.
  void Stop();

 private:
  friend struct HttpWork;
  std::shared_ptr<struct HttpWork> work;
};

namespace Http {
// `progress` gets numbers from 0 to 1.
HttpCall Send(const HttpRequest& request, const Action<const HttpReply&>& done = {}, const Action<float>& progress = {});
// Waits for the reply. This is for tools alone, since the whole game would stand still meanwhile.
HttpReply Get(const std::string& address, const Map<std::string, std::string>& headers = {}, float timeout = 10);

// While offline, every request fails at once, and nothing is sent.
void SetOffline(bool offline);
bool Offline();
// For tests: this function answers instead of the network. An empty one brings the network back. Replies that the previous
// fake still owes become failures.
void SetFake(std::function<HttpReply(const HttpRequest&)> fake);
bool Faked();
}  // namespace Http
