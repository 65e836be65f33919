#include <fcntl.h>
#include <sys/wait.h>

#include <fstream>

#include "server/ServerFixture.h"

TEST(HomeServer, OnlyADamagedFileIsSetAside) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / ("rollix-store-" + std::to_string(::getpid()));
  fs::create_directories(folder);
  std::string store = folder / "server.db";
  auto players = [&] {
    HomeServer server({.store = store, .seed = 1});
    server.Handle({"POST", "/user-guest/create", "", "", ""});
    return home::Database(store).One("SELECT COUNT(*) AS count FROM player")["count"].get<int>();
  };
  EXPECT_EQ(players(), 1);
  EXPECT_EQ(players(), 2);

  // Somebody else holds it: it stays as it is.
  {
    home::Database other(store);
    home::Transaction busy(other);
    busy.Run("DELETE FROM gift");
    EXPECT_THROW(players(), std::runtime_error);
  }
  EXPECT_FALSE(fs::exists(store + ".broken"));
  EXPECT_EQ(players(), 3);

  // Damage behind the first pages, then in all of it.
  {
    std::fstream file(store, std::ios::in | std::ios::out | std::ios::binary);
    for (uintmax_t at = 8192; at < fs::file_size(store); at += 4096) file.seekp(long(at)).write("damaged pages", 13);
  }
  EXPECT_EQ(players(), 1);
  std::ofstream(store, std::ios::trunc) << "no database at all, but long enough to be taken for one";
  EXPECT_EQ(players(), 1);
  EXPECT_TRUE(fs::exists(store + ".broken") && fs::exists(store + ".broken2"));
  fs::remove_all(folder);
}

// Else another program that looks into the database takes the journal with it as it leaves, and all that is written from then on.
TEST(HomeServer, HoldsItsDatabaseWhileItRuns) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-held-" + std::to_string(::getpid()));
  {
    HomeServer server({.store = store});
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
  for (const char* part : {"", ".head"}) std::filesystem::remove(store + part);
}

// Whichever page it is: a power cut costs nobody his account, neither at the next start nor under a running server.
TEST(HomeServer, OneBadPageTakesNoAccounts) {
  namespace fs = std::filesystem;
  constexpr int PLAYERS = 100;
  constexpr uintmax_t PAGE = 4096;
  fs::path folder = fs::temp_directory_path() / ("rollix-pages-" + std::to_string(::getpid()));
  fs::create_directories(folder);
  std::string store = folder / "server.db", whole = folder / "whole.db";
  auto create = [](HomeServer& server) {
    return json::parse(server.Handle({"POST", "/user-guest/create", "", "", ""}).body)["statusCode"];
  };
  {
    HomeServer server({.store = store, .seed = 1});
    for (int i = 0; i < PLAYERS; i++) create(server);
  }
  fs::copy_file(store, whole);
  auto damage = [&](uintmax_t page) {
    std::fstream file(store, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(long(page * PAGE)).write(std::string(PAGE, '\0').data(), PAGE);
  };
  auto accounts = [&] { return home::Database(store).One("SELECT COUNT(*) AS count FROM account")["count"]; };
  for (uintmax_t page = 0; page < fs::file_size(whole) / PAGE; page += 3) {
    fs::copy_file(whole, store, fs::copy_options::overwrite_existing);
    damage(page);
    HomeServer server({.store = store, .seed = 2});
    EXPECT_EQ(create(server), 0) << "page " << page;
    EXPECT_EQ(accounts(), PLAYERS + 1) << "page " << page;
  }

  fs::copy_file(whole, store, fs::copy_options::overwrite_existing);
  HomeServer server({.store = store, .seed = 3});
  home::Database other(store);
  for (uintmax_t page = 2; page < 6; page++) damage(page);
  home::Transaction change(other);  // what others change is read anew
  change.Run("UPDATE world SET starts = 9");
  change.Commit();
  EXPECT_EQ(create(server), 0);
  EXPECT_EQ(accounts(), PLAYERS + 1);
  fs::remove_all(folder);
}

TEST(HomeServer, AShortenedFileTakesNoAccounts) {
  namespace fs = std::filesystem;
  fs::path folder = fs::temp_directory_path() / ("rollix-short-" + std::to_string(::getpid()));
  fs::create_directories(folder);
  std::string store = folder / "server.db", whole = folder / "whole.db";
  {
    HomeServer server({.store = store, .seed = 1});
    for (int i = 0; i < 12; i++) server.Handle({"POST", "/user-guest/create", "", "", ""});
  }
  fs::copy_file(store, whole);
  for (int part : {2, 3, 4}) {
    fs::copy_file(whole, store, fs::copy_options::overwrite_existing);
    fs::resize_file(store, fs::file_size(whole) / 4096 * uintmax_t(part) / 5 * 4096);
    HomeServer server({.store = store, .seed = 2});
    EXPECT_EQ(home::Database(store).One("SELECT COUNT(*) AS count FROM account")["count"], 12) << part << "/5";
  }
  fs::remove_all(folder);
}
