#include "HomeServer.h"

#include <algorithm>
#include <cstdio>
#include <tuple>

#include "World.h"

using namespace home;

// ---- The table of calls

// The part of the world that a handler belongs to.
template <class Part>
static Part& Find(World& world) {
  return std::get<Part&>(
      std::tie(world.accounts, world.calendar, world.chat, world.gifts, world.players, world.teamEvents, world.teams));
}

// One line of the table below: which member function answers a call. Functions that change something also get the transaction
// for that.
struct HomeServer::Route {
  enum eAccess { Login, Open };  // who may call: only a logged-in player, or anybody
  using Answer = std::function<json(World&, Transaction&, Call&)>;
  template <class Part>
  Route(const char* method, const char* path, json (Part::*handler)(Call&), eAccess access = Login)
      : method(method),
        path(path),
        access(access),
        answer([=](World& world, Transaction&, Call& call) { return (Find<Part>(world).*handler)(call); }) {}
  template <class Part>
  Route(const char* method, const char* path, json (Part::*handler)(Transaction&, Call&), eAccess access = Login)
      : method(method),
        path(path),
        access(access),
        answer([=](World& world, Transaction& change, Call& call) { return (Find<Part>(world).*handler)(change, call); }) {}
  bool Takes(const Request& request, const std::string& asked) const { return asked == path && request.method == method; }

  const char *method, *path;
  eAccess access;
  Answer answer;
};

static constexpr const char* STATE = "/info/gamestate";

const std::vector<HomeServer::Route> HomeServer::ROUTES = {
    {"POST", "/user-guest/create", &Accounts::CreateGuest, Route::Open},
    {"POST", "/user-guest/authenticate", &Accounts::LoginGuest, Route::Open},
    {"POST", "/user-guest/authenticate/test", &Accounts::LoginTester, Route::Open},
    {"GET", "/user-guest/nonce", &Accounts::GetNonce, Route::Open},
    {"POST", "/user-gg/create", &Accounts::CreateSocial, Route::Open},
    {"POST", "/user-gg/authenticate", &Accounts::LoginSocial, Route::Open},
    {"GET", "/user-gg/nonce", &Accounts::GetNonce, Route::Open},
    {"POST", "/home/signin", &Accounts::SignIn, Route::Open},
    {"POST", "/home/forgetword", &Accounts::ForgetWord, Route::Open},
    {"POST", "/home/deleteplayer", &Accounts::DeletePlayer, Route::Open},
    {"POST", "/user-test/register", &Accounts::RegisterTester},
    {"GET", "/convert/ip", &Accounts::GetCountry, Route::Open},
    {"GET", "/api/user", &Accounts::GetProfile},
    {"POST", "/api/user/postUser", &Accounts::PostProfile},
    {"GET", "/userData", &Accounts::GetBackup},
    {"POST", "/userData", &Accounts::PostBackup},
    {"POST", "/userData/resolveRestore", &Accounts::TakeBackup},
    {"DELETE", "/userData", &Accounts::DeleteBackup},
    {"POST", "/giftcode/apply", &Accounts::ApplyCode},
    {"POST", "/tracking/userlogs", &Accounts::PostLogs},

    {"GET", "/api/leaderboards/info", &Players::GetSeason},
    {"GET", "/api/leaderboards/getGlobalRankings", &Players::GetGlobalRanking},
    {"GET", "/api/leaderboards/getLocalRankings", &Players::GetLocalRanking},
    {"GET", "/api/leaderboards/historyFrames", &Players::GetHallOfFame},
    {"POST", "/api/leaderboards/postScore", &Players::PostScore},
    {"GET", "/api/user/levelScores", &Players::GetLevelScores},

    {"GET", "/api/user/gift", &Gifts::GetGifts},
    {"DELETE", "/api/user/gift", &Gifts::DeleteGifts},
    {"POST", "/usercheat", &Gifts::GiveVersionGift},

    {"GET", "/api/team/myTeam", &Teams::GetMine},
    {"PUT", "/api/team/myTeam", &Teams::Edit},
    {"GET", "/api/team/info", &Teams::GetTeam},
    {"GET", "/api/team/find", &Teams::FindTeams},
    {"POST", "/api/team/create", &Teams::Create},
    {"POST", "/api/team/join", &Teams::Join},
    {"POST", "/api/team/leave", &Teams::LeaveTeam},
    {"POST", "/api/team/kick", &Teams::Kick},
    {"GET", "/api/team/chestInfo", &TeamEvents::GetChest},
    {"GET", "/api/team/chestGift", &TeamEvents::GetChestGift},
    {"GET", "/event/leaderboard", &TeamEvents::GetRanking},
    {"GET", "/api/gametoken", &Chat::GetToken},
    {"POST", "/home/deletemessage", &Chat::DeleteMessage, Route::Open},

    {"GET", "/eventlist", &Calendar::GetEvents},
    {"GET", "/liveops/list", &Calendar::GetLiveOps},
};

// ---- Answers

HomeServer::HomeServer(Options given) : options(std::move(given)), world(std::make_unique<World>(options)) {}
HomeServer::~HomeServer() = default;

HomeServer::Reply HomeServer::Decide(const Request& request) {
  std::lock_guard guard(lock);
  std::string path = Decode(std::string_view(request.target).substr(0, request.target.find('?')));
  Reply scripted;
  if (!request.again && request.workedOut.empty()) {
    if (options.remember) seen.push_back(request);
    if (TakeFault(path, scripted)) return scripted;
  }
  int64_t before = world ? world->database.Changes() : 0;
  Reply reply = Answer(request, path);
  bool isDamaged = world && !world->database.KeepCopy();
  if (isDamaged) {
    // A new world takes the database's copy. To the games this looks like a restart of the server: they log in again, and send
    // what the copy is lacking.
    world.reset();
    constexpr int64_t UNKNOWN = -1;
    before = UNKNOWN;
    reply = Answer(request, path);
  }
  if (world && world->database.Changes() != before) {
    reply.journal = world->database.GetJournal();
    reply.change = world->database.Changes();
  }
  if (scripted.delay > 0) reply.delay = scripted.delay;
  reply.silent = scripted.silent;
  return reply;
}

HomeServer::Reply HomeServer::Finish(Request request, const std::function<Reply(const Request&)>& decide) {
  const Reply first = decide(request);
  Reply reply = first;
  while (reply.slowWork) {
    request.workedOut = reply.slowWork();
    reply = decide(request);
    reply.delay = first.delay;
    reply.silent = first.silent;
  }
  return reply;
}

HomeServer::Reply HomeServer::Keep(Reply reply) {
  bool isLost = reply.journal && !reply.journal->Keep(reply.change);
  if (isLost) return {.http = 503};
  reply.journal.reset();
  return reply;
}

HomeServer::Reply HomeServer::Answer(const Request& request, const std::string& path) {
  Reply reply;
  try {
    if (!world) world = std::make_unique<World>(options);
  } catch (const std::exception& error) {  // perhaps the disk is full; the next call tries again
    std::fprintf(stderr, "%s\n", error.what());
    reply.http = 503;
    return reply;
  }
  if (path == "/socket.io/") return world->chat.Poll(request, ReadQuery(request.target));
  if (world->IsDeveloper(request) && world->tools.Answer(request, path, reply)) return reply;
  bool isState = request.method == "GET" && (path == STATE || path == std::string(STATE) + "/test");
  auto route = std::find_if(ROUTES.begin(), ROUTES.end(), [&](const Route& each) { return each.Takes(request, path); });
  if (!isState && route == ROUTES.end()) {
    bool isFile = request.method == "GET" && world->content.FindFile(path, reply);
    if (!isFile) {
      reply.http = 404;
      reply.body = "";
    }
    return reply;
  }

  json answer = {{"statusCode", 0}, {"message", ""}, {"error", ""}, {"attributes", {{"error", ""}}}};
  auto refuse = [&](int status, const std::string& message) {
    answer["statusCode"] = status;
    answer["message"] = answer["error"] = answer["attributes"]["error"] = message;
  };
  try {
    // The server's state needs no database, so games hear it even while that fails.
    answer.update(isState ? world->accounts.GetState() : Run(request, *route));
  } catch (const SlowWork& slow) {
    reply.slowWork = slow.work;
    return reply;
  } catch (const Refusal& refusal) {
    if (refusal.status == Unknown) reply.http = 401;
    refuse(refusal.status, refusal.message);
  } catch (const std::exception& error) {
    // This must not be an HTTP error: the game would close all its online features for minutes.
    std::fprintf(stderr, "%s %s: %s\n", request.method.c_str(), path.c_str(), error.what());
    refuse(Failed, "it went wrong");
  }
  reply.body = answer.dump(-1, ' ', false, json::error_handler_t::replace);
  return reply;
}

json HomeServer::Run(const Request& request, const Route& route) {
  Call call{request, ReadQuery(request.target), ReadBody(request.body.empty() ? "{}" : request.body), "", ""};
  if (world->accounts.IsClosed()) throw Refusal{Maintenance, "back soon"};
  world->accounts.Identify(call);
  if (route.access == Route::Login && call.account.empty()) throw Refusal{Unknown, "log in first"};
  Transaction change(world->database);
  world->accounts.Settle(change, call);
  if (!call.player.empty()) world->players.EndSeason(change, call.player);  // prizes wait for the player's first call of a month
  json answer = route.answer(*world, change, call);
  change.Commit();
  return answer;
}

void HomeServer::AwaitNews(const Request& request) {
  std::unique_lock guard(lock);
  // Shared, since the caller's session may end while this waits.
  std::shared_ptr<std::condition_variable_any> news = world ? world->chat.News(request) : nullptr;
  if (news) news->wait_for(guard, std::chrono::seconds(1));
}

// ---- For tests

void HomeServer::Next(const std::string& path, const Fault& fault) {
  std::lock_guard guard(lock);
  faults.emplace_back(path, fault);
}

bool HomeServer::TakeFault(const std::string& path, Reply& reply) {
  auto found = std::find_if(faults.begin(), faults.end(), [&](const auto& each) { return path.starts_with(each.first); });
  if (found == faults.end()) return false;
  Fault fault = found->second;
  found->second.times--;
  if (found->second.times <= 0) faults.erase(found);
  reply.delay = fault.delay;
  reply.silent = fault.silent;
  if (fault.http) reply.http = fault.http;
  if (!fault.body.empty()) reply.body = fault.body;
  else if (fault.status) reply.body = json{{"statusCode", fault.status}, {"message", ""}}.dump();
  return fault.http != 0 || !reply.body.empty();
}

std::vector<std::string> HomeServer::Seen() const {
  std::lock_guard guard(lock);
  std::vector<std::string> lines;
  for (const Request& each : seen) lines.push_back(each.method + " " + each.target);
  return lines;
}

std::vector<HomeServer::Request> HomeServer::Requests() const {
  std::lock_guard guard(lock);
  return seen;
}
