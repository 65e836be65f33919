// HomeServer.h: answers everything that the game asks of a server: for one player alone, or for a school that shares it.
//
//   HomeServer server({.store = "server.db"});
//   HomeServer::Reply reply = server.Handle({"GET", "/info/gamestate?ver=1.0"});
//
// A call may arrive up to three times, since the game repeats a call that it got no answer to. So the second time must not
// give, make or leave anything again. A refusal is an answer with HTTP 200 and a `statusCode`; only a caller who isn't
// logged in gets HTTP 401.
//
// This class takes the calls, and hands each to the part of the server that answers it. World.h lists the parts:
//
//   accounts     Accounts, SignIn, AccountPlayers, CloudCopies, Deletion
//   players      Players, PlayerNames, PlayerSearch, Profiles, Neighbours, Rankings, Seasons, LevelScores, Gifts, GiftCodes
//   teams        Teams, TeamCalls, TeamMates, and their events: TeamPoints, TeamChest, TeamLeague, TeamEvents, TeamGifts
//   the chat     ChatSessions, Chat, HelpRequests, Mates, MateTalk, MateAnswers
//   the calendar Calendar, BegunEvents, EventList, EventTables, OfferFiles
//   and others   Content, GoodFiles, Downloads, RemoteSettings, ServerState, Words, Limits, Tools
//
// The server shares no records with the game, on purpose: a misspelt name fails a test, where a shared record would agree
// with itself. Both share only what reads texts and tables, such as PlayerText.h and TableCheck.h, and limits that both must
// keep: ProgressLimits.h and TeamSize.h.
#pragma once
#include <memory>
#include <mutex>

#include "Options.h"
#include "calls/Call.h"
#include "calls/Faults.h"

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
  using Fault = home::Fault;

  explicit HomeServer(Options options);
  ~HomeServer();

  // Answers a call, and returns once the disk has what the call has changed. All functions here may be called from any
  // thread.
  Reply Handle(const Request& request);
  // The same for a caller who has to hold something while the server works out the answer: `decide` takes it, and calls
  // Decide.
  Reply Handle(Request request, const std::function<Reply(const Request&)>& decide);

  // Works out an answer. Only this holds up other callers. Its reply isn't ready to go out: it may need slow work, or the
  // disk.
  Reply Decide(const Request& request);
  // Waits until the disk has what the call has changed. Only then the answer may go out.
  [[nodiscard]] static Reply Keep(Reply reply);

  // For a caller whose reply said `waits`: returns as soon as there may be more to say, and after a second at the latest.
  void AwaitNews(const Request& request);

  // ---- For tests

  // Lets this fault happen to the next calls whose path begins so.
  void Next(const std::string& path, const Fault& fault);
  // All requests so far, as "GET /path?query", or whole. Needs Options::remember.
  std::vector<std::string> Seen() const;
  std::vector<Request> Requests() const;

 private:
  bool OpenWorld();
  Reply AnswerSafely(const Request& request, const std::string& path);
  Reply Answer(const Request& request, const std::string& path);
  json MakeCall(const Request& request, const std::string& path);
  Reply AnswerWithFile(const std::string& path);

  const Options options;
  std::unique_ptr<home::World> world;  // null while the database can't be opened; each call tries again
  home::Faults faults;
  std::vector<Request> seen;
  mutable std::recursive_mutex lock;
};
