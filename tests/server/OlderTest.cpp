/*
 * Writes rows as an older server left them into a database file, lets child processes take that
 * file over, and compares what the tables then hold with TODAY. The processes share nothing but
 * the file: the parent fills and closes it, each child opens it anew, and the parent looks into it
 * after the child has gone. The first child dies before it commits, so the next one has to begin
 * from the same old rows.
 */
#include <sys/wait.h>

#include "World.h"
#include "database/Older.h"
#include "server/ServerFixture.h"

// Several things in each table, told apart by their keys, and the machine's users by their numbers.
static constexpr const char* OLDER[] = {
    "INSERT INTO world VALUES(1767225600, 7)",
    "INSERT INTO score VALUES('', 'paced', 1767312000), ('', 'teamgift-A', 1), ('ada', 'teamchest-20261116', 4), "
    "('ada', 'teamchest-20261116-before', 99), ('ada', 'help-150', 3), ('eve', 'removed', 1), "
    "('ben', 'left team-1 teamchest-20261116', 5), ('former team-1', 'teamchest-20261116', 12), "
    "('user 1', 'bought-Mission Pass-missionpass-20261101', 2), ('neighbour-395', 'mate of team-1', 1767312060)",
    "INSERT INTO player(id, username, team) VALUES('ada', 'Ada', 'team-1')",
    "INSERT INTO best VALUES('ada', 34), ('ada brought', 40)",
    "INSERT INTO won VALUES('user 1', 1767312000, 20454, 5), ('user 1 wrong code', 0, 20454, 7), ('user -1 team', 0, 20454, 1)",
    "CREATE TABLE name(name TEXT PRIMARY KEY, user INTEGER)",
    "INSERT INTO name VALUES('Ada', 1), ('Papa', 0), ('Gone', 54321)",
    "ALTER TABLE account ADD COLUMN secret TEXT",
    "INSERT INTO account(id, kind, subject, secret, created) VALUES('a', 'google', 'Ada', 'key', 5), ('g', 'google', 'Gone', 'other', 6), "
    "('p', 'google', 'Papa', NULL, 7)",
    // Two devices are signed in to Ada's account. On a third one the player is still choosing a progress.
    "CREATE TABLE link(guest TEXT PRIMARY KEY, social TEXT)",
    "INSERT INTO link VALUES('phone', 'a'), ('tablet', 'a'), ('third', 'a')",
    "INSERT INTO account(id, kind, player) VALUES('phone', 'guest', 'ada'), ('tablet', 'guest', 'ada'), ('third', 'guest', 'eve')",
    "UPDATE account SET player = 'ada' WHERE id = 'a'",
};
// Each pair is a query and the rows it must bring, sorted where there are several. Some values are
// worked out: the 12 points of 'former team-1' include Ben's 5, so 7 are left for the nameless row
// in former. User numbers become names of this machine, which must call 0 root and 1 daemon and
// know no 54321, hence '#54321'. Phone and tablet play the account's own progress and move to
// oldergame, while the third device has another one and keeps it.
static constexpr std::pair<const char*, const char*> TODAY[] = {
    {"SELECT * FROM score", R"([{"player": "ada", "event": "teamchest-20261116", "score": 4}])"},
    {"SELECT since FROM paced", R"([{"since": 1767312000}])"},
    {"SELECT id FROM payment", R"([{"id": "teamgift-A"}])"},
    {"SELECT player, team, total FROM arrival", R"([{"player": "ada", "team": "team-1", "total": 99}])"},
    {"SELECT week, times FROM helped", R"([{"week": 150, "times": 3}])"},
    {"SELECT player FROM expelled", R"([{"player": "eve"}])"},
    {"SELECT player, score FROM former ORDER BY player", R"([{"player": "", "score": 7}, {"player": "ben", "score": 5}])"},
    {"SELECT person, pack, sale, times FROM bought",
     R"([{"person": "user daemon", "pack": "Mission Pass", "sale": "missionpass-20261101", "times": 2}])"},
    {"SELECT player, team FROM mate", R"([{"player": "neighbour-395", "team": "team-1"}])"},
    {"SELECT player, level FROM best", R"([{"player": "ada", "level": 34}])"},
    {"SELECT player, level FROM brought", R"([{"player": "ada", "level": 40}])"},
    {"SELECT person, levels FROM won", R"([{"person": "user daemon", "levels": 5}])"},
    {"SELECT person, deed, times FROM deed ORDER BY times",
     R"([{"person": "user ", "deed": "team", "times": 1}, {"person": "user daemon", "deed": "wrong code", "times": 7}])"},
    {"SELECT token, account, used, ended FROM devicekey ORDER BY token",
     R"([{"token": "key", "account": "a", "used": 5, "ended": 0}, {"token": "other", "account": "g", "used": 6, "ended": 0}])"},
    {"SELECT guest, key FROM oldergame ORDER BY guest", R"([{"guest": "phone", "key": "key"}, {"guest": "tablet", "key": "key"}])"},
    {"SELECT id FROM account WHERE player <> '' ORDER BY id", R"([{"id": "a"}, {"id": "third"}])"},
    {"SELECT account, login FROM signin ORDER BY account",
     R"([{"account": "a", "login": "daemon"}, {"account": "g", "login": "#54321"}, {"account": "p", "login": "root"}])"},
};

// Also when it is killed just before all of it is kept.
TEST(HomeServer, AnOlderDatabaseGoesOn) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-older-" + std::to_string(::getpid()));
  {
    // The block closes this connection before the first fork, since an open SQLite connection must
    // not be carried into a child process.
    home::Database old(store);
    home::Transaction change(old);
    for (const char* sql : OLDER) change.Run(sql);
    change.Commit();
  }
  // The second round takes over what the killed one left, and the third a database that is already
  // new, where nothing may change.
  for (bool isKilled : {true, false, false}) {
    pid_t server = ::fork();
    if (server == 0) {
      home::Database database(store);
      home::Transaction change(database);
      home::TakeOverOlder(database, change, "root");
      // SIGKILL can't be caught, so no destructor rolls the change back. The next opening has to
      // find the old state by itself.
      if (isKilled) ::raise(SIGKILL);
      change.Commit();
      ::_exit(0);
    }
    ::waitpid(server, nullptr, 0);
    home::Database database(store);
    // The table called name belongs to the older layout, so it tells which state the file is in.
    EXPECT_EQ(database.Has("SELECT name FROM sqlite_master WHERE name = 'name'"), isKilled);
    if (isKilled) continue;
    for (const auto& [sql, rows] : TODAY) EXPECT_EQ(json(database.Rows(sql)), json::parse(rows)) << sql;
  }
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
}
