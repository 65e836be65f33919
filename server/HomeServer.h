// HomeServer.h: everything that the game asks of a server, on the player's own machine. One .cpp for each job:
//
//   HomeServer  who calls, what is refused, the table of calls     .Accounts  guests, linked accounts, the cloud copy
//   .Players    the other players, rankings, seasons, gifts        .Teams     teams, and who is in them
//   .Calendar   events, offer rules, logs, files
//
// It shares no code with the game, so that a misspelt member fails a test instead of agreeing with itself.
//
//   HomeServer server({.clock = …});
//   HomeServer::Reply reply = server.Handle({"GET", "/info/gamestate?ver=1.0"});
//
// Every call may come again, up to three times: the game repeats what it got no answer to. So nothing is given, made or
// left twice. Refusals are answered with HTTP 200 and a statusCode.
#pragma once
#include <algorithm>
#include <ctime>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <random>

#include "Database.h"

class HomeServer {
 public:
  // Fixed: the game remembers whole addresses, and downloads again when one differs.
  static constexpr int PORT = 51002;
  static constexpr const char* ADDRESS = "http://127.0.0.1:51002";

  struct Options {
    std::string store = ":memory:";  // the database file
    // Folders; those that the build has put beside this program when empty.
    std::string content;             // what designers edit
    std::string built;               // pages that the build has drawn
    std::string assets;              // of the game: names, forbidden words
    std::string country = "us";
    std::function<int64_t()> clock;  // Unix seconds; the machine's when empty
    uint64_t seed = 0;               // for tests: ids and tokens come out the same in each run
  };
  struct Request {
    std::string method, target, body;  // the target with its query
    std::string token, hash;           // headers "authorization" and "x-data-hash"
  };
  struct Reply {
    int http = 200;
    std::string body, type = "application/json";
    double delay = 0;     // seconds; scripted by tests
    bool silent = false;  // it never arrives
  };

  explicit HomeServer(Options options);
  // From any thread.
  Reply Handle(const Request& request);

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
  enum eRefusal : int {
    Failed = 1, NotThere = 3, Invalid = 4, NotApproved = 5, NotEnough = 6, Full = 7, TooEarly = 8, NotReady = 10, Exists = 11,
    Maintenance = 12, Unknown = 401
  };
  struct Refusal {
    eRefusal status;
    std::string message;
  };
  // A gift waits until the player claims it. The same cause gives it once.
  struct Gift {
    std::string cause;
    int source = 11;             // where the game shows it: 1 to 3 and 9 ranking, 4, 7, 10 and 11 mailbox, 12 team league
    json items = json::array();  // {addType 0 items, 1 seconds, 2 card pack; rewardType; amount}
    std::map<std::string, std::string> info;
    std::string content;
  };
  // Somebody of the ranking, whether he plays or is computed.
  struct Player {
    std::string id, name, country, team;
    int avatar = 0, frame = 0, stars = 0, level = 0, league = 0;
  };

  struct Team {
    std::string id, name, description, mood;
    int icon = 0, type = 0, requiredLevel = 0, requiredLeague = 0;  // type 1 public, 2 private
    int64_t created = 0;
    bool founded = false;  // by a player
    int stars = 0;         // of all members together
    int Chest() const { return std::min(5, 1 + stars / 2500); }
  };

  // One call, as its handler sees it.
  struct Call {
    const Request& request;
    std::string path;
    std::map<std::string, std::string> query;
    json body;
    std::string account, player;  // who calls; told by the token alone

    std::string Text(const char* name, size_t longest = 200) const;  // of the body
    int64_t Number(const char* name, int64_t least, int64_t most) const;
    std::string Asked(const char* name) const;                       // of the query
    int AskedNumber(const char* name, int least, int most) const;
  };
  struct Route {
    const char *method, *path;
    json (HomeServer::*handler)(Call& call);
    bool open = false;  // also without a login
  };
  static const std::vector<Route> ROUTES;

  // ---- Accounts
  json CreateGuest(Call&);
  json LoginGuest(Call&);
  json LoginTester(Call&);
  json RegisterTester(Call&);
  json SignIn(Call&);
  json CreateSocial(Call&);
  json LoginSocial(Call&);
  json GetNonce(Call&);
  json GetState(Call&);
  json GetCountry(Call&);
  json GetProfile(Call&);
  json PostProfile(Call&);
  json GetBackup(Call&);
  json PostBackup(Call&);
  json TakeBackup(Call&);
  json DeleteBackup(Call&);
  json ApplyCode(Call&);
  json Login(const std::string& kind, Call& call);
  json AccountReply(const std::string& id, bool withSecret);
  std::string SocialAccount(const Call& call, const std::string& token);
  // Another device has changed the linked copy meanwhile: the game then asks the player which one holds.
  void CheckHash(const Call& call);
  bool IsGoodName(const std::string& name) const;

  // ---- Players
  json GetSeason(Call&);
  json GetGlobalRanking(Call&);
  json GetLocalRanking(Call&);
  json GetHallOfFame(Call&);
  json PostScore(Call&);
  json GetLevelScores(Call&);
  json GetGifts(Call&);
  json DeleteGifts(Call&);
  json GiveVersionGift(Call&);
  // What everybody had reached at that time.
  std::vector<Player> Everybody(int64_t time);
  Player Computed(int number, int64_t time) const;
  // The best first; of one country when it is named.
  std::vector<Player> Ranking(int64_t time, const std::string& country = "");
  std::vector<Team> TeamRanking(int64_t time);
  json PlayerRow(const Player& player, int rank);
  json TeamRow(const Team& team, int rank);
  json RankingReply(Call& call, int64_t time, const std::string& country);
  void SaveScore(const std::string& player, int totalStar, int levelMax);
  // The gifts of the last season, once it is over.
  void EndSeason(const std::string& player);
  void Give(const std::string& player, const Gift& gift);
  int NotifyMark(const std::string& player);

  // ---- Calendar and files
  json GetEvents(Call&);
  json GetLiveOps(Call&);
  json PostLogs(Call&);
  bool FindFile(const std::string& path, Reply& reply) const;

  // ---- Teams
  std::vector<Team> Teams();
  Team FindTeam(const std::string& id);  // an empty one when there is none
  std::string TeamOf(const std::string& player);
  void PutIntoTeams(std::vector<Player>& computed, int64_t time);

  // ---- Tools
  int64_t Now() const { return options.clock ? options.clock() : int64_t(::time(nullptr)); }
  std::string NewId(size_t letters = 16);
  // Chance that comes out the same each time.
  static uint32_t Mix(int64_t first, int64_t second);
  // A file of the content folder or of the game's assets, read anew when it has changed.
  const json& Content(const std::string& file) const { return ReadJson(options.content + "/" + file); }
  const json& ReadJson(const std::string& path) const;
  json Dispatch(const Request& request, const Route& route, const std::string& path);

  Options options;
  Database database;
  int64_t born = 0;  // the day of the first start, as Unix seconds
  std::vector<std::string> names;  // of the computed players
  std::mt19937_64 seeded;
  std::map<std::string, std::string> tokens;  // of this run: to the account
  struct SignedIn {
    std::string name;
    int64_t until;
  };
  std::map<std::string, SignedIn> signedIn;   // identity tokens
  struct CachedJson {
    int64_t changed = 0;
    json value = json::object();
  };
  mutable std::map<std::string, CachedJson> files;
  std::vector<std::pair<std::string, Fault>> faults;
  std::deque<Request> seen;
  mutable std::recursive_mutex lock;
};
