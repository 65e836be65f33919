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

static const char* TABLES = R"(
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
-- Computed players: those in founded teams, some of them still to come, and those whom a captain doesn't want.
CREATE TABLE IF NOT EXISTS mate(player TEXT PRIMARY KEY, team TEXT, joined INTEGER);
CREATE TABLE IF NOT EXISTS removed(team TEXT, player TEXT, PRIMARY KEY(team, player));
CREATE TABLE IF NOT EXISTS dealt(time INTEGER);  -- when they were last told to come
CREATE TABLE IF NOT EXISTS paced(since INTEGER);
-- Players whom a captain has removed, until they are in a team again.
CREATE TABLE IF NOT EXISTS expelled(player TEXT PRIMARY KEY);
CREATE TABLE IF NOT EXISTS gift(id TEXT PRIMARY KEY, player TEXT, cause TEXT, source INTEGER, content TEXT, expires INTEGER,
  items TEXT, info TEXT, read INTEGER DEFAULT 0, gone INTEGER DEFAULT 0, UNIQUE(player, cause));
-- Points in a team's events; what those who have left the team had won for it, and whose they were while he may come back; what a chest
-- held as somebody came.
CREATE TABLE IF NOT EXISTS score(player TEXT, event TEXT, score INTEGER, PRIMARY KEY(player, event));
CREATE TABLE IF NOT EXISTS former(team TEXT, event TEXT, player TEXT, score INTEGER, PRIMARY KEY(team, event, player));
CREATE TABLE IF NOT EXISTS entered(player TEXT, event TEXT, total INTEGER, PRIMARY KEY(player, event));
-- The chest that ran as his game last told what he has won.
CREATE TABLE IF NOT EXISTS ran(player TEXT PRIMARY KEY, event TEXT);
CREATE TABLE IF NOT EXISTS helped(player TEXT, week INTEGER, times INTEGER, PRIMARY KEY(player, week));
CREATE TABLE IF NOT EXISTS payment(id TEXT PRIMARY KEY);
CREATE TABLE IF NOT EXISTS begun(id TEXT PRIMARY KEY, line TEXT, begins INTEGER, ends INTEGER);
CREATE TABLE IF NOT EXISTS course(id TEXT PRIMARY KEY, type TEXT, window TEXT, begins INTEGER, ends INTEGER, note TEXT);
CREATE TABLE IF NOT EXISTS season(player TEXT, month TEXT, stars INTEGER, levels INTEGER, PRIMARY KEY(player, month));
CREATE TABLE IF NOT EXISTS message(room TEXT, id INTEGER, author TEXT, type INTEGER, body TEXT, created INTEGER,
  updated INTEGER, PRIMARY KEY(room, id));
CREATE TABLE IF NOT EXISTS lastid(room TEXT PRIMARY KEY, id INTEGER);
CREATE TABLE IF NOT EXISTS told(room TEXT PRIMARY KEY, month TEXT);
CREATE TABLE IF NOT EXISTS heard(player TEXT PRIMARY KEY, room TEXT, id INTEGER);
CREATE TABLE IF NOT EXISTS talk(room TEXT PRIMARY KEY, slot INTEGER);
-- How an account is signed in to: the machine's user who made it, for the limit, and its secret word as SecretWord.h keeps it. The word is
-- empty until it is chosen. Accounts that are older than these words have a list of the users who have played them: one of these chooses it.
CREATE TABLE IF NOT EXISTS signin(account TEXT PRIMARY KEY, login TEXT, word TEXT);
CREATE TABLE IF NOT EXISTS playedby(account TEXT, login TEXT, PRIMARY KEY(account, login));
CREATE TABLE IF NOT EXISTS best(player TEXT PRIMARY KEY, level INTEGER);
CREATE TABLE IF NOT EXISTS brought(player TEXT PRIMARY KEY, level INTEGER);
-- What one person has done: see Limits.h.
CREATE TABLE IF NOT EXISTS won(person TEXT PRIMARY KEY, until INTEGER, day INTEGER, levels INTEGER);
CREATE TABLE IF NOT EXISTS deed(person TEXT, deed TEXT, day INTEGER, times INTEGER, PRIMARY KEY(person, deed));
CREATE TABLE IF NOT EXISTS bought(person TEXT, pack TEXT, sale TEXT, times INTEGER, PRIMARY KEY(person, pack, sale));
CREATE TABLE IF NOT EXISTS code(player TEXT, code TEXT, PRIMARY KEY(player, code));
-- What developers' games tell about how they are played.
CREATE TABLE IF NOT EXISTS log(time INTEGER, player TEXT, body TEXT);
-- What older servers kept: whole rows once more, and what they gave to a device only once.
DROP INDEX IF EXISTS accountcopy;
DROP INDEX IF EXISTS playercopy;
DROP TABLE IF EXISTS device;
DELETE FROM code WHERE player GLOB 'device *';
DELETE FROM log WHERE player <> '';
)";

static bool IsCorrupt(int code) { return (code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB; }

// A file that SQLite can't make sense of, whose pages contradict each other, or that has no first row of ours, since SQLite takes an
// emptied one for new.
bool Database::IsDamaged() const {
  auto differs = [&](const char* sql, const std::string& expected) {
    std::string found;
    auto read = [](void* found, int, char** cells, char**) {
      *static_cast<std::string*>(found) = cells[0] ?: "";
      return 0;
    };
    int result = sqlite3_exec(db, sql, read, &found, nullptr);
    return IsCorrupt(result) || (result == SQLITE_OK && found != expected);
  };
  return differs("PRAGMA integrity_check(1)", "ok") ||
         differs("SELECT typeof(born) || typeof(starts) FROM world", "integerinteger");
}

int Database::Open() {
  int result = sqlite3_open(file.c_str(), &db);
  sqlite3_busy_timeout(db, 2000);
  // Journal does the rest. Once a minute `KeepOnDisk` empties it: only when that fails, callers wait for 64 MB to be moved.
  for (const char* sql :
       {"PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 16000; PRAGMA secure_delete = ON;",
        TABLES})
    if (result == SQLITE_OK) result = sqlite3_exec(db, sql, nullptr, nullptr, nullptr);
  if (result != SQLITE_OK || file == ":memory:") return result;
  journal = std::make_shared<Journal>(file + "-wal");
  return journal->IsOpen() ? result : SQLITE_CANTOPEN;
}

void Database::Close() {
  AwaitDisk();
  for (auto& [text, statement] : std::exchange(statements, {})) sqlite3_finalize(statement);
  sqlite3_close_v2(db);
}

Database::Database(const std::string& file) : file(file) {
  bool isNew = !fs::exists(file) && !fs::exists(CopyFile());
  int result = Open();
  while (!isNew && IsDamaged()) {
    isNew = !TakeCopy();
    result = Open();
  }
  if (result == SQLITE_OK) return;
  Close();
  throw std::runtime_error(file + " can't be used: " + sqlite3_errstr(result));
}

Database::~Database() {
  AwaitDisk();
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
    if (isWriting) {
      written.wait(guard);
      continue;
    }
    isWriting = true;
    int64_t last = latest;
    guard.unlock();
    bool isKept = ::fdatasync(file) == 0;
    guard.lock();
    isWriting = false;
    written.notify_all();
    if (!isKept) return false;
    kept = last;
  }
  return true;
}

// ---- The copy

bool Database::KeepCopy() {
  auto now = std::chrono::steady_clock::now();
  if (!isDamaged && copied != decltype(copied)() && now - copied < std::chrono::minutes(1)) return true;
  if (mustForget) AwaitDisk();  // the copy that is being written may still hold what was deleted
  copied = now;
  return WriteCopy();
}

// False: the file is damaged, and the copy stays as it is.
bool Database::WriteCopy() {
  if (file == ":memory:") return true;
  if (isDamaged || IsDamaged()) return false;
  int64_t all = Changes();
  if (isKeeping || (changes == all && fs::exists(CopyFile()))) return true;
  AwaitDisk();
  std::error_code missing;
  fs::remove(NextCopy(), missing);  // of a server that was killed
  sqlite3_exec(db, "PRAGMA synchronous = OFF", nullptr, nullptr, nullptr);
  try {
    Ask("VACUUM INTO ?", {NextCopy()});
    isKeeping = true;
    keeper = std::thread([this, all, forgets = std::exchange(mustForget, false)] { KeepOnDisk(all, forgets); });
  } catch (const std::exception& error) {
    isKeeping = false;
    HaveNoCopy(error.what());
  }
  sqlite3_exec(db, "PRAGMA synchronous = NORMAL", nullptr, nullptr, nullptr);
  return true;
}

void Database::KeepOnDisk(int64_t all, bool forgets) {
  int written = ::open(NextCopy().c_str(), O_RDONLY);
  bool isKept = ::fsync(written) == 0;  // a power cut would find it half written
  ::close(written);
  std::error_code error;
  if (isKept) fs::rename(NextCopy(), CopyFile(), error);
  if (isKept && !error) changes = all;
  else HaveNoCopy("it can't be written");
  // A damaged journal takes no more than a minute, either. The function for this would do nothing: it knows no journal before the first
  // statement.
  sqlite3* own = nullptr;
  if (sqlite3_open_v2(file.c_str(), &own, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK) {
    sqlite3_exec(own, "PRAGMA wal_checkpoint", nullptr, nullptr, nullptr);
    // The journal is written over from its start, so deleted texts would stay behind that for a long time. To empty it holds up callers, though
    // only for a moment, since the disk has everything by now.
    sqlite3_busy_timeout(own, 2000);
    if (forgets) sqlite3_exec(own, "PRAGMA wal_checkpoint(TRUNCATE)", nullptr, nullptr, nullptr);
  }
  sqlite3_close_v2(own);
  isKeeping = false;
}

void Database::AwaitDisk() {
  if (keeper.joinable()) keeper.join();
}

void Database::HaveNoCopy(const char* problem) const {
  std::fprintf(stderr, "%s has no new copy: %s\n", file.c_str(), problem);
  std::error_code missing;
  fs::remove(NextCopy(), missing);  // on a full disk the players need its room
}

// In place of the damaged file, which is put aside. False: there is none, and all begins anew.
bool Database::TakeCopy() {
  Close();
  std::string aside = file + ".broken";
  for (int i = 2; fs::exists(aside); i++) aside = file + ".broken" + std::to_string(i);  // whatever was put aside before stays
  // Its journals go first: another file must not take over what they hold.
  std::error_code missing;
  for (const char* journal : {"-wal", "-shm"}) fs::rename(file + journal, aside + journal, missing);
  fs::rename(file, aside);
  bool isThere = fs::exists(CopyFile());
  if (isThere) fs::rename(CopyFile(), file);
  std::fprintf(stderr, "%s was damaged and lies in %s now; %s\n", file.c_str(), aside.c_str(),
               isThere ? "its copy goes on" : "there is no copy, so all begins anew");
  return isThere;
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
  sqlite3_stmt*& statement = statements[sql];
  if (!statement && sqlite3_prepare_v3(db, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK) fail();
  for (size_t i = 0; i < values.size(); i++) Bind(statement, int(i + 1), values[i]);
  std::vector<json> rows;
  int step;
  while ((step = sqlite3_step(statement)) == SQLITE_ROW) {
    json row = json::object();
    for (int i = 0; i < sqlite3_column_count(statement); i++) row[sqlite3_column_name(statement, i)] = Cell(statement, i);
    rows.push_back(std::move(row));
  }
  if (sqlite3_reset(statement) != SQLITE_OK) fail();
  return rows;
}

int Database::Changed() const { return sqlite3_changes(db); }

// ---- Transactions

// While another program writes, this waits for its end. A transaction that began without the right to write couldn't: what it had read would
// be outdated by then.
Transaction::Transaction(Database& database) : database(database) { Run("BEGIN IMMEDIATE"); }

Transaction::~Transaction() {
  if (!isCommitted) sqlite3_exec(database.db, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Transaction::Commit() {
  Run("COMMIT");
  isCommitted = true;
  for (const auto& work : after) work();
}

}  // namespace home
