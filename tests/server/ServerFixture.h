// ServerFixture.h: a home server at a moment of the test's choice, and devices, chats and content for it.
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "HomeServer.h"
#include "engine/core/DateTime.h"

// A client that knows no more than the addresses and members that both sides have agreed on.
class HomeServerTest : public testing::Test {
 protected:
  explicit HomeServerTest(const std::string& store = ":memory:")
      : server({.store = store, .owner = "owner", .wordCost = 1, .clock = [this] { return now; }, .seed = 1}) {}

  int64_t now = DateTime(2026, 11, 28, 12).Seconds();
  HomeServer server;

  struct Device {
    std::string id, secret, nonce, token, hash;
    std::optional<std::string> user;  // of the machine
  };
  json Call(const Device& device, const std::string& method, const std::string& target, const json& body = {}) {
    HomeServer::Reply reply = server.Handle(
        {method, target, body.is_null() ? "" : body.dump(), device.token, device.hash, 0, device.user});
    json answer = json::parse(reply.body, nullptr, false);
    return answer.is_object() ? answer : json{{"statusCode", -1}, {"http", reply.http}};
  }
  Device NewGuest(const std::string& name = "", int stars = 0, int level = 0) {
    json data = Call({}, "POST", "/user-guest/create")["data"];
    Device device{data["user"]["id"], data["user"]["token"], data["user"]["nonce"], data["accessToken"], ""};
    if (!name.empty()) Post(device, name, stars, level);
    return device;
  }
  json Post(const Device& device, const std::string& name, int stars, int level) {
    return Call(device, "POST", "/api/user/postUser",
                {{"username", name},
                 {"avatarId", 3},
                 {"frameId", 0},
                 {"countryCode", "de"},
                 {"totalStar", stars},
                 {"levelMax", level},
                 {"league", 0},
                 {"gameVer", "1.0"},
                 {"resInt", json::array()}});
  }
  int CountMail(const Device& device, int sourceType) {
    json mail = Call(device, "GET", "/api/user/gift")["data"];
    return int(std::ranges::count_if(mail, [&](const json& gift) { return gift["sourceType"] == sourceType; }));
  }
  // Prizes of team events. They are known by their names, since those of the league come in two ways.
  int CountPrizes(const Device& device, const std::string& event) {
    json mail = Call(device, "GET", "/api/user/gift")["data"];
    return int(std::ranges::count_if(mail, [&](const json& gift) { return gift["giftId"].get<std::string>().starts_with(event); }));
  }
  // Without a word it asks what the name needs.
  json SignIn(const Device& device, const std::string& name, const std::string& word = "") {
    return Call({.user = device.user}, "POST", "/home/signin", {{"account", name}, {"word", word}});
  }
  std::string Link(const Device& device, const std::string& name, const std::string& word = "secret") {
    json identity = SignIn(device, name, word);
    return Call(device, "POST", "/user-gg/create", {{"idToken", identity["idToken"]}})["data"]["accessToken"];
  }
};

// One game in the chat of its player's team.
struct Chatter {
  HomeServer& server;
  std::string sid;
  std::vector<json> events;  // that nobody has asked for yet
  std::optional<std::string> user;  // of the machine

  HomeServer::Reply Get() {
    return server.Handle({"GET", "/socket.io/?EIO=4&transport=polling" + (sid.empty() ? "" : "&sid=" + sid), "", "", ""});
  }
  HomeServer::Reply Post(const std::string& packet) {
    return server.Handle({"POST", "/socket.io/?EIO=4&transport=polling&sid=" + sid, packet, "", "", 0, user});
  }
  // All events of this name that have come since the last time.
  std::vector<json> Take(const std::string& name) {
    HomeServer::Reply reply = Get();
    for (size_t at = 0; !reply.waits && (at = reply.body.find("42/chat,", at)) != reply.body.npos; at++)
      events.push_back(json::parse(reply.body.substr(at + 8, reply.body.find('\x1e', at) - at - 8)));
    std::vector<json> found;
    for (const json& event : events)
      if (event[0] == name) found.push_back(event[1]);
    std::erase_if(events, [&](const json& event) { return event[0] == name; });
    return found;
  }
  json Ask(const std::string& name, const json& record) {
    EXPECT_EQ(Post("42/chat," + json{name, record}.dump()).body, "ok");
    std::vector<json> answers = Take(name);
    return answers.size() == 1 ? answers[0] : json();
  }
  json Say(int type, const json& payload) { return Ask("chat", {{"type", type}, {"msg", payload.dump()}}); }
  json Join(const json& access) {
    sid = json::parse(Get().body.substr(1))["sid"];
    Post("40/chat,");
    EXPECT_TRUE(Get().body.starts_with("40/chat,{"));
    return Ask("join", {{"userId", "whoever"},
                        {"roomId", access["roomId"]},
                        {"accessToken", access["accessToken"]},
                        {"option", 1},
                        {"offset", -1},
                        {"limit", 30}});
  }
};

// All that the home server gives out, to be changed. Whoever asks for it removes it.
inline std::filesystem::path CopyOfContent(const std::string& name) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / ("rollix-" + name + "-" + std::to_string(::getpid()));
  fs::path content = fs::read_symlink("/proc/self/exe").parent_path() / "server/content";
  fs::copy(fs::canonical(content), folder, fs::copy_options::recursive);
  return folder;
}
