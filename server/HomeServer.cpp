#include "HomeServer.h"

#include <cstdio>

#include "World.h"
#include "calls/Turns.h"

using namespace home;

HomeServer::HomeServer(Options given) : options(std::move(given)), world(std::make_unique<World>(options)) {}
HomeServer::~HomeServer() = default;

// ---- From the call to the answer

HomeServer::Reply HomeServer::Handle(const Request& request) {
  return Handle(request, [this](const Request& each) { return Decide(each); });
}

// One user may ask for much slow work, such as hashing wrong words for all accounts of a class. The others still get their turn.
static std::string WorkOut(const HomeServer::Request& request, const std::function<std::string()>& slowWork) {
  static Turns turns;
  const Turns::Turn turn = turns.Await([&] { return request.user.value_or(""); });
  return slowWork();
}

HomeServer::Reply HomeServer::Handle(Request request, const std::function<Reply(const Request&)>& decide) {
  const Reply first = decide(request);
  Reply reply = first;
  while (reply.slowWork) {
    request.workedOut = WorkOut(request, reply.slowWork);
    reply = decide(request);
    reply.delay = first.delay;
    reply.silent = first.silent;
  }
  return Keep(reply);
}

HomeServer::Reply HomeServer::Keep(Reply reply) {
  const bool isLost = reply.journal && !reply.journal->Keep(reply.change);
  if (isLost) return {.http = 503};
  reply.journal.reset();
  return reply;
}

HomeServer::Reply HomeServer::Decide(const Request& request) {
  std::lock_guard guard(lock);
  const std::string path = Decode(std::string_view(request.target).substr(0, request.target.find('?')));
  Fault fault;
  if (request.IsFirstTime()) {
    if (options.remember) seen.push_back(request);
    fault = faults.Take(path).value_or(Fault());
  }
  const std::optional<Reply> scripted = fault.Answer();
  Reply reply = scripted ? *scripted : AnswerSafely(request, path);
  reply.delay = fault.delay;
  reply.silent = fault.silent;
  return reply;
}

// ---- The world

// False while the database can't be used.
bool HomeServer::OpenWorld() {
  if (world) return true;
  try {
    world = std::make_unique<World>(options);
    return true;
  } catch (const std::exception& error) {  // perhaps the disk is full; the next call tries again
    std::fprintf(stderr, "%s\n", error.what());
    return false;
  }
}

// Answers also if the database turns out to be unusable, and notes what the disk must have before the answer goes out.
HomeServer::Reply HomeServer::AnswerSafely(const Request& request, const std::string& path) {
  int64_t before = world ? world->database.Changes() : 0;
  Reply reply = Answer(request, path);
  const bool isUnusable = world && !world->database.KeepCopy();
  if (isUnusable) {
    // A new world opens the database anew, or its copy if the file is damaged. To the games this looks like a restart of the
    // server: they log in again, and send what the copy is lacking.
    world.reset();
    constexpr int64_t UNKNOWN = -1;
    before = UNKNOWN;
    reply = Answer(request, path);
  }
  if (world && world->database.Changes() != before) {
    reply.journal = world->database.GetJournal();
    reply.change = world->database.Changes();
  }
  return reply;
}

// ---- Who answers

static bool IsAboutState(const Request& request, const std::string& path) {
  return request.method == "GET" && (path == "/info/gamestate" || path == "/info/gamestate/test");
}

// Calls `work`, and makes its outcome into the text that games read.
static Reply ToReply(const Request& request, const std::string& path, const std::function<json()>& work) {
  Reply reply;
  json answer = {{"statusCode", 0}, {"message", ""}, {"error", ""}, {"attributes", {{"error", ""}}}};
  auto refuse = [&](int status, const std::string& message) {
    answer["statusCode"] = status;
    answer["message"] = answer["error"] = answer["attributes"]["error"] = message;
  };
  try {
    answer.update(work());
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

HomeServer::Reply HomeServer::Answer(const Request& request, const std::string& path) {
  if (!OpenWorld()) return {.http = 503};
  world->content.LookAnew();
  if (path == "/socket.io/") return world->chatSessions.Answer(request);
  if (world->IsDeveloper(request)) {
    const std::optional<Reply> reply = world->tools.Answer(request, path);
    if (reply) return *reply;
  }
  // The server's state needs no database, so games hear it even while that fails.
  if (IsAboutState(request, path)) return ToReply(request, path, [&] { return world->serverState.Answer(); });
  if (world->calls.Find(request.method, path)) return ToReply(request, path, [&] { return MakeCall(request, path); });

  return request.method == "GET" ? AnswerWithFile(path) : Reply{.http = 404};
}

HomeServer::Reply HomeServer::AnswerWithFile(const std::string& path) {
  try {
    Reply file;
    const bool isThere = world->downloads.Find(path, file);
    return isThere ? file : Reply{.http = 404};
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s: %s\n", path.c_str(), error.what());
    return {.http = 404};  // with a higher number, the game would take the whole server for broken
  }
}

json HomeServer::MakeCall(const Request& request, const std::string& path) {
  const Calls::Entry& entry = *world->calls.Find(request.method, path);
  Call call{request, ReadQuery(request.target), ReadBody(request.body.empty() ? "{}" : request.body)};
  if (world->serverState.IsClosed()) throw Refusal{Maintenance, "back soon"};
  world->accounts.Identify(call);
  if (call.account.empty() && entry.callers != Calls::eCallers::Anybody) throw Refusal{Unknown, "log in first"};

  Transaction change(world->database);
  if (entry.callers == Calls::eCallers::Players) {
    world->cloudCopies.Recognise(change, call);
    world->accounts.GivePlayer(change, call);
  }
  if (!call.player.empty()) world->seasons.PayPrizes(change, call.player);  // they wait for the player's first call of a month
  json answer;
  try {
    answer = entry.answer(change, call);
  } catch (const SlowWork&) {
    change.Commit();
    throw;
  }
  change.Commit();
  return answer;
}

void HomeServer::AwaitNews(const Request& request) {
  std::unique_lock guard(lock);
  // Shared, since the caller's session may end while this waits.
  const std::shared_ptr<std::condition_variable_any> news = world ? world->chatSessions.News(request) : nullptr;
  if (news) news->wait_for(guard, std::chrono::seconds(1));
}

// ---- For tests

void HomeServer::Next(const std::string& path, const Fault& fault) {
  std::lock_guard guard(lock);
  faults.Add(path, fault);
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
