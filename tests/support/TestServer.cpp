// TestServer.cpp: connects the game directly to a home server in the same process.
#include "support/TestServer.h"

#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"

// Clock and seed are filled in only where the test gave none; `remember` and `wordCost` replace
// whatever it gave.
static HomeServer::Options Complete(HomeServer::Options options) {
  if (!options.clock) options.clock = &DateTime::UnixNow;
  if (!options.seed) options.seed = 1;
  options.remember = true;
  options.wordCost = 1;  // The least work for hashing passwords, so that tests are fast.
  return options;
}

TestServer::TestServer(Options options) : HomeServer(Complete(std::move(options))) {}

static HttpReply ToHttp(const HomeServer::Reply& reply) {
  // Status 0 stands for a broken connection, so the game gets an error without a status.
  if (reply.http == 0) return {.error = "the connection broke"};
  HttpReply answer{eHttpEnd::Reply, reply.http, reply.body};
  answer.headers["content-type"] = reply.type;
  return answer;
}

std::function<HttpReply(const HttpRequest&)> TestServer::Network() {
  return NetworkTo([this](const Request& request) { return Handle(request); });
}

std::function<HttpReply(const HttpRequest&)> TestServer::NetworkTo(std::function<Reply(const Request&)> server) {
  return [server](const HttpRequest& request) {
    HttpReply answer;
    answer.error = "only the home server is there in tests";
    if (!Text::StartsWith(request.address, ADDRESS)) return answer;
    Request asked{request.method, request.address.substr(std::string_view(ADDRESS).size()), request.body};
    for (const auto* headers : {&request.headers, &request.secretHeaders})
      for (const auto& [name, value] : *headers) {
        if (Text::Same(name, "authorization")) asked.token = value;
        if (Text::Same(name, "x-data-hash")) asked.hash = value;
      }
    Reply reply = server(asked);
    // Retries follow at once, and only after a broken connection: with retries = 2 the server is
    // asked at most three times.
    for (int i = 0; i < request.retries && reply.http == 0; i++) reply = server(asked);
    if (!reply.silent && !reply.waits && reply.delay <= 0) return ToHttp(reply);
    asked.again = reply.waits;
    // The answer is polled for. It gives nothing until the delay is over on the game's clock, and
    // a silent reply never comes. A waiting reply asks the server again at each call from then on,
    // until the server stops waiting. The lambda holds copies of the request and the reply,
    // because it outlives this call, and is mutable because it replaces the reply.
    answer.later = [server, asked, reply, due = Clock::RealTime() + reply.delay]() mutable -> std::optional<HttpReply> {
      if (reply.silent || Clock::RealTime() < due) return std::nullopt;
      if (reply.waits) reply = server(asked);
      if (reply.waits) return std::nullopt;
      return ToHttp(reply);
    };
    return answer;
  };
}
