/*
 * Sends real requests to small servers on this computer and checks that each ends in one answer,
 * whether it succeeds, fails, times out or is stopped. Ask does the waiting: it runs engine frames
 * until the callback has filled answers, then a few more to catch a second one. The servers'
 * handlers note what has arrived, so the tests can also check what was sent, and how often.
 * Offline mode, the tunnel and the data folder are shared by the process, which is why the tests
 * set them back or choose their own.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>

#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/net/Tunnel.h"
#include "support/LocalServer.h"

static std::vector<HttpReply> answers;

// Runs frames until an answer comes, and a few more: there must be only one.
static HttpReply Ask(const HttpRequest& request, float stopAfter = -1) {
  answers.clear();
  HttpCall call = Http::Send(request, [](const HttpReply& reply) { answers.push_back(reply); });
  // At 2 ms a frame, 3000 frames give up after about 6 seconds, so a lost answer fails the test
  // instead of hanging it.
  for (int i = 0; i < 3000 && answers.empty(); i++) {
    // With 0.05 this stops the call at about frame 25, and again in each frame until the answer
    // comes, so Stop must bear being repeated. A negative value leaves the call alone.
    if (stopAfter >= 0 && float(i) * 0.002f >= stopAfter) call.Stop();
    Engine::Frame(0.002f);
    ::usleep(2000);
  }
  for (int i = 0; i < 5; i++) Engine::Frame(0.002f);
  EXPECT_EQ(answers.size(), 1u);
  EXPECT_FALSE(call.Running());
  return answers.empty() ? HttpReply() : answers[0];
}

TEST(Http, EveryRequestEndsInOneAnswer) {
  std::atomic<int> tries = 0;
  std::string seen;
  LocalServer other([&](const std::string& request) {
    seen = request;
    return LocalServer::Ok("other");
  });
  LocalServer server([&](const std::string& request) -> std::string {
    seen = request;
    // An empty reply closes the connection. With one retry, the first Ask uses up tries 1 and 2
    // and ends with status 0; the second one meets try 3 and gets "third".
    if (request.starts_with("GET /flaky")) return ++tries < 3 ? "" : LocalServer::Ok("third");
    if (request.starts_with("GET /away"))
      return "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nConnection: close\r\nLocation: " + other.Address() + "\r\n\r\n";
    if (request.starts_with("GET /round"))
      return "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nConnection: close\r\nLocation: /round\r\n\r\n";
    if (request.starts_with("GET /missing")) return "HTTP/1.1 404 Not Found\r\nConnection: close\r\nContent-Length: 4\r\n\r\ngone";
    if (request.starts_with("GET /slow")) {
      ::usleep(400000);
      return LocalServer::Ok("late");
    }
    return LocalServer::Ok("hello", "X-Mark: 7\r\n");
  });

  HttpRequest post{server.Address("/x"), "POST", "{\"a\":1}"};
  post.headers["Content-Type"] = "application/json";
  post.secretHeaders["authorization"] = "token";
  HttpReply reply = Ask(post);
  EXPECT_TRUE(reply.Ok());
  EXPECT_EQ(reply.body, "hello");
  EXPECT_EQ(reply.headers.Get("x-mark"), "7");
  EXPECT_NE(seen.find("authorization: token"), seen.npos);
  EXPECT_TRUE(seen.ends_with("{\"a\":1}"));

  HttpRequest away{server.Address("/away")};
  away.secretHeaders["authorization"] = "token";
  EXPECT_EQ(Ask(away).body, "other");
  // Both servers write to seen, and the body shows that the other one wrote last. A secret header
  // must not follow a redirect to another address.
  EXPECT_EQ(seen.find("authorization"), seen.npos);

  // This address leads to itself, so the number of redirects needs a limit.
  EXPECT_EQ(Ask(HttpRequest{server.Address("/round")}).end, eHttpEnd::Failure);
  EXPECT_EQ(Http::Get(server.Address("/away")).body, "other");

  HttpRequest flaky{server.Address("/flaky")};
  flaky.retries = 1;
  EXPECT_EQ(Ask(flaky).status, 0);
  EXPECT_EQ(Ask(flaky).body, "third");

  // A kept connection breaks after the server has taken the request.
  for (bool isSentOnce : {false, true}) {
    std::atomic<int> taken = 0;
    LocalServer keeper([&](const std::string& request) -> std::string {
      if (request.starts_with("GET")) return "HTTP/1.1 200 OK\r\nConnection: keep-alive\r\nContent-Length: 0\r\n\r\n";
      taken++;
      return "";
    });
    // The GET leaves an open connection for the POST to use again. When that breaks, an ordinary
    // message is sent once more on a new one, so taken is 2. With isSentOnce it stays 1, for what
    // must not happen twice.
    EXPECT_TRUE(Ask(HttpRequest{keeper.Address()}).Ok());
    HttpRequest message{keeper.Address(), "POST", "hello"};
    message.isSentOnce = isSentOnce;
    EXPECT_EQ(Ask(message).status, 0);
    EXPECT_EQ(taken, isSentOnce ? 1 : 2);
  }

  reply = Ask(HttpRequest{server.Address("/missing")});
  EXPECT_EQ(reply.status, 404);
  EXPECT_EQ(reply.body, "gone");
  EXPECT_FALSE(reply.Ok());

  HttpRequest slow{server.Address("/slow")};
  slow.timeout = 0.1f;
  EXPECT_EQ(Ask(slow).end, eHttpEnd::Failure);
  // The timeout is out of the way now, and the stop at 0.05 s comes long before the reply at 0.4
  // s.
  slow.timeout = 0;
  EXPECT_EQ(Ask(slow, 0.05f).end, eHttpEnd::Stopped);

  EXPECT_EQ(Ask(HttpRequest{"file:///etc/passwd"}).status, 0);
  Http::SetOffline(true);
  EXPECT_EQ(Ask(HttpRequest{server.Address()}).end, eHttpEnd::Failure);
  Http::SetOffline(false);
}

// No server on the player's own computer may stand in for the one that the game plays with.
TEST(Http, AnotherComputersServerIsReachedByItsSocketAlone) {
  const std::string socket = testing::TempDir() + "a server of " + std::to_string(::getpid());
  LocalServer standIn([](const std::string&) { return LocalServer::Ok("here"); });
  auto isOnline = [] {
    // One long frame gives Online() the time to notice what has changed since the last call.
    Engine::Frame(3.1f);
    return DeviceInfo::Online();
  };
  Tunnel::Use(socket);
  EXPECT_FALSE(isOnline());
  {
    std::string seen;
    LocalServer far([&](const std::string& request) { return seen = request, LocalServer::Ok("there"); }, socket);
    EXPECT_TRUE(isOnline());
    // The address is standIn's, but the answer comes through the socket. The address lives on in
    // the Host header alone.
    EXPECT_EQ(Ask(HttpRequest{standIn.Address("/x")}).body, "there");
    EXPECT_NE(seen.find("Host: 127.0.0.1:"), seen.npos);
  }
  EXPECT_TRUE(Files::Exists(socket));
  // The server is gone and its socket file is still there, so a look at the file isn't enough. Nor
  // may the request below fall back to standIn, which is still running.
  EXPECT_FALSE(isOnline());
  EXPECT_EQ(Ask(HttpRequest{standIn.Address("/x")}).status, 0);
  Files::Delete(socket);
  Tunnel::Use("");
  EXPECT_EQ(Ask(HttpRequest{standIn.Address("/x")}).body, "here");
}

// This is the last thing that the player has won before closing the game.
TEST(Http, WhatIsSentAtTheEndStillArrives) {
  // In this style the child starts the test program anew and runs this test from its beginning. So
  // it has a working server of its own, whose threads a plain fork would have lost, and its
  // message lands in the child's stderr, where EXPECT_EXIT looks for it.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  LocalServer server([](const std::string& request) {
    if (request.ends_with("won")) std::fprintf(stderr, "it has arrived");
    return LocalServer::Ok("");
  });
  // No frame runs between Send and exit, so the request has to be finished while the program ends.
  auto end = [&] {
    Http::Send({server.Address(), "POST", "won"}, {});
    std::exit(0);
  };
  EXPECT_EXIT(end(), testing::ExitedWithCode(0), "it has arrived");
}

TEST(Http, FilesComeWholeOrNotAtAll) {
  char folder[] = "/tmp/rollix-test-XXXXXX";
  Files::SetDataFolder(::mkdtemp(folder));
  std::atomic<int> asked = 0;
  LocalServer server([&](const std::string& request) -> std::string {
    asked++;
    if (request.starts_with("GET /same")) return "HTTP/1.1 304 Not Modified\r\nConnection: close\r\n\r\n";
    std::string reply = LocalServer::Ok(std::string(50000, 'x'));
    // The connection ends after 20000 bytes, in the middle of the body. The part that did arrive
    // must not show up as a file.
    return request.starts_with("GET /cut") ? reply.substr(0, 20000) : reply;
  });
  HttpRequest request{server.Address("/cut")};
  request.file = Files::DataFolder() + "pack";
  EXPECT_FALSE(Ask(request).Ok());
  EXPECT_TRUE(Files::List(Files::DataFolder()).empty());
  request.file = "/no/such/folder";
  request.address = server.Address("/whole");
  EXPECT_FALSE(Ask(request).Ok());
  request.file = Files::DataFolder() + "pack";
  EXPECT_TRUE(Ask(request).Ok());
  EXPECT_EQ(Files::Read(request.file)->size(), 50000u);

  // A reply without the bytes leaves the old file, and one that is too large isn't fetched again.
  request.address = server.Address("/same");
  EXPECT_TRUE(Ask(request).Ok());
  request.address = server.Address("/whole");
  request.largest = 100;
  request.retries = 3;
  asked = 0;
  EXPECT_EQ(Ask(request).error, "too large");
  // The file would be as large the next time, so the three retries stay unused.
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(Files::Read(request.file)->size(), 50000u);
  std::filesystem::remove_all(folder);
}

TEST(Http, FakesMayAnswerLater) {
  int asked = 0, sent = 0;
  Http::SetFake([&](const HttpRequest&) {
    sent++;
    HttpReply reply;
    // The fake is asked again and again until it has an answer: nine times nothing, then the reply
    // at the tenth. As asked is 10 afterwards, nobody asks once the answer is there.
    reply.later = [&]() -> std::optional<HttpReply> {
      if (++asked < 10) return std::nullopt;
      return HttpReply{eHttpEnd::Reply, 200, "late"};
    };
    return reply;
  });
  EXPECT_EQ(Ask(HttpRequest{"https://far.example"}).body, "late");
  EXPECT_EQ(asked, 10);

  HttpRequest impatient{"https://far.example"};
  impatient.timeout = 0.01f;
  impatient.retries = 2;
  // From -1000 it would take 1010 questions to get an answer, far more than fit into 0.01 s. So
  // the first try and both retries time out, which makes three, and the last request below is
  // still waiting when it is stopped.
  asked = -1000, sent = 0;
  EXPECT_EQ(Ask(impatient).end, eHttpEnd::Failure);
  EXPECT_EQ(sent, 3);
  EXPECT_EQ(Ask(HttpRequest{"https://far.example"}, 0.01f).end, eHttpEnd::Stopped);
}
