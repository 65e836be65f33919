#include <fcntl.h>
#include <sys/wait.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "Database.h"
#include "server/ServerFixture.h"

namespace fs = std::filesystem;

// A database file in a folder of its own, and guests who come to it.
struct DatabaseFile : testing::Test {
  static constexpr uintmax_t PAGE = 4096;
  fs::path folder = fs::temp_directory_path() / ("rollix-store-" + std::to_string(::getpid()));
  std::string store = folder / "server.db";

  void SetUp() override { fs::create_directories(folder); }
  void TearDown() override { fs::remove_all(folder); }

  static int Create(HomeServer& server) {
    return json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["statusCode"];
  }
  int Accounts() { return home::Database(store).One("SELECT COUNT(*) AS count FROM account")["count"]; }
  void Damage(uintmax_t page) {
    std::fstream file(store, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(long(page * PAGE)).write(std::string(PAGE, '\0').data(), PAGE);
  }
};

// Whatever a power cut has made of the file.
TEST_F(DatabaseFile, DamageTakesNoAccounts) {
  constexpr int PLAYERS = 100;
  {
    HomeServer server({.store = store, .seed = 1});
    for (int i = 0; i < PLAYERS; i++) Create(server);
  }
  fs::copy(folder, folder.string() + "/whole");
  uintmax_t size = fs::file_size(store);
  std::map<std::string, std::function<void()>> damages = {
      {"gone", [&] { fs::remove(store); }},
      {"emptied", [&] { fs::resize_file(store, 0); }},
      {"none of ours", [&] { std::ofstream(store, std::ios::trunc) << "no database, but long enough to be taken for one"; }},
  };
  for (uintmax_t part : {2, 3, 4})
    damages[std::to_string(part) + "/5 are left"] = [=, this] { fs::resize_file(store, size / PAGE * part / 5 * PAGE); };
  for (uintmax_t page = 0; page < size / PAGE; page += 10) damages["page " + std::to_string(page)] = [=, this] { Damage(page); };
  for (const auto& [name, damage] : damages) {
    SCOPED_TRACE(name);
    for (const char* part : {"server.db", "server.db.copy"})
      fs::copy_file(folder / "whole" / part, folder / part, fs::copy_options::overwrite_existing);
    damage();
    HomeServer server({.store = store, .seed = 2});
    EXPECT_EQ(Create(server), 0);
    EXPECT_EQ(Accounts(), PLAYERS + 1);
  }
  EXPECT_TRUE(fs::exists(store + ".broken" + std::to_string(damages.size())));

  // If the copy is bad as well, the game begins anew.
  for (const char* part : {"", ".copy"}) std::ofstream(store + part, std::ios::trunc) << "neither is this a database, by far";
  HomeServer server({.store = store, .seed = 3});
  EXPECT_EQ(Create(server), 0);
  EXPECT_EQ(Accounts(), 1);
}

// One that a call meets, and one that nobody would meet for days.
TEST_F(DatabaseFile, DamageUnderARunningServerTakesNoAccounts) {
  for (bool isMet : {true, false}) {
    fs::remove_all(folder);
    fs::create_directories(folder);
    auto server = std::make_unique<HomeServer>(HomeServer::Options{.store = store, .seed = 1});
    for (int i = 0; i < 20; i++) Create(*server);
    server.reset();
    server = std::make_unique<HomeServer>(HomeServer::Options{.store = store, .seed = 2});
    json page, guest;
    if (isMet)
      guest = json::parse(server->Handle({"POST", "/user-guest/create", "", "", ""}).body)["data"];  // and the copy is written
    {
      home::Database other(store);
      for (json moved; moved["log"] != moved["checkpointed"] || moved["busy"] != 0;) moved = other.One("PRAGMA wal_checkpoint");
      page = other.One("SELECT rootpage - 1 AS root FROM sqlite_master WHERE name = ?", isMet ? "account" : "log");
      home::Transaction change(other);  // what others change is read anew
      change.Run("UPDATE world SET starts = 9");
      change.Commit();
    }
    Damage(page["root"]);
    EXPECT_EQ(Create(*server), 0) << isMet;
    if (isMet) {
      EXPECT_EQ(server->Handle({"GET", "/api/user", "", guest["accessToken"], ""}).http, 401) << "he may be lost: he logs in";
    }
    EXPECT_TRUE(fs::exists(store + ".broken")) << isMet;
    EXPECT_EQ(Create(*server), 0) << isMet;
    EXPECT_EQ(Accounts(), isMet ? 23 : 22);
  }
}

TEST_F(DatabaseFile, StaysAsItIsWhileSomebodyElseHoldsIt) {
  {
    HomeServer server({.store = store});
  }
  {
    home::Database other(store);
    home::Transaction busy(other);
    busy.Run("DELETE FROM gift");
    EXPECT_THROW(HomeServer({.store = store}), std::runtime_error);
  }
  EXPECT_FALSE(fs::exists(store + ".broken"));
  HomeServer server({.store = store});
  EXPECT_EQ(Create(server), 0);
}

// Else another program that looks into the database takes the journal with it as it leaves, and all that is written from then on.
TEST_F(DatabaseFile, IsHeldWhileTheServerRuns) {
  HomeServer server({.store = store});
  Create(server);  // the first call writes the copy
  pid_t other = ::fork();
  if (other == 0) {
    struct flock lock = {};
    lock.l_type = F_WRLCK;
    lock.l_start = 0x40000002, lock.l_len = 510;  // where SQLite marks its readers
    bool isHeld = ::fcntl(::open(store.c_str(), O_RDWR), F_GETLK, &lock) == 0 && lock.l_type != F_UNLCK;
    ::_exit(isHeld ? 0 : 1);
  }
  int status = -1;
  ::waitpid(other, &status, 0);
  EXPECT_EQ(status, 0);
}

// Else it grows until a call has to move all of it.
TEST_F(DatabaseFile, TakesOverItsJournalWithEachCopy) {
  HomeServer server({.store = store});
  Create(server);  // the first call writes the copy
  for (int i = 0; i < 1000 && fs::file_size(store) == PAGE; i++) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_GT(fs::file_size(store), PAGE);
}

// Many wait for the disk together; whom it fails isn't told that all is well.
TEST_F(DatabaseFile, AnAnswerWaitsForTheDisk) {
  HomeServer server({.store = store});
  HomeServer::Reply made = server.Decide({"POST", "/user-guest/create", "", "", ""});
  ASSERT_TRUE(made.journal);
  std::vector<std::thread> callers;
  std::atomic<int> kept = 0;
  for (int i = 1; i <= 20; i++) callers.emplace_back([&, i] { kept += made.journal->Keep(made.change + i % 7); });
  for (std::thread& each : callers) each.join();
  EXPECT_EQ(kept, 20);
  EXPECT_EQ(server.Keep(made).http, 200);
  EXPECT_FALSE(server.Decide({"GET", "/info/gamestate", "", "", ""}).journal) << "it has changed nothing";
  made.journal = std::make_shared<home::Journal>("/dev/null");  // which keeps nothing
  EXPECT_EQ(server.Keep(made).http, 503);
}
