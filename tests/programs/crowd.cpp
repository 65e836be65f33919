// crowd: tests a home server with many players at once, and kills it on the way.
//
//   crowd [GAMES] [SECONDS] [--within SECONDS]      20 games for 6 seconds, unless other numbers are given
//
// Every ten games are a team. The players of a team write to each other, wait for messages, win levels and look at the ranking.
// At half time the server is killed and started again. At the end, everything that the server has confirmed must still be there,
// and no message may have reached another team. The program prints how long messages took to reach each mate. With --within, 99
// of 100 must have taken less time than that.
#include <httplib.h>

#include <atomic>
#include <filesystem>
#include <iostream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <thread>

#include "engine/data/Encoding.h"
#include "support/ServerProcess.h"

using json = nlohmann::json;
using Clock = std::chrono::steady_clock;
namespace fs = std::filesystem;

static constexpr int TEAM = 10;
static const int PORT = 20000 + ::getpid() % 20000;  // Differs between processes, so that several can run at once.

static std::atomic<bool> isOver = false;
static std::mutex lock;
static std::map<std::string, Clock::time_point> sent;  // When each text was sent.
static std::set<std::string> confirmed;
static std::vector<double> delays;
static std::atomic<int> strayed = 0, calls = 0;

static void Wait(double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); }

// ---- The server

static std::string store;
static ServerProcess StartServer() {
  ServerProcess server(PORT, store);
  for (int i = 0; i < 300; i++, Wait(0.1))
    if (httplib::Client("127.0.0.1", PORT).Get("/info/gamestate")) return server;
  std::cerr << "the server doesn't start\n";
  std::exit(1);
}

// ---- A game

struct Game {
  int number = 0, level = 0, confirmedLevel = 0;
  std::string team;  // its id
  json account;
  std::mutex own;
  std::string token, session;

  static bool IsDone(const json& reply) { return reply.is_object() && reply.value("statusCode", 1) == 0; }
  // Null when there is no answer.
  json Call(const std::string& method, const std::string& path, const json& body = {}) {
    httplib::Client client("127.0.0.1", PORT);
    client.set_read_timeout(20);
    httplib::Request request;
    request.method = method, request.path = path;
    {
      std::lock_guard guard(own);
      if (!token.empty()) request.headers.emplace("authorization", token);
    }
    if (!body.is_null()) request.body = body.dump(), request.headers.emplace("Content-Type", "application/json");
    auto reply = client.send(request);
    calls++;
    if (reply && reply->status == 401) return LogIn(), json();
    return reply && reply->status == 200 ? json::parse(reply->body, nullptr, false) : json();
  }
  void LogIn() {
    httplib::Client client("127.0.0.1", PORT);
    std::string id = account["id"], secret = account["token"];
    auto nonce = client.Get("/user-guest/nonce?id=" + id);
    if (!nonce || nonce->status != 200) return;
    json body = {{"id", id}, {"sig", Encoding::Md5(secret + json::parse(nonce->body)["nonce"].get<std::string>())}};
    auto reply = client.Post("/user-guest/authenticate", body.dump(), "application/json");
    if (!reply || reply->status != 200) return;
    json answer = json::parse(reply->body);
    std::lock_guard guard(own);
    if (answer["statusCode"] == 0) token = answer["data"]["accessToken"];
  }
  bool SignUp() {
    json made = Call("POST", "/user-guest/create");
    if (made.is_null()) return false;
    account = made["data"]["user"];
    token = made["data"]["accessToken"];
    return PostLevel(1);
  }
  bool PostLevel(int reached) {
    json profile = {
        {"username", "Player" + std::to_string(number)}, {"countryCode", "de"}, {"totalStar", 3 * reached}, {"levelMax", reached}};
    json reply = Call("POST", "/api/user/postUser", profile);
    if (!IsDone(reply)) return false;
    confirmedLevel = reached;
    return true;
  }

  // ---- Its chat
  std::string Address() {
    std::lock_guard guard(own);
    return "/socket.io/?EIO=4&transport=polling" + (session.empty() ? "" : "&sid=" + session);
  }
  bool Emit(const std::string& packet) {
    httplib::Client client("127.0.0.1", PORT);
    auto reply = client.Post(Address(), packet, "text/plain");
    calls++;
    return reply && reply->status == 200;
  }
  bool Connect() {
    json access = Call("GET", "/api/gametoken");
    if (!IsDone(access)) return false;
    {
      std::lock_guard guard(own);
      session.clear();
    }
    auto greeting = httplib::Client("127.0.0.1", PORT).Get(Address());
    if (!greeting || greeting->status != 200) return false;
    {
      std::lock_guard guard(own);
      session = json::parse(greeting->body.substr(1))["sid"];
    }
    json join = {{"userId", ""}, {"roomId", access["roomId"]}, {"accessToken", access["accessToken"]}, {"option", 0}};
    return Emit("40/chat,\x1e"
                "42/chat," +
                json{"join", join}.dump());
  }
  // Asks for one event, and returns only the part of the answer that belongs to it.
  json Ask(const std::string& event, const json& record) {
    if (!Emit("42/chat," + json{event, record}.dump())) return {};
    for (int i = 0; i < 20; i++)
      for (const json& each : Hear())
        if (each[0] == event) return each[1];
    return {};
  }
  std::vector<json> Hear() {
    httplib::Client client("127.0.0.1", PORT);
    client.set_read_timeout(40);
    auto reply = client.Get(Address());
    if (!reply || reply->status != 200) throw std::runtime_error("lost");
    std::vector<json> events;
    std::stringstream packets(reply->body);
    for (std::string packet; std::getline(packets, packet, '\x1e');) {
      if (packet == "2") Emit("3");
      if (packet == "1") throw std::runtime_error("ended");
      if (packet.starts_with("42/chat,")) events.push_back(json::parse(packet.substr(8)));
    }
    return events;
  }

  void Listen() {
    while (!isOver) try {
        if (!Connect()) {
          Wait(0.3);
          continue;
        }
        while (!isOver)
          for (const json& event : Hear()) Take(event[0], event[1]);
      } catch (const std::exception&) {
        Wait(0.2);
      }
  }
  void Take(const std::string& event, const json& record) {
    auto now = Clock::now();
    auto textOf = [](const json& message) { return json::parse(message["msg"].get<std::string>()).value("msg", ""); };
    std::lock_guard guard(lock);
    if (event == "chat" && record["statusCode"] == 0) confirmed.insert(textOf(record["info"]["msgs"][0]));
    if (event != "news" || record["type"] != 1) return;
    std::string text = textOf(record);
    auto found = sent.find(text);
    if (found == sent.end()) return;  // This text comes from a computed player of the server.
    delays.push_back(std::chrono::duration<double>(now - found->second).count());
    strayed += !text.ends_with(" " + team.substr(team.size() - 8));
  }
  void Play() {
    for (int i = 0; !isOver; i++) {
      Wait(0.8 + 0.05 * (number * 7 % 10));
      if (i % 4 == 1) {
        PostLevel(++level);
      } else if (i % 10 == 2) {
        Call("GET", "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=100&skip=0");
      } else {
        std::string text = "game " + std::to_string(number) + " says " + std::to_string(i) + " " + team.substr(team.size() - 8);
        {
          std::lock_guard guard(lock);
          sent[text] = Clock::now();
        }
        Emit("42/chat," + json{"chat", {{"type", 1}, {"msg", json{{"msg", text}}.dump()}}}.dump());
      }
    }
  }
};

// How many levels and messages the server has lost although it had confirmed them.
static int Lost(std::vector<std::unique_ptr<Game>>& games) {
  std::set<std::string> kept;
  int lost = 0;
  for (auto& game : games) {
    game->LogIn();
    json profile = game->Call("GET", "/api/user");
    if (profile["userData"]["levelMax"] < game->confirmedLevel) lost++;
    if (game->number % TEAM || !game->Connect()) continue;
    for (int offset = 0, total = 1; offset < total; offset += 100) {
      json page = game->Ask("listmsg", {{"offset", offset}, {"limit", 100}});
      total = page["info"]["totalCount"];
      for (const json& message : page["info"]["msgs"])
        if (message["type"] == 1) kept.insert(json::parse(message["msg"].get<std::string>()).value("msg", ""));
    }
  }
  for (const std::string& text : confirmed) lost += !kept.contains(text);
  return lost;
}

// Waits for so many seconds. On a busy machine it waits longer, until the server confirms messages again.
static void LetThemPlay(double seconds) {
  auto Confirmed = [] {
    std::lock_guard hold(lock);
    return confirmed.size();
  };
  size_t before = Confirmed();
  Wait(seconds);
  for (int i = 0; i < 300 && Confirmed() == before; i++) Wait(0.2);
}

int main(int count, char** arguments) {
  std::vector<double> numbers;
  double within = 0;
  for (int i = 1; i < count; i++)
    if (std::string(arguments[i]) == "--within" && i + 1 < count) within = std::atof(arguments[++i]);
    else numbers.push_back(std::atof(arguments[i]));
  int size = numbers.size() > 0 ? int(numbers[0]) : 20;
  double seconds = numbers.size() > 1 ? numbers[1] : 6;

  fs::path folder = fs::temp_directory_path() / ("rollix-crowd-" + std::to_string(::getpid()));
  fs::create_directories(folder);
  store = folder / "server.db";
  ServerProcess server = StartServer();

  std::vector<std::unique_ptr<Game>> games;
  for (int i = 0; i < size; i++) {
    Game& game = *games.emplace_back(std::make_unique<Game>());
    game.number = i;
    if (!game.SignUp()) return std::cerr << "no account\n", server.Kill(), 1;
    json team = i % TEAM ? game.Call("POST", "/api/team/join", {{"teamid", games[size_t(i / TEAM * TEAM)]->team}})
                         : game.Call("POST", "/api/team/create", {{"name", "Team " + std::to_string(i)}, {"type", 1}});
    game.team = team["data"]["teamid"];
  }
  std::vector<std::thread> threads;
  for (auto& game : games) {
    threads.emplace_back([&game] { game->Listen(); });
    threads.emplace_back([&game] { game->Play(); });
  }
  LetThemPlay(seconds / 2);
  server.Kill();
  server = StartServer();
  LetThemPlay(seconds / 2);
  isOver = true;
  for (std::thread& thread : threads) thread.join();

  int lost = Lost(games);
  server.Kill();
  fs::remove_all(folder);
  std::sort(delays.begin(), delays.end());
  auto quicker = [](double part) { return delays.empty() ? 99 : delays[size_t(double(delays.size() - 1) * part)]; };
  std::printf(
      "%d games, %d calls, %zu messages confirmed, %zu heard by mates: half within %.3f s, 99 of 100 within %.3f s, all within %.3f s\n",
      size, calls.load(), confirmed.size(), delays.size(), quicker(0.5), quicker(0.99), quicker(1));
  std::printf("%d lost, %d heard by strangers\n", lost, strayed.load());
  return lost || strayed || confirmed.empty() || (within > 0 && quicker(0.99) > within);
}
