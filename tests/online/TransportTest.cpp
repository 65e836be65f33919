#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "online/transport/ServerStatusChecker.h"
#include "online/transport/TimeOnline.h"
#include "support/Bed.h"

namespace {
struct Transport : testing::Test {
  std::vector<HttpRequest> seen;
  std::vector<std::string> answers;
  std::function<int(const HttpRequest&)> status = [](const HttpRequest&) { return 200; };

  Transport() {
    Bed::Start();
    Object::Create("Account")->Add<AuthenManager>();
    Http::SetFake([this](const HttpRequest& request) {
      seen.push_back(request);
      HttpReply reply;
      reply.status = status(request);
      reply.end = reply.status ? eHttpEnd::Reply : eHttpEnd::Failure;
      reply.body = request.method + std::to_string(seen.size());
      return reply;
    });
  }
  // Notes what becomes of a request under this name.
  Task<> Ask(std::string name, std::string method, std::string url, std::string body = "", UWROptions options = {}) {
    UWRReply reply = co_await UWRManager::I->Send(method, url, body, options);
    answers.push_back(name + ":" + (reply ? reply.text : "failed"));
  }
  std::string Game(const std::string& path) { return OnlineManager::GetGameURL(path); }
};
}  // namespace

TEST_F(Transport, EveryRequestGetsOneAnswer) {
  Ask("a", "GET", Game("/x"));
  Ask("b", "GET", Game("/x"));
  Ask("c", "POST", Game("/x"), "{1}");
  Ask("d", "POST", Game("/x"), "{2}");
  Bed::Frames(4);
  std::ranges::sort(answers);
  EXPECT_EQ(answers, std::vector<std::string>({"a:GET1", "b:GET1", "c:failed", "d:POST3"})) << "equal reads join, a write replaces";
  answers.clear();

  Http::SetOffline(true);
  Ask("offline", "GET", Game("/x"));
  Ask("foreign", "GET", "http://example.com/x");
  EXPECT_EQ(answers.size(), 2u) << "told at once";
  Http::SetOffline(false);
  Ask("plain", "GET", "http://example.com/x");
  EXPECT_EQ(answers.back(), "plain:failed") << "only this machine is spoken to in the clear";
}

TEST_F(Transport, TriesAgainWithTheAccountOfTheMoment) {
  AuthenManager::GameAccessToken[eUserAuthenType::Guest] = "first";
  status = [this](const HttpRequest&) {
    AuthenManager::GameAccessToken[eUserAuthenType::Guest] = "second";
    return seen.size() < 3 ? 404 : 200;
  };
  Ask("a", "PUT", Game("/x"), "{}", UWROptions::Account());
  Bed::Frames(8);
  EXPECT_EQ(answers, std::vector<std::string>({"a:PUT3"}));
  EXPECT_EQ(seen[0].secretHeaders.Get("authorization"), "first");
  EXPECT_EQ(seen[2].secretHeaders.Get("authorization"), "second");
  EXPECT_FALSE(seen[2].secretHeaders.Contains("x-data-hash"));

  for (const char* other :
       {"https://example.com/127.0.0.1:51002", "https://127.0.0.1:51002@example.com/", "http://127.0.0.1:51002.example.com/"}) {
    size_t before = seen.size();
    Ask("b", "GET", other, "", UWROptions::Account());
    Bed::Frames(8);
    for (size_t i = before; i < seen.size(); i++) EXPECT_TRUE(seen[i].secretHeaders.Empty()) << other;
  }
}

TEST_F(Transport, AFailingServerClosesTheWayUntilItIsBack) {
  Object::Create("Status")->Add<ServerStatusChecker>();
  std::string state = R"({"statusCode":0,"data":{"status":"Maintenance","update":2}})";
  Http::SetFake([&](const HttpRequest& request) {
    seen.push_back(request);
    HttpReply reply;
    reply.end = eHttpEnd::Reply;
    bool asksStatus = request.address.find("/info/gamestate") != std::string::npos;
    reply.status = asksStatus ? 200 : 503;
    reply.body = state;
    return reply;
  });
  Ask("a", "GET", "https://example.com/x");
  Bed::Frames(8);
  EXPECT_TRUE(ServerStatusChecker::IsServerActive()) << "not our server";
  Ask("b", "GET", Game("/x"));
  Bed::Frames(7);
  EXPECT_EQ(answers.size(), 2u);
  Bed::Frames(4);
  EXPECT_TRUE(ServerStatusChecker::IsServerMaintain());
  EXPECT_EQ(ServerStatusChecker::update, 2);

  size_t asked = seen.size();
  ServerStatusChecker::OnCheckStatus();
  Bed::Run(59);
  EXPECT_EQ(seen.size(), asked) << "it asks by itself, but not before a minute";
  state = R"({"statusCode":0,"data":{"status":"active","update":0}})";
  Bed::Run(242);
  EXPECT_TRUE(ServerStatusChecker::IsServerActive());
  asked = seen.size();
  Bed::Run(301);
  EXPECT_EQ(seen.size(), asked);
}

TEST_F(Transport, TheClockFollowsTheServerAndTheCountry) {
  int64_t device = DateTime::UnixNow();
  EXPECT_EQ(TimeOnline::Now(), device);
  TimeOnline::UpdateServerTime(1'000'000);
  DateTime::MoveDeviceClock(-5000);
  Clock::Skip(10.7);
  Bed::Frames();
  EXPECT_EQ(TimeOnline::Now(), 1'000'010);
  OnlineManager::I->SetCheatAddHour(-0.5f);
  EXPECT_EQ(TimeOnline::Now(), 1'000'010 - 1800);
  OnlineManager::I->SetCheatAddHour(0);

  const struct {
    const char* country;
    DateTime time;
    int hours;
  } zones[] = {{"us", {2026, 3, 8, 6}, -5}, {"us", {2026, 3, 8, 8}, -4}, {"de", {2026, 7, 1}, 2}, {"de", {2026, 10, 25, 2}, 1},
               {"au", {2026, 1, 1}, 11},    {"au", {2026, 7, 1}, 10},    {"jp", {2026, 7, 1}, 9}};
  for (const auto& zone : zones) {
    TimeOnline::UpdateTimeZone(zone.country);
    TimeOnline::UpdateServerTime(zone.time.Seconds());
    EXPECT_EQ(TimeOnline::UtcOffsetHour(), zone.hours) << zone.country << zone.time.Format();
  }
  Preferences::Delete("FirstZone");
  for (int hours : {3, -8}) {  // he flies away
    DateTime::SetDeviceZone(hours * 3600);
    TimeOnline::UpdateTimeZone("");
    EXPECT_EQ(TimeOnline::UtcOffsetHour(), 3) << "the first zone stays where nobody knows his country";
  }
  DateTime::SetDeviceZone(0);
  TimeOnline::UpdateTimeZone("vn");
  TimeOnline::UpdateServerTime(DateTime(2025, 3, 12, 20).Seconds());
  EXPECT_EQ(TimeOnline::DateTimeZoneToday(), DateTime(2025, 3, 13));
  EXPECT_EQ(TimeOnline::DateToSeconds(DateTime(-DateTime::SECOND / 2)), 0);
}
