#include <fcntl.h>
#include <sys/wait.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "database/Database.h"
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

namespace {
// A folder that outlives what is built upon it.
struct OwnFolder {
  fs::path folder = fs::temp_directory_path() / ("rollix-deleted-" + std::to_string(::getpid()));
  OwnFolder() { fs::create_directories(folder); }
  ~OwnFolder() { fs::remove_all(folder); }
};

struct ServerOnDisk : OwnFolder, HomeServerTest {
  ServerOnDisk() : HomeServerTest(folder / "server.db") {}

  std::string FilesWith(const std::string& text) const {
    std::string found;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      if (!entry.is_regular_file()) continue;
      std::ifstream file(entry.path(), std::ios::binary);
      std::string bytes(std::istreambuf_iterator<char>(file), {});
      if (bytes.find(text) != bytes.npos) found += entry.path().filename().string() + " ";
    }
    return found;
  }
};
}  // namespace

// Not even in the copy, in the journal, or in what others have got from her.
TEST_F(ServerOnDisk, NoFileKeepsWhatAPlayerDeletes) {
  const std::string HERS = "xq77";
  Device ada = NewGuest("Ada" + HERS, 60, 90), ben = NewGuest("Ben", 60, 90);
  json wishes = {{"name", "Our Team"}, {"icon", 3},          {"description", "Our street " + HERS},
                 {"type", 1},          {"requiredLevel", 0}, {"requiredLeague", 0}};
  json team = Call(ada, "POST", "/api/team/create", wishes)["data"];
  now += 3600;  // her first computed mates have come, and one of them greets her by her name
  Chatter chat{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  chat.Say(1, {{"msg", "Hello all"}});
  now += 20;
  json said = chat.Take("news");
  EXPECT_NE(said.dump().find(HERS), std::string::npos) << said;
  Call(ben, "POST", "/api/team/join", team);
  for (const char* pack : {"Silver", "Gold"}) {
    json events = Call(ada, "GET", "/eventlist?clientVer=1.0&country=de")["data"];
    for (const json& event : events) {
      json log = {{"logName", "teamgift"}, {"keys", {"eventId", "pack"}}, {"vals", {event["id"], pack}}};
      if (event["type"] == "TeamGift") Call(ada, "POST", "/tracking/userlogs", {{"logs", {log}}});
    }
  }
  EXPECT_NE(Call(ben, "GET", "/api/user/gift").dump().find(HERS), std::string::npos);
  std::string token = Link(ada, "ada" + HERS);
  Call(ada, "POST", "/userData", {{"accessToken", token}, {"data", {{"username", "Ada" + HERS}, {"levelMax", 90}}}});
  ASSERT_FALSE(FilesWith(HERS).empty());

  EXPECT_EQ(Call(ada, "DELETE", "/userData", {{"accessToken", token}})["statusCode"], 0);
  for (int i = 0; i < 200 && !FilesWith(HERS).empty(); i++) std::this_thread::sleep_for(std::chrono::milliseconds(50));
  EXPECT_EQ(FilesWith(HERS), "") << "nobody has called since";
}

// SQLite does this by itself when the disk is full. Whoever goes on after such an error must not leave half a call behind.
TEST_F(DatabaseFile, ATransactionThatWasTakenBackChangesNothingMore) {
  home::Database database(store);
  home::Transaction change(database);
  change.Run("ROLLBACK");
  EXPECT_THROW(change.Run("INSERT INTO payment VALUES('late')"), std::runtime_error);
  EXPECT_FALSE(database.Has("SELECT id FROM payment"));
}

TEST_F(DatabaseFile, WhatIsRememberedIsPutRightWhenAChangeIsTakenBack) {
  home::Database database(store);
  for (bool isKept : {true, false}) {
    bool hasHappened = false, isPutRight = false;
    {
      home::Transaction change(database);
      change.Then([&] { hasHappened = true; });
      change.Otherwise([&] { isPutRight = true; });
      if (isKept) change.Commit();
    }
    EXPECT_EQ(hasHappened, isKept);
    EXPECT_NE(isPutRight, isKept);
  }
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
