#include "Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <utility>

namespace home {

namespace fs = std::filesystem;

// All tables, and what becomes of those that older servers have written. Times are Unix seconds. A "person" is a user of
// this computer: see Request::Person.
static const char* TABLES = R"(
-- One row: the first second of the day on which this server first started, and how often it has started.
CREATE TABLE IF NOT EXISTS world(born INTEGER, starts INTEGER);
CREATE TABLE IF NOT EXISTS account(id TEXT PRIMARY KEY, kind TEXT, secret TEXT, nonce TEXT, player TEXT, subject TEXT UNIQUE,
  tester TEXT, created INTEGER);
CREATE TABLE IF NOT EXISTS player(id TEXT PRIMARY KEY, username TEXT DEFAULT '', avatarId INTEGER DEFAULT 0,
  frameId INTEGER DEFAULT 0, country TEXT DEFAULT '', totalStar INTEGER DEFAULT 0, levelMax INTEGER DEFAULT 0,
  league INTEGER DEFAULT 0, team TEXT DEFAULT '', role INTEGER DEFAULT 2, joined INTEGER DEFAULT 0,
  helpScore INTEGER DEFAULT 0, lastHelp INTEGER DEFAULT 0, lastPack INTEGER DEFAULT 0);
CREATE TABLE IF NOT EXISTS link(guest TEXT PRIMARY KEY, social TEXT);
CREATE TABLE IF NOT EXISTS backup(account TEXT PRIMARY KEY, player TEXT, data TEXT, stats TEXT, hash TEXT);
CREATE TABLE IF NOT EXISTS team(id TEXT PRIMARY KEY, name TEXT, icon INTEGER, type INTEGER, description TEXT,
  requiredLevel INTEGER, requiredLeague INTEGER, created INTEGER);
-- Which player has written a team's description. Older servers didn't note it: most likely it was the captain.
CREATE TABLE IF NOT EXISTS described(team TEXT PRIMARY KEY, player TEXT);
INSERT OR IGNORE INTO described SELECT team.id, player.id FROM team JOIN player ON player.team = team.id AND role = 1;
-- Computed players in founded teams. `joined` may lie ahead: then the player is still to come.
CREATE TABLE IF NOT EXISTS mate(player TEXT PRIMARY KEY, team TEXT, joined INTEGER);
-- Computed players who must not come back into a team, mostly because its captain has removed them.
CREATE TABLE IF NOT EXISTS removed(team TEXT, player TEXT, PRIMARY KEY(team, player));
-- One row: when the server last settled which computed players come into which team.
CREATE TABLE IF NOT EXISTS dealt(time INTEGER);
-- One row: see World::paced.
CREATE TABLE IF NOT EXISTS paced(since INTEGER);
-- Players whom a captain has removed. The row goes when the player enters a team again.
CREATE TABLE IF NOT EXISTS expelled(player TEXT PRIMARY KEY);
-- Mail. `cause` keeps the same gift from coming twice, so a claimed one stays for a year, with `gone` = 1.
CREATE TABLE IF NOT EXISTS gift(id TEXT PRIMARY KEY, player TEXT, cause TEXT, source INTEGER, content TEXT, expires INTEGER,
  items TEXT, info TEXT, read INTEGER DEFAULT 0, gone INTEGER DEFAULT 0, UNIQUE(player, cause));
-- Points that a player has won for the present team in one of its events.
CREATE TABLE IF NOT EXISTS score(player TEXT, event TEXT, score INTEGER, PRIMARY KEY(player, event));
-- Points that stayed with a team when a player left it. `player` is empty where nobody can come back for them.
CREATE TABLE IF NOT EXISTS former(team TEXT, event TEXT, player TEXT, score INTEGER, PRIMARY KEY(team, event, player));
-- How many points the team had in an event when the player came.
CREATE TABLE IF NOT EXISTS entered(player TEXT, event TEXT, total INTEGER, PRIMARY KEY(player, event));
-- Which team chest was running when the player's game last reported a score.
CREATE TABLE IF NOT EXISTS ran(player TEXT PRIMARY KEY, event TEXT);
-- How often a player has helped teammates in a week.
CREATE TABLE IF NOT EXISTS helped(player TEXT, week INTEGER, times INTEGER, PRIMARY KEY(player, week));
-- Payments that have brought their gift to a whole team: each counts once.
CREATE TABLE IF NOT EXISTS payment(id TEXT PRIMARY KEY);
-- Events that have begun, with their line of the calendar as it was then. Designers may have changed it since.
CREATE TABLE IF NOT EXISTS begun(id TEXT PRIMARY KEY, line TEXT, begins INTEGER, ends INTEGER);
-- Team chests, and rounds of the team league: see TeamEvents::Course.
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
-- Up to which time the computed teammates have spoken: see Mates.cpp.
CREATE TABLE IF NOT EXISTS talk(room TEXT PRIMARY KEY, slot INTEGER);
-- How an account is signed in to: the user of this computer who made it, for the limit, and its secret word as SecretWord.h keeps it. The word is
-- empty until it is chosen. Accounts that are older than these words have a list of the users who have played them: one of these chooses it.
CREATE TABLE IF NOT EXISTS signin(account TEXT PRIMARY KEY, login TEXT, word TEXT);
CREATE TABLE IF NOT EXISTS playedby(account TEXT, login TEXT, PRIMARY KEY(account, login));
-- The highest level that a player has ever reached; and the highest one that another progress, which the player has given up,
-- had reached.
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
-- Older servers also kept second copies of whole rows, what each device had got, and how players play.
DROP INDEX IF EXISTS accountcopy;
DROP INDEX IF EXISTS playercopy;
DROP TABLE IF EXISTS device;
DELETE FROM code WHERE player GLOB 'device *';
DELETE FROM log WHERE player <> '';
)";

static bool IsCorrupt(int code) {
  constexpr int WITHOUT_DETAILS = 0xff;
  return (code & WITHOUT_DETAILS) == SQLITE_CORRUPT || (code & WITHOUT_DETAILS) == SQLITE_NOTADB;
}

// ---- Opening

bool Database::IsDamaged() const {
  auto givesSomethingElse = [&](const char* sql, const std::string& expected) {
    std::string found;
    auto readFirstCell = [](void* found, int, char** cells, char**) {
      *static_cast<std::string*>(found) = cells[0] ?: "";
      return 0;
    };
    int result = sqlite3_exec(db, sql, readFirstCell, &found, nullptr);
    return IsCorrupt(result) || (result == SQLITE_OK && found != expected);
  };
  if (givesSomethingElse("PRAGMA integrity_check(1)", "ok")) return true;
  // SQLite takes an emptied file for a new database. But ours always has this row.
  return givesSomethingElse("SELECT typeof(born) || typeof(starts) FROM world", "integerinteger");
}

int Database::Open() {
  constexpr int PATIENCE = 2000;  // milliseconds, while another program writes
  // The journal isn't written to disk with each transaction, since class Journal does that. Nor does SQLite move it into the
  // file by itself: FinishCopy does so once a minute. Only if that keeps failing, a caller has to wait for it, after 16,000
  // pages or 64 MB. Deleted texts are overwritten.
  constexpr const char* SETTINGS =
      "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 16000; PRAGMA secure_delete = ON;";

  int result = sqlite3_open(file.c_str(), &db);
  sqlite3_busy_timeout(db, PATIENCE);
  for (const char* sql : {SETTINGS, TABLES})
    if (result == SQLITE_OK) result = sqlite3_exec(db, sql, nullptr, nullptr, nullptr);
  if (result != SQLITE_OK || file == ":memory:") return result;
  journal = std::make_shared<Journal>(file + "-wal");
  return journal->IsOpen() ? result : SQLITE_CANTOPEN;
}

void Database::Close() {
  AwaitCopy();
  for (auto& [text, statement] : statements) sqlite3_finalize(statement);
  statements.clear();
  sqlite3_close_v2(db);
}

Database::Database(const std::string& file) : file(file) {
  bool isNew = !fs::exists(file) && !fs::exists(CopyFile());
  int result = Open();
  while (!isNew && IsDamaged()) {
    bool hasCopy = TakeCopy();
    isNew = !hasCopy;
    result = Open();
  }
  if (result == SQLITE_OK) return;
  Close();
  throw std::runtime_error(file + " can't be used: " + sqlite3_errstr(result));
}

Database::~Database() {
  AwaitCopy();
  WriteCopy();
  Close();
}

int64_t Database::Changes() const { return sqlite3_total_changes64(db); }

// ---- The journal

Journal::Journal(const std::string& file) : file(::open(file.c_str(), O_RDONLY | O_CLOEXEC)) {}
Journal::~Journal() { ::close(file); }

bool Journal::Keep(int64_t change) {
  std::unique_lock guard(lock);
  latest = std::max(latest, change);
  while (kept < change) {
    if (isWriting) {  // for somebody else, and perhaps for this caller, too
      written.wait(guard);
      continue;
    }
    isWriting = true;
    int64_t included = latest;
    guard.unlock();
    bool isWritten = ::fdatasync(file) == 0;
    guard.lock();
    isWriting = false;
    written.notify_all();
    if (!isWritten) return false;
    kept = included;
  }
  return true;
}

// ---- The copy

bool Database::KeepCopy() {
  constexpr std::chrono::minutes PAUSE(1);
  auto now = std::chrono::steady_clock::now();
  bool isRecent = copied != std::chrono::steady_clock::time_point() && now - copied < PAUSE;
  if (isRecent && !isDamaged) return true;
  if (mustEmptyJournal) AwaitCopy();  // a copy that is just being written may still hold what was deleted
  copied = now;
  return WriteCopy();
}

void Database::RenewCopy() {
  copied = {};
  mustEmptyJournal = true;
}

bool Database::WriteCopy() {
  if (file == ":memory:") return true;
  if (isDamaged || IsDamaged()) return false;
  int64_t changes = Changes();
  bool isCurrent = changesInCopy == changes && fs::exists(CopyFile());
  if (isFinishingCopy || isCurrent) return true;

  AwaitCopy();
  std::error_code missing;
  fs::remove(UnfinishedCopy(), missing);  // if a server was killed while it wrote one
  sqlite3_exec(db, "PRAGMA synchronous = OFF", nullptr, nullptr, nullptr);  // FinishCopy waits for the disk
  try {
    Ask("VACUUM INTO ?", {UnfinishedCopy()});
    isFinishingCopy = true;
    bool emptiesJournal = std::exchange(mustEmptyJournal, false);
    copyFinisher = std::thread([=, this] { FinishCopy(changes, emptiesJournal); });
  } catch (const std::exception& error) {
    isFinishingCopy = false;
    GiveUpCopy(error.what());
  }
  sqlite3_exec(db, "PRAGMA synchronous = NORMAL", nullptr, nullptr, nullptr);
  return true;
}

// On a thread of its own: waits until the disk has the new copy, and puts it in place of the old one. Then moves the journal
// into the database's file.
void Database::FinishCopy(int64_t changes, bool emptiesJournal) {
  // Without this, a power cut could leave half a copy under the name of a whole one.
  int copy = ::open(UnfinishedCopy().c_str(), O_RDONLY);
  bool isOnDisk = ::fsync(copy) == 0;
  ::close(copy);
  std::error_code error;
  if (isOnDisk) fs::rename(UnfinishedCopy(), CopyFile(), error);
  if (isOnDisk && !error) changesInCopy = changes;
  else GiveUpCopy("it can't be written");

  // So a damaged journal can't take more than the last minute, either. SQLite's function for this would do nothing, since it
  // knows no journal before the connection's first statement; the pragma is one.
  sqlite3* own = nullptr;
  if (sqlite3_open_v2(file.c_str(), &own, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK) {
    sqlite3_exec(own, "PRAGMA wal_checkpoint", nullptr, nullptr, nullptr);
    // The journal's old pages stay in its file until others are written over them. To empty the file holds up callers, but
    // only for a moment: the disk has everything by now.
    constexpr int PATIENCE = 2000;  // milliseconds, until no caller uses the journal
    sqlite3_busy_timeout(own, PATIENCE);
    if (emptiesJournal) sqlite3_exec(own, "PRAGMA wal_checkpoint(TRUNCATE)", nullptr, nullptr, nullptr);
  }
  sqlite3_close_v2(own);
  isFinishingCopy = false;
}

void Database::AwaitCopy() {
  if (copyFinisher.joinable()) copyFinisher.join();
}

void Database::GiveUpCopy(const char* problem) const {
  std::fprintf(stderr, "%s has no new copy: %s\n", file.c_str(), problem);
  std::error_code missing;
  fs::remove(UnfinishedCopy(), missing);  // on a full disk, the players need its room
}

bool Database::TakeCopy() {
  Close();
  // Whatever was put aside before stays: "server.db.broken", "server.db.broken2" and so on.
  std::string aside = file + ".broken";
  for (int i = 2; fs::exists(aside); i++) aside = file + ".broken" + std::to_string(i);
  // The journals go first. If the program were killed in between, the copy would otherwise meet the journal of another file,
  // and take over what it holds.
  std::error_code missing;
  for (const char* journal : {"-wal", "-shm"}) fs::rename(file + journal, aside + journal, missing);
  fs::rename(file, aside);
  bool hasCopy = fs::exists(CopyFile());
  if (hasCopy) fs::rename(CopyFile(), file);
  std::fprintf(stderr, "%s was damaged and lies in %s now; %s\n", file.c_str(), aside.c_str(),
               hasCopy ? "its copy goes on" : "there is no copy, so all begins anew");
  return hasCopy;
}

// ---- Statements

static void Bind(sqlite3_stmt* statement, int place, const json& value) {
  if (!value.is_string()) {
    sqlite3_bind_int64(statement, place, value.get<int64_t>());
    return;
  }
  const auto& text = value.get_ref<const std::string&>();
  sqlite3_bind_text(statement, place, text.data(), int(text.size()), SQLITE_TRANSIENT);
}

static json Cell(sqlite3_stmt* statement, int column) {
  if (sqlite3_column_type(statement, column) == SQLITE_INTEGER) return sqlite3_column_int64(statement, column);
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  return text ? std::string(text, size_t(sqlite3_column_bytes(statement, column))) : "";
}

std::vector<json> Database::Ask(const char* sql, const std::vector<json>& values) {
  auto fail = [&] {
    if (IsCorrupt(sqlite3_errcode(db))) isDamaged = true;
    throw std::runtime_error(std::string(sql) + ": " + sqlite3_errmsg(db));
  };

  // SQLite translates each statement once, and we keep the result.
  sqlite3_stmt*& statement = statements[sql];
  if (!statement && sqlite3_prepare_v3(db, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK) fail();
  for (size_t i = 0; i < values.size(); i++) Bind(statement, int(i + 1), values[i]);

  std::vector<json> rows;
  while (sqlite3_step(statement) == SQLITE_ROW) {
    json row = json::object();
    for (int i = 0; i < sqlite3_column_count(statement); i++) row[sqlite3_column_name(statement, i)] = Cell(statement, i);
    rows.push_back(std::move(row));
  }
  bool isDone = sqlite3_reset(statement) == SQLITE_OK;  // tells of a problem in any of the steps
  if (!isDone) fail();
  return rows;
}

// ---- Transactions

// It asks for the right to write at its beginning, and waits while another program writes. If it began with reading, SQLite
// would refuse its first change at once, since what it had read may be outdated by then.
Transaction::Transaction(Database& database) : database(database) { Run("BEGIN IMMEDIATE"); }

Transaction::~Transaction() {
  if (!isCommitted) sqlite3_exec(database.db, "ROLLBACK", nullptr, nullptr, nullptr);
}

int Transaction::ChangedRows() const { return sqlite3_changes(database.db); }

void Transaction::Commit() {
  Run("COMMIT");
  isCommitted = true;
  for (const auto& work : after) work();
}

}  // namespace home
