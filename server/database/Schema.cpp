// All tables of the server's database. Times are Unix seconds. A "person" is a user of this computer: see Request::Person.
#include "database/Schema.h"

namespace home {

// One SQL text that brings a database up to the full set of tables and indexes, whether it is new
// or already holds data. Each statement makes its table or index only if none of that name exists,
// so running the text again leaves rows alone. A column added here therefore doesn't reach a table
// that is already there. Tables refer to each other by plain ids without foreign keys, so deleting
// a team or player here removes nothing elsewhere. Keys carry rules that callers rely on: `mate`
// has one row per player, which INSERT OR REPLACE overwrites. Inserts without column names, as in
// OlderTeams.cpp, depend on the column order.
const char* const SCHEMA = R"(
-- One row: the first second of the day on which this server first started, and how often it has started.
CREATE TABLE IF NOT EXISTS world(born INTEGER, starts INTEGER);
CREATE TABLE IF NOT EXISTS account(id TEXT PRIMARY KEY, kind TEXT, nonce TEXT, player TEXT, subject TEXT UNIQUE, tester TEXT,
  created INTEGER);
-- The keys by which devices log in to accounts: each sign-in has one of its own, in the column `token`. `guest` is the guest of
-- the same game, and `used` the time of the key's last login. `settled` is 1 once the game plays as the account's player: see
-- CloudCopies.h. An ended key opens nothing any more, but its device can still be told so.
CREATE TABLE IF NOT EXISTS devicekey(token TEXT PRIMARY KEY, account TEXT, guest TEXT DEFAULT '', used INTEGER,
  ended INTEGER DEFAULT 0, settled INTEGER DEFAULT 0);
CREATE INDEX IF NOT EXISTS keyofaccount ON devicekey(account);
CREATE TABLE IF NOT EXISTS player(id TEXT PRIMARY KEY, username TEXT DEFAULT '', avatarId INTEGER DEFAULT 0,
  frameId INTEGER DEFAULT 0, country TEXT DEFAULT '', totalStar INTEGER DEFAULT 0, levelMax INTEGER DEFAULT 0,
  league INTEGER DEFAULT 0, team TEXT DEFAULT '', role INTEGER DEFAULT 2, joined INTEGER DEFAULT 0,
  helpScore INTEGER DEFAULT 0, lastHelp INTEGER DEFAULT 0, lastPack INTEGER DEFAULT 0);
-- Games from before 2 January 2027 don't show their account's key with their guest's. So the guest alone goes on as the account,
-- for as long as the key lasts. Some of these games share a key.
CREATE TABLE IF NOT EXISTS oldergame(guest TEXT PRIMARY KEY, key TEXT);
CREATE TABLE IF NOT EXISTS backup(account TEXT PRIMARY KEY, player TEXT, data TEXT, stats TEXT, hash TEXT);
CREATE TABLE IF NOT EXISTS team(id TEXT PRIMARY KEY, name TEXT, icon INTEGER, type INTEGER, description TEXT,
  requiredLevel INTEGER, requiredLeague INTEGER, created INTEGER);
-- Which player has written a team's description.
CREATE TABLE IF NOT EXISTS described(team TEXT PRIMARY KEY, player TEXT);
-- Computed players in founded teams. `joined` may lie ahead: then the player is still to come.
CREATE TABLE IF NOT EXISTS mate(player TEXT PRIMARY KEY, team TEXT, joined INTEGER);
-- Computed players who must not come back into a team, mostly because its head has removed them.
CREATE TABLE IF NOT EXISTS removed(team TEXT, player TEXT, PRIMARY KEY(team, player));
-- One row: when the server last settled which computed players come into which team.
CREATE TABLE IF NOT EXISTS dealt(time INTEGER);
-- One row: see World::paced.
CREATE TABLE IF NOT EXISTS paced(since INTEGER);
-- Players whom the head of a team has removed. The row goes when the player enters a team again.
CREATE TABLE IF NOT EXISTS expelled(player TEXT PRIMARY KEY);
-- Mail. `cause` keeps the same gift from coming twice, so a claimed one stays, with `gone` = 1, for as long as anything could
-- give it again.
CREATE TABLE IF NOT EXISTS gift(id TEXT PRIMARY KEY, player TEXT, cause TEXT, source INTEGER, content TEXT, expires INTEGER,
  items TEXT, info TEXT, read INTEGER DEFAULT 0, gone INTEGER DEFAULT 0, UNIQUE(player, cause));
CREATE INDEX IF NOT EXISTS giftexpires ON gift(expires);
-- Points that a player has won for the present team in one of its events.
CREATE TABLE IF NOT EXISTS score(player TEXT, event TEXT, score INTEGER, PRIMARY KEY(player, event));
-- Points that stayed with a team when a player left it. `player` is empty where nobody can come back for them.
CREATE TABLE IF NOT EXISTS former(team TEXT, event TEXT, player TEXT, score INTEGER, PRIMARY KEY(team, event, player));
-- How many points a team had in a chest when the player first came; 0 if the player was there before it began. Who was there,
-- and has never left that team, has no row.
CREATE TABLE IF NOT EXISTS arrival(player TEXT, team TEXT, event TEXT, total INTEGER, PRIMARY KEY(player, team, event));
-- Which team chest was running when the player's game last reported a score.
CREATE TABLE IF NOT EXISTS ran(player TEXT PRIMARY KEY, event TEXT);
-- How often a player has helped teammates in a week.
CREATE TABLE IF NOT EXISTS helped(player TEXT, week INTEGER, times INTEGER, PRIMARY KEY(player, week));
-- Payments that have brought their gift to a whole team: each counts once.
CREATE TABLE IF NOT EXISTS payment(id TEXT PRIMARY KEY);
-- Events that have begun, with their line of the calendar as it was then. Designers may have changed it since.
CREATE TABLE IF NOT EXISTS begun(id TEXT PRIMARY KEY, line TEXT, begins INTEGER, ends INTEGER);
-- Team chests, and rounds of the team league: see Courses.h.
CREATE TABLE IF NOT EXISTS course(id TEXT PRIMARY KEY, type TEXT, window TEXT, begins INTEGER, ends INTEGER, note TEXT);
-- What a player had reached at the end of each month, as "2026-12", in which the player was there.
CREATE TABLE IF NOT EXISTS season(player TEXT, month TEXT, stars INTEGER, levels INTEGER, PRIMARY KEY(player, month));
-- The chat. A room is a team's id, or the support's room of one player.
CREATE TABLE IF NOT EXISTS message(room TEXT, id INTEGER, author TEXT, type INTEGER, body TEXT, created INTEGER,
  updated INTEGER, PRIMARY KEY(room, id));
-- The last id that a message of the room has had: none is used twice.
CREATE TABLE IF NOT EXISTS lastid(room TEXT PRIMARY KEY, id INTEGER);
-- The last month whose ranking a team has heard of.
CREATE TABLE IF NOT EXISTS told(room TEXT PRIMARY KEY, month TEXT);
-- The last message that a player has read in the team's room.
CREATE TABLE IF NOT EXISTS heard(player TEXT PRIMARY KEY, room TEXT, id INTEGER);
-- Up to which time the computed teammates have spoken: see Mates.h.
CREATE TABLE IF NOT EXISTS talk(room TEXT PRIMARY KEY, slot INTEGER);
-- How an account is signed in to: the user of this computer who made it, and its secret word as SecretWord.h keeps it. Accounts
-- from before 1 January 2027, and those that games from before that day make, have an empty one until it is chosen.
CREATE TABLE IF NOT EXISTS signin(account TEXT PRIMARY KEY, login TEXT, word TEXT);
-- The highest level that a player has ever reached; and the highest one that another progress had reached, which the player has
-- given up.
CREATE TABLE IF NOT EXISTS best(player TEXT PRIMARY KEY, level INTEGER);
CREATE TABLE IF NOT EXISTS brought(player TEXT PRIMARY KEY, level INTEGER);
-- What one person has done, which Limits counts: levels won, things with a limit for each day, packs bought for a team.
CREATE TABLE IF NOT EXISTS won(person TEXT PRIMARY KEY, until INTEGER, day INTEGER, levels INTEGER);
CREATE TABLE IF NOT EXISTS deed(person TEXT, deed TEXT, day INTEGER, times INTEGER, PRIMARY KEY(person, deed));
CREATE TABLE IF NOT EXISTS bought(person TEXT, pack TEXT, sale TEXT, times INTEGER, PRIMARY KEY(person, pack, sale));
-- Gift codes that a player has used.
CREATE TABLE IF NOT EXISTS code(player TEXT, code TEXT, PRIMARY KEY(player, code));
-- What developers' games tell about how they are played.
CREATE TABLE IF NOT EXISTS log(time INTEGER, player TEXT, body TEXT);
)";

}  // namespace home
