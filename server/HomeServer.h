// HomeServer.h: everything that the game asks of a server, on the player's own machine. One .cpp for each job:
//
//   HomeServer  who calls, what is refused, the table of calls     .Accounts  guests, linked accounts, the cloud copy
//   .Players    the other players, rankings, seasons, gifts        .Teams     teams, and who is in them
//   .TeamEvents chests and leagues of teams                       .Calendar  events, offer rules, logs, files
//   .Chat       rooms, and what the mates say in them             .Content   what designers edit
//   .Tools      what only developers' tools ask for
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
#include <condition_variable>
#include <ctime>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <random>
#include <set>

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
    bool developer = false;          // the designers' tools may call too
    std::string shelf;               // the folder where they keep files; none when empty
    std::function<int64_t()> clock;  // Unix seconds; the machine's when empty
    // For tests: ids and tokens come out the same in each run; requests are kept for Seen.
    uint64_t seed = 0;
    bool remember = false;
  };
  struct Request {
    std::string method, target, body;  // the target with its query
    std::string token, hash;           // headers "authorization" and "x-data-hash"
    bool again = false;                // it has been here, and waits
  };
  struct Reply {
    int http = 200;
    std::string body, type = "application/json";
    bool waits = false;   // no answer yet: ask again soon, with `again`
    double delay = 0;     // seconds; scripted by tests
    bool silent = false;  // it never arrives
  };

  explicit HomeServer(Options options);
  // Kinds of goods, and how they count, by the names that tables use.
  static int RewardKind(std::string name);
  static int RewardWay(std::string name);
  // From any thread.
  Reply Handle(const Request& request);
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
    int avatar = 0, frame = 0, stars = 0, level = 0, league = 0, help = 0;
    int64_t joined = 0;  // his team
    bool leads = false, computed = false;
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
  const std::set<std::string>& BlockedWords() const;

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
  static json PlayerRow(const Player& player, int rank, const std::vector<Team>& teams);
  json TeamRow(const Team& team, int rank);
  json RankingReply(Call& call, int64_t time, const std::string& country);
  // Levels won since the last time count for the team, also those that were won offline.
  void SaveScore(const std::string& player, int totalStar, int levelMax, const json& infos = json::array());
  // The gifts of the last season, once it is over.
  void EndSeason(const std::string& player);
  bool Give(const std::string& player, const Gift& gift);  // false: he had it already
  int NotifyMark(const std::string& player);

  // ---- Content
  // A file of the content folder or of the game's assets, read anew when it has changed.
  const json& Content(const std::string& file) const { return ReadJson(options.content + "/" + file); }
  const json& ReadJson(const std::string& path) const;
  void KeepUsable(const std::string& file, const std::string& text, json& entries) const;
  void CheckEvent(const json& line, const json& gates) const;
  bool Meet(const json& one, const json& other) const;
  static json Items(const std::map<std::string, std::string>& row);

  // ---- Calendar and files
  json GetEvents(Call&);
  json Dressed(json info, int64_t time) const;
  json GetLiveOps(Call&);
  json PostLogs(Call&);
  bool FindFile(const std::string& path, Reply& reply) const;
  static bool IsSafe(const std::string& path);  // no part of it leads elsewhere or names a hidden file
  struct Running {
    std::string id;  // of this window; empty when none runs
    int64_t from = 0, to = 0;
    json line;       // of events.json
  };
  Running FindRunning(const std::string& type, int64_t time) const;
  // The lines of a table, by column.
  std::vector<std::map<std::string, std::string>> Table(const std::string& name) const;

  // ---- Tools: true when it was one of their calls
  bool AnswerTool(const Request& request, const std::string& path, Reply& reply);
  int KeepFile(const Request&, std::map<std::string, std::string> query, Reply&);
  int GiveFile(const Request&, std::map<std::string, std::string> query, Reply&);
  int ListFiles(const Request&, std::map<std::string, std::string> query, Reply&);
  int DeleteFile(const Request&, std::map<std::string, std::string> query, Reply&);
  int DeleteFolder(const Request&, std::map<std::string, std::string> query, Reply&);
  int GiveSheet(const Request&, std::map<std::string, std::string> query, Reply&);
  int KeepEvents(const Request&, std::map<std::string, std::string> query, Reply&);
  std::string OnShelf(std::string folder, const std::string& name) const;

  // ---- Teams
  json GetMyTeam(Call&);
  json GetTeam(Call&);
  json FindTeams(Call&);
  json CreateTeam(Call&);
  json JoinTeam(Call&);
  json LeaveTeam(Call&);
  json KickMember(Call&);
  json EditTeam(Call&);
  std::vector<Team> Teams();
  Team FindTeam(const std::string& id);  // an empty one when there is none
  std::string TeamOf(const std::string& player);
  std::vector<Player> Members(const std::string& team);
  json TeamReply(const std::string& team);
  json MyTeamReply(const std::string& player);
  void Enter(const std::string& player, const std::string& team, int role);
  void Leave(const std::string& player);
  void SetOpen(const std::string& team, bool isOpen);  // for neighbours; players ask for themselves
  // The team that he is the head of; refuses all others.
  std::string LedTeam(const std::string& player);
  void PutIntoTeams(std::vector<Player>& computed, int64_t time);

  // ---- Team events
  struct Course;
  struct League {
    Team team;
    std::string level, next;
    int score = 0, finish = 0;
  };
  json GetTeamChest(Call&);
  json GetTeamChestGift(Call&);
  json GiveChests(const std::string& player, const Course& course);
  void EndChests(const std::string& player);
  json GetEventRanking(Call&);
  Course FindCourse(const std::string& type, int64_t time);  // refuses when none runs
  int Points(const Player& player, const Course& course, int64_t time);
  bool HasHelped(const std::string& player, const Course& course);
  std::vector<std::pair<Player, int>> Standing(const std::string& team, const Course& course, int64_t time);
  std::vector<League> Leagues(int64_t time);
  void AddPoints(const std::string& player, int levels, const json& infos);
  void EndRound(const std::string& player);
  void ShareGift(const std::string& buyer, const json& report);

  // ---- Chat: held GETs and small POSTs in the packets of Chat.cpp
  static constexpr int64_t HELP_WAIT = 14400, STOP_WAIT = 900;  // seconds between two requests; until one can be taken back
  static constexpr int64_t HELPERS = 5, PACK_HELPERS = 3;
  static constexpr int FIRST_PACK = 10, LAST_PACK = 15;  // kinds of rewards
  enum eNotice : int {
    JOINED = 1, LEFT = 2, REACHED_LEVEL = 4, OPENED_LEVEL_CHEST = 5, OPENED_STAR_CHEST = 6, REACHED_RANK = 7, BECAME_MEMBER = 8,
    BOUGHT_TEAM_GIFT = 9, BOUGHT_PASS = 10
  };
  enum eMessage : int { TEXT = 1, ROOM_NOTICE = 2, HELP = 3, USER_NOTICE = 4, PACK = 5 };
  struct Session {
    std::string player, room;
    std::deque<std::string> packets;  // for its next GET
    int64_t seen = 0, pinged = 0;
    std::shared_ptr<std::condition_variable_any> news;
  };
  struct Answer {
    int64_t due;
    std::string room, text;
  };
  json GetChatToken(Call&);
  Reply Poll(const Request& request, std::map<std::string, std::string> query);
  void TakePacket(Session& session, const std::string& packet);
  json OnChat(Session& session, const std::string& event, const json& data);
  json PostMessage(Session& session, int type, const json& said);
  int64_t HelpersFor(const std::string& room, int type);  // a small team has fewer
  void Consider(const Session& session, int64_t id, const json& body);
  json ActiveHelp(Session& session, int64_t id);
  json CancelHelp(Session& session, int64_t id);
  json Page(const std::string& room, int offset, int limit);
  // Writes what the mates have said and done since the last time.
  void Tend(const std::string& room);
  void Talk(const std::string& room, const std::vector<Player>& mates);
  void HelpOut(const std::string& room, const std::vector<Player>& mates);
  void HelpWith(const std::string& room, json request, const std::vector<Player>& mates);
  void TellRanks(const std::string& room, const std::vector<Player>& members);
  void LeaveRoom(const std::string& room, const std::string& player);
  std::string GiveCardsBack(const std::string& room, const json& request);
  json Say(const std::string& room, const std::string& author, int type, const json& body, int64_t time);
  void Notice(const std::string& room, eNotice notice, const std::string& player, int level = 0);
  // One more has helped; the last one completes the request.
  json AddHelper(const std::string& room, json message, const std::string& helper);
  void Push(const std::string& room, const char* event, const json& data);
  std::string NameOf(const std::string& player);
  int AvatarOf(const std::string& player);
  std::string Masked(const std::string& text) const;  // blocked words are stars
  std::vector<std::pair<std::string, std::string>> pushed;  // to whose session, which packet: once the work is kept

  // ---- Tools
  int64_t Now() const { return options.clock ? options.clock() : int64_t(::time(nullptr)); }
  std::string NewId(size_t letters = 16);
  // Chance that comes out the same each time.
  static uint32_t Mix(int64_t first, int64_t second);
  static std::map<std::string, std::string> ReadQuery(std::string_view target);
  void AsOne(const std::function<void()>& work);
  json Dispatch(const Request& request, const Route& route, const std::string& path);
  bool TakeFault(const std::string& path, Reply& reply);  // true: that is the whole answer
  static json ReadBody(const std::string& text);           // an object, not too deep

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
  std::map<std::string, std::pair<std::string, int64_t>> chatTokens;  // to the player, until then
  std::map<std::string, Session> sessions;
  std::vector<Answer> answers;
  std::map<std::string, int64_t> tended;
  struct CachedJson {
    int64_t changed = 0;
    json value = json::object();
  };
  mutable std::map<std::string, CachedJson> files;
  std::vector<std::pair<std::string, Fault>> faults;
  std::vector<Request> seen;
  mutable std::recursive_mutex lock;
};
