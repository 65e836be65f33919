// HomeServer.h: everything that the game asks of a server, on the player's own machine or a shared one. Its parts, a class each:
//
//   Accounts   guests, linked accounts, the cloud copy       Players    everybody in the rankings, the seasons
//   Teams      teams, and who is in them                     TeamEvents chests and leagues of teams
//   Chat       rooms and their messages                      Mates      what computed mates say there
//   Gifts      a player's mail                               Calendar   events and offers of each day
//   Content    what designers edit, files to download        Tools      what only developers' tools ask for
//   Words      good names, and bad words                     Limits     what one person may do
//
// It shares no records with the game, so that a misspelt member fails a test instead of agreeing with itself. Both use what reads
// texts and tables: Text.h, PlayerText.h, SheetRows.h.
//
//   HomeServer server({.clock = …});
//   HomeServer::Reply reply = server.Handle({"GET", "/info/gamestate?ver=1.0"});
//
// Every call may come again, up to three times: the game repeats what it got no answer to. So nothing is given, made or
// left twice. Refusals are answered with HTTP 200 and a statusCode; who isn't logged in gets 401.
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
  static constexpr int PORT = 51002;  // as in the address
  static constexpr const char* ADDRESS = home::ADDRESS;

  using Options = home::Options;
  using Request = home::Request;
  using Reply = home::Reply;

  explicit HomeServer(Options options);
  ~HomeServer();
  // From any thread.
  Reply Handle(const Request& request) {
    return Keep(Finish(request, [this](const Request& each) { return Decide(each); }));
  }
  // The same in two steps, of which only the first one holds up others: then the disk writes what the call has changed.
  Reply Decide(const Request& request);
  // While a decision still lacks some slow work, does it, and decides again. So nothing that `decide` holds is held meanwhile.
  static Reply Finish(Request request, const std::function<Reply(const Request&)>& decide);
  Reply Keep(Reply reply);
  // After a reply that waits: returns when there may be more to say, after a second at most.
  void AwaitNews(const Request& request);

  // ---- For tests
  // The next calls whose path begins so end in another way.
  struct Fault {
    int times = 1;
    double delay = 0;     // seconds before the answer
    int http = 0;         // this HTTP status, and nothing is done
    int status = 0;       // this statusCode, and nothing is done
    std::string body;     // this answer, and nothing is done
    bool silent = false;  // it is done, but the answer is lost
  };
  void Next(const std::string& path, const Fault& fault);
  // All requests so far, as "GET /path?query".
  std::vector<std::string> Seen() const;
  std::vector<Request> Requests() const;

 private:
  struct Route;
  static const std::vector<Route> ROUTES;
  Reply Answer(const Request& request, const std::string& path);
  json Take(const Request& request, const Route& route);
  bool TakeFault(const std::string& path, Reply& reply);  // true: that is the whole answer

  const Options options;
  std::unique_ptr<home::World> world;  // none while a damaged database can't be replaced
  std::vector<std::pair<std::string, Fault>> faults;
  std::vector<Request> seen;
  mutable std::recursive_mutex lock;
};
