// HomeServer.h: answers everything that the game asks of a server: for one player alone, or for a school that shares it.
//
//   HomeServer server({.store = "server.db"});
//   HomeServer::Reply reply = server.Handle({"GET", "/info/gamestate?ver=1.0"});
//
// Each part of it is a class:
//
//   Accounts   guests, linked accounts, the cloud copy       Players    everybody in the rankings, the seasons
//   Teams      teams, and who is in them                     TeamEvents chests and leagues of teams
//   Chat       rooms and their messages                      Mates      what computed teammates say there
//   Gifts      a player's mail                               Calendar   events and offers of each day
//   Content    what designers edit, files to download        Tools      what only developers' tools ask for
//   Words      good names, and bad words                     Limits     how much one person may do
//
// A call may arrive up to three times, since the game repeats a call that it got no answer to. So the second time must not
// give, make or leave anything again. A refusal is an answer with HTTP 200 and a `statusCode`; only a caller who isn't logged
// in gets HTTP 401.
//
// The server shares no records with the game, on purpose: a misspelt name fails a test, where a shared record would agree with
// itself. Both share only what reads texts and tables: Text.h, PlayerText.h and SheetRows.h.
#pragma once
#include <memory>
#include <mutex>

#include "Call.h"
#include "Options.h"

namespace home {
class World;
}

class HomeServer {
 public:
  static constexpr int PORT = 51002;  // the one in ADDRESS
  static constexpr const char* ADDRESS = home::ADDRESS;

  using Options = home::Options;
  using Request = home::Request;
  using Reply = home::Reply;

  explicit HomeServer(Options options);
  ~HomeServer();

  // Answers a call. All functions here may be called from any thread.
  Reply Handle(const Request& request) {
    return Keep(Finish(request, [this](const Request& each) { return Decide(each); }));
  }

  // `Handle` in single steps, for a caller who has to hold something meanwhile. Only `Decide` holds up other callers: it works
  // out the answer.
  Reply Decide(const Request& request);
  // `Finish` lets `decide` call it. If the answer needs slow work first, such as hashing a secret word, it does that and
  // decides again.
  static Reply Finish(Request request, const std::function<Reply(const Request&)>& decide);
  // `Keep` waits until the disk has what the call has changed. Only then the answer may go out.
  Reply Keep(Reply reply);

  // For a caller whose reply said `waits`: returns as soon as there may be more to say, and after a second at the latest.
  void AwaitNews(const Request& request);

  // ---- For tests

  // What goes wrong with a call.
  struct Fault {
    int times = 1;        // with so many calls
    double delay = 0;     // seconds before the answer
    int http = 0;         // answers with this HTTP status, and does nothing
    int status = 0;       // answers with this statusCode, and does nothing
    std::string body;     // answers with this text, and does nothing
    bool silent = false;  // does everything, but the answer is lost
  };
  // Lets this fault happen to the next calls whose path begins so.
  void Next(const std::string& path, const Fault& fault);

  // All requests so far, as "GET /path?query", or whole. Needs Options::remember.
  std::vector<std::string> Seen() const;
  std::vector<Request> Requests() const;

 private:
  struct Route;
  static const std::vector<Route> ROUTES;
  Reply Answer(const Request& request, const std::string& path);
  json Run(const Request& request, const Route& route);
  bool TakeFault(const std::string& path, Reply& reply);  // true: that is the whole answer

  const Options options;
  std::unique_ptr<home::World> world;  // null while the database can't be opened; each call tries again
  std::vector<std::pair<std::string, Fault>> faults;  // with the path that they are for
  std::vector<Request> seen;
  mutable std::recursive_mutex lock;
};
