#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/files/Preferences.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "services/server/ServerStatusChecker.h"
#include "services/server/TimeOnline.h"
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
  AuthenManager::SetGameAccessToken(eUserAuthenType::Guest, "first");
  status = [this](const HttpRequest&) {
    AuthenManager::SetGameAccessToken(eUserAuthenType::Guest, "second");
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
  EXPECT_EQ(ServerStatusChecker::update(), 2);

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

// As behind a school's proxy. Each screen that hears of a change asks again, so this would go round and round.
TEST_F(Transport, ACallThatAlwaysFailsDisturbsNothingElse) {
  Object::Create("Status")->Add<ServerStatusChecker>();
  int questions = 0;
  bool isSilent = false;
  Http::SetFake([&](const HttpRequest& request) {
    const bool asksStatus = request.address.find("/info/gamestate") != std::string::npos;
    if (asksStatus) questions++;
    HttpReply reply;
    if (isSilent) return reply;
    reply.end = eHttpEnd::Reply;
    reply.status = asksStatus ? 200 : 503;
    reply.body = R"({"statusCode":0,"data":{"status":"active","update":0}})";
    return reply;
  });
  constexpr int SECONDS = 60;
  for (int i = 0; i < SECONDS; i++) {
    Ask("blocked", "GET", Game("/x"));
    Bed::Run(1);
  }
  EXPECT_TRUE(ServerStatusChecker::IsServerActive());
  EXPECT_GE(questions, 1);
  EXPECT_LE(questions, 3);

  isSilent = true;
  Bed::Run(30);
  Ask("lost", "GET", Game("/x"));
  Bed::Run(2);
  EXPECT_FALSE(ServerStatusChecker::IsServerActive()) << "no answer at all counts as a failure, too";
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

  TimeOnline::UpdateTimeZone("vn");
  TimeOnline::UpdateServerTime(DateTime(2025, 3, 12, 20).Seconds());
  EXPECT_EQ(TimeOnline::DateTimeZoneToday(), DateTime(2025, 3, 13));
  EXPECT_EQ(TimeOnline::DateToSeconds(DateTime(-DateTime::SECOND / 2)), 0);
}

// The player starts the game there, with a machine that speaks American English, and travels on the next day.
TEST(HomeTime, MidnightIsThatOfTheFirstZone) {
  const struct {
    const char *where, *zone, *country;
    DateTime midnight, utc;
  } cases[] = {
      {"Los Angeles", "PST8PDT,M3.2.0,M11.1.0", "us", {2026, 12, 30}, {2026, 12, 30, 8}},
      {"Los Angeles in summer", "PST8PDT,M3.2.0,M11.1.0", "us", {2026, 7, 2}, {2026, 7, 2, 7}},
      {"Auckland", "NZST-12NZDT,M9.5.0,M4.1.0/3", "us", {2026, 9, 29}, {2026, 9, 28, 11}},
      {"Auckland in winter", "NZST-12NZDT,M9.5.0,M4.1.0/3", "us", {2026, 9, 25}, {2026, 9, 24, 12}},
      {"Sydney", "AEST-10AEDT,M10.1.0,M4.1.0/3", "us", {2026, 9, 29}, {2026, 9, 28, 14}},
      {"Berlin", "CET-1CEST,M3.5.0,M10.5.0/3", "us", {2026, 10, 25}, {2026, 10, 24, 22}},
      {"Berlin after the night", "CET-1CEST,M3.5.0,M10.5.0/3", "us", {2026, 10, 26}, {2026, 10, 25, 23}},
      {"London", "GMT0BST,M3.5.0/1,M10.5.0", "us", {2026, 7, 2}, {2026, 7, 1, 23}},
      {"Kathmandu, which the table of countries lacks", "<+0545>-5:45", "np", {2026, 7, 2}, {2026, 7, 1, 18, 15}},
      {"Accra", "GMT0", "us", {2026, 7, 2}, {2026, 7, 2}},
      {"a device that tells no zone, in Japan", "UTC0", "jp", {2026, 7, 2}, {2026, 7, 1, 15}},
      {"nor its country", "UTC0", "", {2026, 7, 2}, {2026, 7, 2}},
  };
  for (const auto& test : cases) {
    ::setenv("TZ", test.zone, 1);
    Bed::Start({.time = "2026-03-12 10:00:00", .zone = NAN});
    for (const char* next : {test.zone, "EST5EDT,M3.2.0,M11.1.0"}) {
      ::setenv("TZ", next, 1);
      Engine::SetPaused(false);
      TimeOnline::UpdateTimeZone(test.country);
      EXPECT_EQ(DateTime(TimeOnline::UtcAt(test.midnight.Seconds()) * DateTime::SECOND).Format(), test.utc.Format()) << test.where;
      EXPECT_EQ(TimeOnline::WallClock(test.utc.Seconds()), test.midnight.Seconds()) << test.where;
    }
    EXPECT_EQ(DateTime(2026, 7, 1, 12).ToLocal(), DateTime(2026, 7, 1, 8)) << "his device has travelled";
  }
}
