#include "database/Older.h"

#include "calls/Caller.h"
#include "database/Database.h"

namespace home {

// ---- Servers from before 31 December 2026

// The rounds of the team league had names such as "teamleague-20261130-3", with the first day of their window and their
// number in it. So when a designer moved the window, their names changed. Now each round is named by its own first day.
static constexpr const char* OLD_ROUNDS = R"(
SELECT name, 'teamleague-' || strftime('%Y%m%d', substr(name, 12, 4) || '-' || substr(name, 16, 2) || '-' || substr(name, 18, 2),
  (7 * substr(name, 21)) || ' days') AS day
FROM (SELECT event AS name FROM score UNION SELECT cause FROM gift)
WHERE name GLOB 'teamleague-????????-[0-9]' AND day IS NOT NULL)";

static void RenameRounds(Database& database, Transaction& change) {
  for (const json& round : database.Rows(OLD_ROUNDS)) {
    change.Run("INSERT INTO score SELECT player, ?, score FROM score WHERE event = ? "
               "ON CONFLICT(player, event) DO UPDATE SET score = score + excluded.score",
               round["day"], round["name"]);
    change.Run("DELETE FROM score WHERE event = ?", round["name"]);
    change.Run("UPDATE OR IGNORE gift SET cause = ? WHERE cause = ?", round["day"], round["name"]);
  }
}

// The tables `score`, `best` and `won` held all kinds of things, which texts in their keys told apart. Now each kind has a
// table of its own.
static constexpr const char* MOVES[] = {
    "INSERT INTO paced SELECT score FROM score WHERE player = '' AND event = 'paced' AND NOT EXISTS (SELECT 1 FROM paced)",
    "INSERT OR IGNORE INTO payment SELECT event FROM score WHERE player = '' AND event GLOB 'teamgift-*'",
    "DELETE FROM score WHERE player = ''",

    "INSERT OR IGNORE INTO mate SELECT player, substr(event, 9), score FROM score WHERE event GLOB 'mate of *'",
    "DELETE FROM score WHERE event GLOB 'mate of *'",
    "INSERT OR IGNORE INTO expelled SELECT player FROM score WHERE event = 'removed'",
    "DELETE FROM score WHERE event = 'removed'",

    "INSERT OR IGNORE INTO helped SELECT player, substr(event, 6), score FROM score WHERE event GLOB 'help-*' AND length(event) < 10",
    "DELETE FROM score WHERE event GLOB 'help-*' AND length(event) < 10",
    // as "bought-Gold-teamgift-20261123"
    "INSERT OR IGNORE INTO bought SELECT player, substr(event, 8, instr(substr(event, 8), '-') - 1), "
    "substr(event, 8 + instr(substr(event, 8), '-')), score FROM score WHERE event GLOB 'bought-*'",
    "DELETE FROM score WHERE event GLOB 'bought-*'",

    "INSERT OR IGNORE INTO arrival SELECT score.player, player.team, substr(event, 1, length(event) - 7), score FROM score "
    "JOIN player ON id = score.player WHERE event GLOB '*-before'",
    "DELETE FROM score WHERE event GLOB '*-before'",
    // "former TEAM" had the points of all players who had left the team, and "left TEAM EVENT" those of each one.
    "INSERT OR IGNORE INTO former SELECT substr(team.player, 8), team.event, own.player, own.score FROM score AS team "
    "JOIN score AS own ON own.event = 'left ' || substr(team.player, 8) || ' ' || team.event WHERE team.player GLOB 'former *'",
    "INSERT OR IGNORE INTO former SELECT substr(player, 8), event, '', score - IFNULL((SELECT SUM(own.score) FROM former AS own "
    "WHERE own.team = substr(score.player, 8) AND own.event = score.event), 0) FROM score WHERE player GLOB 'former *'",
    "DELETE FROM former WHERE score <= 0",
    "DELETE FROM score WHERE player GLOB 'former *' OR event GLOB 'left *'",

    "INSERT OR IGNORE INTO brought SELECT substr(player, 1, length(player) - 8), level FROM best WHERE player GLOB '* brought'",
    "DELETE FROM best WHERE player GLOB '* brought'",
    // as "user 1000 wrong code"
    "INSERT OR IGNORE INTO deed SELECT 'user ' || CAST(substr(person, 6) AS INTEGER), "
    "substr(person, 7 + length(CAST(substr(person, 6) AS INTEGER))), day, levels FROM won WHERE person GLOB 'user *[0-9] [a-z]*'",
    "DELETE FROM won WHERE person GLOB '*[0-9a-f] [a-z]*'",
};

// Replaces the numbers of users by their login names.
static void NameUsers(Database& database, Transaction& change) {
  change.Run("CREATE TABLE IF NOT EXISTS taken(name TEXT PRIMARY KEY, login TEXT)");
  change.Run("CREATE TABLE IF NOT EXISTS name(name TEXT PRIMARY KEY, user INTEGER)");
  for (const json& row : database.Rows("SELECT user FROM name UNION SELECT CAST(substr(person, 6) AS INTEGER) FROM "
                                       "(SELECT person FROM won UNION SELECT person FROM deed UNION SELECT person FROM bought) "
                                       "WHERE person GLOB 'user *[0-9]'")) {
    int64_t user = row["user"];
    std::string login = LoginOf(user);
    change.Run("INSERT OR IGNORE INTO taken SELECT name, ? FROM name WHERE user = ?", login, user);
    for (const char* sql : {"UPDATE OR REPLACE won SET person = 'user ' || ? WHERE person = 'user ' || ?",
                            "UPDATE OR REPLACE deed SET person = 'user ' || ? WHERE person = 'user ' || ?",
                            "UPDATE OR REPLACE bought SET person = 'user ' || ? WHERE person = 'user ' || ?"})
      change.Run(sql, login, user);
  }
  change.Run("DROP TABLE name");
}

// ---- Servers from before 2 January 2027

// Until accounts had secret words, a name belonged to the user of the computer who first signed in with it. `owner` runs
// this server, and was called "its owner" there.
static void KeepUsersOfNames(Database& database, Transaction& change, const std::string& owner) {
  if (!database.Has("SELECT name FROM sqlite_master WHERE name = 'taken'")) return;
  change.Run("UPDATE taken SET login = ? WHERE login = 'its owner'", owner);
  change.Run("INSERT OR IGNORE INTO signin SELECT id, login, '' FROM account JOIN taken ON subject = name");
  change.Run("DROP TABLE taken");
}

// All devices of an account shared one key, which stood in the account's own row. It is the first one in the table of keys, so
// these devices stay signed in.
static void MoveKeys(Database& database, Transaction& change) {
  if (!database.Has("SELECT name FROM pragma_table_info('account') WHERE name = 'secret'")) return;
  change.Run("INSERT OR IGNORE INTO devicekey(token, account, used) SELECT secret, id, created FROM account WHERE secret <> ''");
  change.Run("ALTER TABLE account DROP COLUMN secret");
}

// A signed-in player and the guest of the same game were one player for ever, so the guest's key alone opened the account. Now
// each has a player of its own, and the table `oldergame` lets these games go on. Where a key isn't noted as that of a certain
// guest, several devices have shared it since before each had its own: it is the account's first one.
static void PartGuestsFromAccounts(Database& database, Transaction& change) {
  if (!database.Has("SELECT name FROM sqlite_master WHERE name = 'link'")) return;
  if (!database.Has("SELECT name FROM pragma_table_info('devicekey') WHERE name = 'settled'"))
    change.Run("ALTER TABLE devicekey ADD COLUMN settled INTEGER DEFAULT 0");
  change.Run(
      "INSERT OR IGNORE INTO oldergame SELECT game.id, IFNULL("
      "(SELECT token FROM devicekey WHERE account = social AND devicekey.guest = game.id AND ended = 0 ORDER BY rowid DESC), "
      "(SELECT token FROM devicekey WHERE account = social ORDER BY rowid)) "
      "FROM link JOIN account AS game ON game.id = link.guest JOIN account AS own ON own.id = social "
      "WHERE game.player = own.player");
  change.Run("DELETE FROM oldergame WHERE key NOT IN (SELECT token FROM devicekey WHERE ended = 0)");
  change.Run(
      "UPDATE account SET player = '' WHERE kind = 'guest' AND player IN (SELECT player FROM account WHERE kind <> 'guest')");
  change.Run("DROP TABLE link");
}

// A player had one total for a chest, which was that of the present team.
static void NameTeamsOfArrivals(Database& database, Transaction& change) {
  if (!database.Has("SELECT name FROM sqlite_master WHERE name = 'entered'")) return;
  change.Run("INSERT OR IGNORE INTO arrival SELECT player, team, event, total FROM entered JOIN player ON id = player");
  change.Run("DROP TABLE entered");
}

// Servers from before 31 December 2026 had few tables, with all kinds of things in each.
static void TakeOverMixedTables(Database& database, Transaction& change) {
  // Those servers wrote the first of these rows at each start. Today's servers write the second one.
  bool hasOlderMark = database.Has("SELECT score FROM score WHERE player = '' AND event = 'paced'");
  bool hasMark = database.Has("SELECT since FROM paced");
  if (hasMark && !hasOlderMark) return;
  // Only the copy of an account told which player it belonged to.
  change.Run("UPDATE account SET player = (SELECT player FROM backup WHERE account = account.id) "
             "WHERE kind <> 'guest' AND IFNULL(player, '') = '' AND id IN (SELECT account FROM backup)");
  RenameRounds(database, change);
  for (const char* sql : MOVES) change.Run(sql);
  NameUsers(database, change);
}

// Servers from before 1 January 2027 also kept second copies of whole rows, what each device had got, and how players play. Who
// had written a team's description they didn't note: most likely it was the head, who has the role 1.
static constexpr const char* LEFT_OVER[] = {
    "DROP INDEX IF EXISTS accountcopy",
    "DROP INDEX IF EXISTS playercopy",
    "DROP TABLE IF EXISTS device",
    "DROP TABLE IF EXISTS playedby",
    "DELETE FROM code WHERE player GLOB 'device *'",
    "DELETE FROM log WHERE player <> ''",
    "INSERT OR IGNORE INTO described SELECT team.id, player.id FROM team JOIN player ON player.team = team.id AND role = 1",
};

// Each sign-in left a player behind as whom nobody plays.
static constexpr const char* EMPTY_PLAYERS =
    "DELETE FROM player WHERE username = '' AND team = '' AND id NOT IN (SELECT IFNULL(player, '') FROM account)";

void TakeOverOlder(Database& database, Transaction& change, const std::string& owner) {
  for (const char* sql : LEFT_OVER) change.Run(sql);
  TakeOverMixedTables(database, change);
  KeepUsersOfNames(database, change, owner);
  MoveKeys(database, change);
  PartGuestsFromAccounts(database, change);
  NameTeamsOfArrivals(database, change);
  change.Run(EMPTY_PLAYERS);
}

}  // namespace home
