// Call.h: one call of a game: what it asks, who asks it, and how the server answers or refuses it.
//
//   json TeamCalls::Join(Transaction& change, Call& call) {
//     std::string team = call.Text("teamid");
//     if (team.empty()) throw Refusal{Invalid, "teamid"};   // the game reads {"statusCode": 4, "message": "teamid"}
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

// As it comes over the network.
struct Request {
  std::string method, target, body;  // the target is the path with its query
  std::string token, hash;           // the headers "authorization" and "x-data-hash"
  int64_t again = 0;                 // what `Reply::waits` said last time, if the server is asked again for the same call
  // The login name under which the calling game runs on this computer. Empty if it can't be told; none if not asked, as in
  // tests.
  std::optional<std::string> user = {};
  std::string workedOut = {};  // the outcome of the SlowWork that this call has asked for before

  // False if the server has looked at this call before, and has let it wait.
  bool IsFirstTime() const { return again == 0 && workedOut.empty(); }

  // Names the human being behind a player, whom Limits counts by. One user is one person, however many players that user
  // makes; so are all users who can't be told apart. Where nobody has looked, each player is a person.
  std::string Person(const std::string& player) const { return user ? "user " + *user : player; }
};

class Journal;

// Whoever answers a call throws this if the answer needs slow work first. The work is done while others are answered. Then the
// call is answered anew, with the outcome in `Request::workedOut`. What the call has changed before the work is kept, so that
// limits can count it first.
struct SlowWork {
  std::function<std::string()> work;
};

struct Reply {
  int http = 200;
  std::string body, type = "application/json";
  int64_t waits = 0;  // not 0: there is no answer yet. The caller asks again soon, with this number as Request::again
  double delay = 0;  // seconds; only tests set it
  bool silent = false;  // only tests set it: the answer never arrives
  // Null if the call has changed nothing. Otherwise the journal must have kept all changes up to this one before the answer
  // goes out.
  std::shared_ptr<Journal> journal;
  int64_t change = 0;
  std::function<std::string()> slowWork;  // there is no answer before this is done: see SlowWork
};

// The `statusCode` of an answer that refuses something. The game knows these numbers.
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
  Unknown = 401  // the caller isn't logged in
};

// Thrown by whoever refuses a call. Nothing that the call has changed stays.
struct Refusal {
  eRefusal status;
  std::string message;
};

using Query = std::map<std::string, std::string>;

std::string Decode(std::string_view text);  // replaces the escapes of an address: "a%20b" is "a b"
Query ReadQuery(std::string_view target);
json ReadBody(const std::string& text);  // a JSON object; refuses anything else

// Members of a record that a game has sent. They refuse the call if a member has another type, is too long or out of range.
// A missing member is "" or 0.
std::string TextOf(const json& record, const char* name, size_t longest = 200);
int64_t NumberOf(const json& record, const char* name, int64_t least, int64_t most);

// A request after the server has read it and knows the caller.
struct Call {
  const Request& request;
  Query query;
  json body;

  // ---- The caller. Only the login token decides who that is, never anything that the request says
  std::string account, player;  // the guest account of the calling game, and the player whose data the call uses
  struct {
    std::string account, key;  // the account to which the player has signed in, and the device's key to it; empty for a guest
    bool isSettled = false;    // The player plays as this account's player, and no longer as the guest.
  } signedIn = {};

  std::string Person() const { return request.Person(player); }

  // Members of the body, as above.
  std::string Text(const char* name, size_t longest = 200) const { return TextOf(body, name, longest); }
  int64_t Number(const char* name, int64_t least, int64_t most) const { return NumberOf(body, name, least, most); }

  // Values of the query. They refuse nothing: what is too long is cut, and a number out of range becomes the nearest that is
  // allowed.
  std::string Asked(const char* name) const;
  int AskedNumber(const char* name, int least, int most) const;
};

}  // namespace home
