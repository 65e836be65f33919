#include "database/Database.h"

#include <cassert>
#include <filesystem>
#include <stdexcept>

#include "database/Schema.h"

namespace home {

namespace fs = std::filesystem;

// ---- Opening

static bool IsCorrupt(int result) {
  constexpr int WITHOUT_DETAILS = 0xff;
  return (result & WITHOUT_DETAILS) == SQLITE_CORRUPT || (result & WITHOUT_DETAILS) == SQLITE_NOTADB;
}

// Whether a statement finds another text than it should, or meets damage. Other problems, such as a busy file, don't count.
static bool FindsDamage(sqlite3* db, const char* sql, const std::string& expected) {
  std::string found;
  auto readFirstCell = [](void* found, int, char** cells, char**) {
    *static_cast<std::string*>(found) = cells[0] ? cells[0] : "";
    return 0;
  };
  const int result = sqlite3_exec(db, sql, readFirstCell, &found, nullptr);
  return IsCorrupt(result) || (result == SQLITE_OK && found != expected);
}

bool Database::IsDamaged() const {
  // SQLite takes an emptied file for a new database. But ours always has a row in `world`.
  return FindsDamage(db, "PRAGMA integrity_check(1)", "ok") ||
         FindsDamage(db, "SELECT typeof(born) || typeof(starts) FROM world", "integerinteger");
}

int Database::Open() {
  constexpr int PATIENCE = 2000;  // milliseconds, while another program writes
  // The journal isn't written to disk with each transaction, since class Journal does that. Nor does SQLite move it into the
  // file by itself: SafetyCopy does so once a minute. Only if that keeps failing, a caller has to wait for it, after 16,000
  // pages or 64 MB. Deleted texts are overwritten.
  constexpr const char* SETTINGS =
      "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 16000; PRAGMA secure_delete = ON;";

  int result = sqlite3_open(file.c_str(), &db);
  sqlite3_busy_timeout(db, PATIENCE);
  for (const char* sql : {SETTINGS, SCHEMA})
    if (result == SQLITE_OK) result = sqlite3_exec(db, sql, nullptr, nullptr, nullptr);
  if (result != SQLITE_OK || IsInMemory()) return result;
  journal = std::make_shared<Journal>(file + "-wal");
  return journal->IsOpen() ? result : SQLITE_CANTOPEN;
}

void Database::Close() {
  copy.Await();
  for (auto& [text, statement] : statements) sqlite3_finalize(statement);
  statements.clear();
  sqlite3_close_v2(db);
}

Database::Database(const std::string& file) : file(file), copy(file) {
  bool isNew = !fs::exists(file) && !copy.Exists();
  int result = Open();
  while (!isNew && IsDamaged()) {
    Close();
    const bool hasCopy = copy.Restore();
    isNew = !hasCopy;
    result = Open();
  }
  if (result == SQLITE_OK) return;
  Close();
  throw std::runtime_error(file + " can't be used: " + sqlite3_errstr(result));
}

Database::~Database() {
  copy.Await();
  if (!IsInMemory() && !hasMetDamage && !IsDamaged()) WriteCopy();
  Close();
}

// ---- The copy

bool Database::KeepCopy() {
  if (journal && journal->HasFailed()) return false;
  const bool isDue = hasMetDamage || copy.IsDue();
  if (IsInMemory() || !isDue) return true;
  if (hasMetDamage || IsDamaged()) return false;
  WriteCopy();
  return true;
}

// As long as this object exists, SQLite doesn't wait for the disk.
class WithoutWaiting {
 public:
  explicit WithoutWaiting(sqlite3* db) : db(db) { sqlite3_exec(db, "PRAGMA synchronous = OFF", nullptr, nullptr, nullptr); }
  ~WithoutWaiting() { sqlite3_exec(db, "PRAGMA synchronous = NORMAL", nullptr, nullptr, nullptr); }
  WithoutWaiting(const WithoutWaiting&) = delete;

 private:
  sqlite3* const db;
};

void Database::WriteCopy() {
  assert(sqlite3_get_autocommit(db) != 0);  // within a transaction SQLite refuses this, and there would be no new copy
  copy.Write(Changes(), [this](const std::string& into) {
    const WithoutWaiting quick(db);  // SafetyCopy waits for the disk, on another thread
    Ask("VACUUM INTO ?", {into});
  });
}

int64_t Database::Changes() const { return sqlite3_total_changes64(db); }

// ---- Statements

static void Bind(sqlite3_stmt* statement, int place, const json& value) {
  if (!value.is_string()) {
    assert(value.is_number_integer() || value.is_boolean());  // decimals would be cut off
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

static json RowOf(sqlite3_stmt* statement) {
  json row = json::object();
  for (int i = 0; i < sqlite3_column_count(statement); i++) row[sqlite3_column_name(statement, i)] = Cell(statement, i);
  return row;
}

std::vector<json> Database::Ask(const char* sql, const std::vector<json>& values) {
  auto fail = [&] {
    if (IsCorrupt(sqlite3_errcode(db))) hasMetDamage = true;
    throw std::runtime_error(std::string(sql) + ": " + sqlite3_errmsg(db));
  };

  // SQLite translates each statement once, and we keep the result.
  auto known = statements.find(std::string_view(sql));
  if (known == statements.end()) {
    sqlite3_stmt* translated = nullptr;
    if (sqlite3_prepare_v3(db, sql, -1, SQLITE_PREPARE_PERSISTENT, &translated, nullptr) != SQLITE_OK) fail();
    known = statements.emplace(sql, translated).first;
  }
  sqlite3_stmt* statement = known->second;
  assert(int(values.size()) == sqlite3_bind_parameter_count(statement));  // a missing value would be that of the last time
  for (size_t i = 0; i < values.size(); i++) Bind(statement, int(i + 1), values[i]);

  std::vector<json> rows;
  while (sqlite3_step(statement) == SQLITE_ROW) rows.push_back(RowOf(statement));
  const bool isDone = sqlite3_reset(statement) == SQLITE_OK;  // tells of a problem in any of the steps
  if (!isDone) fail();
  return rows;
}

// ---- Transactions

// It asks for the right to write at its beginning, and waits while another program writes. If it began with reading, SQLite
// would refuse its first change at once, since what it had read may be outdated by then.
Transaction::Transaction(Database& database) : database(database) { database.Ask("BEGIN IMMEDIATE", {}); }

Transaction::~Transaction() {
  if (isCommitted) return;
  sqlite3_exec(database.db, "ROLLBACK", nullptr, nullptr, nullptr);
  for (const auto& work : ifTakenBack) work();
}

int Transaction::Change(const char* sql, const std::vector<json>& values) {
  // On a full disk, SQLite takes the whole transaction back by itself. Then it would keep each further statement at once.
  const bool isTakenBack = sqlite3_get_autocommit(database.db) != 0;
  if (isTakenBack) throw std::runtime_error("the transaction was taken back");
  database.Ask(sql, values);
  return sqlite3_changes(database.db);
}

void Transaction::Commit() {
  database.Ask("COMMIT", {});
  isCommitted = true;
  for (const auto& work : ifKept) work();
}

}  // namespace home
