// Call.h: one call of a game, and how it may be refused.
//
//   json Teams::Join(Transaction& change, Call& call) {
//     if (call.Text("teamid").empty()) throw Refusal{Invalid, "teamid"};   // the caller reads statusCode 4
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

using json = nlohmann::json;

namespace home {

struct Request {
  std::string method, target, body;  // the target with its query
  std::string token, hash;           // headers "authorization" and "x-data-hash"
  int64_t again = 0;                 // it has been here, and waits: what its reply said
  // The login name on this machine of who calls; empty when it can't be told, none when nobody has looked.
  std::optional<std::string> user = {};
  std::string workedOut = {};        // the outcome of the SlowWork that this call has asked for
  // The one at the machine, however many players he is. All that can't be told are one.
  std::string Person(const std::string& player) const { return user ? "user " + *user : player; }
};

class Journal;

// A handler throws this before it has changed anything. The work is done while others are answered; then the handler is called again, with
// the outcome in `Request::workedOut`.
struct SlowWork {
  std::function<std::string()> work;
};

struct Reply {
  int http = 200;
  std::string body, type = "application/json";
  int64_t waits = 0;  // no answer yet: ask again soon, with this as `again`
  double delay = 0;  // seconds; scripted by tests
  bool silent = false;  // it never arrives
  std::shared_ptr<Journal> journal;  // must keep all up to this change, before the answer goes out
  int64_t change = 0;
  std::function<std::string()> slowWork;  // there is no answer before this is done: see SlowWork
};

enum eRefusal : int {
  Failed = 1,
  NotThere = 3,
  Invalid = 4,
  NotApproved = 5,
  NotEnough = 6,
  Full = 7,
  TooEarly = 8,
  NotReady = 10,
  Exists = 11,
  Maintenance = 12,
  Unknown = 401
};
struct Refusal {
  eRefusal status;
  std::string message;
};

using Query = std::map<std::string, std::string>;
// Without escapes.
std::string Decode(std::string_view text);
Query ReadQuery(std::string_view target);
// An object, not too deep; refuses all else.
json ReadBody(const std::string& text);

struct Call {
  const Request& request;
  Query query;
  json body;
  std::string account, player;  // who calls; told by the token alone

  std::string Person() const { return request.Person(player); }
  std::string Text(const char* name, size_t longest = 200) const;  // of the body
  int64_t Number(const char* name, int64_t least, int64_t most) const;
  std::string Asked(const char* name) const;  // of the query
  int AskedNumber(const char* name, int least, int most) const;
};

}  // namespace home
