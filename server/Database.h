// Database.h: the server's SQLite file. Whoever changes something does it in a transaction, which he hands on to all who change
// more: all of it is kept, or none. Values are always bound, never written into a statement.
//
// Beside the file lies a copy, written a minute after a change at most. It goes on where the file is damaged or gone, and games bring
// back what players have done since. Nobody waits until the disk has it: a slow one takes its time.
//
//   json mate = database.One("SELECT username, team FROM player WHERE id = ?", id);   // an object by column, or null
//
//   Transaction change(database);
//   change.Run("UPDATE player SET team = ? WHERE id = ?", team, id);
//   change.Then([this] { TellThem(); });   // once it is kept
//   change.Commit();
#pragma once
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>
#include <string>
#include <thread>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

using json = nlohmann::json;

namespace home {

// What is committed is whole at once, but the disk has it a moment later. Who has changed something waits for that before he is answered:
// many share one writing, and nobody else is held up.
class Journal {
 public:
  explicit Journal(const std::string& file);
  ~Journal();
  Journal(const Journal&) = delete;
  bool IsOpen() const { return file >= 0; }
  // From any thread: all changes up to this one stay, also when the power fails. False when the disk doesn't take them.
  bool Keep(int64_t change);

 private:
  const int file;
  std::mutex lock;
  std::condition_variable written;
  int64_t latest = 0, kept = 0;
  bool isWriting = false;
};

class Database {
 public:
  // A damaged file is put aside. One that only can't be used now, as on a full disk, stays: throws.
  explicit Database(const std::string& file);
  ~Database();
  Database(const Database&) = delete;
  // Call it often, outside of transactions: it works once a minute. False: damage has shown since, and only a new Database goes on.
  bool KeepCopy();
  // After somebody has deleted her data: the next KeepCopy writes the copy anew at once, and empties the journal.
  void RenewCopy() { copied = {}, mustForget = true; }
  int64_t Changes() const;  // so far
  std::shared_ptr<Journal> GetJournal() const { return journal; }  // none in memory

  template <class... Values>
  std::vector<json> Rows(const char* sql, const Values&... values) {
    return Ask(sql, {json(values)...});
  }
  template <class... Values>
  json One(const char* sql, const Values&... values) {
    std::vector<json> rows = Ask(sql, {json(values)...});
    return rows.empty() ? json() : rows[0];
  }
  template <class... Values>
  bool Has(const char* sql, const Values&... values) {
    return !Ask(sql, {json(values)...}).empty();
  }

 private:
  friend class Transaction;
  int Open();  // SQLite's result
  void Close();
  bool IsDamaged() const;
  std::string CopyFile() const { return file + ".copy"; }
  std::string NextCopy() const { return CopyFile() + ".next"; }
  bool WriteCopy();
  void KeepOnDisk(int64_t all, bool forgets);  // the copy that has just been written; beside the server
  void AwaitDisk();
  void HaveNoCopy(const char* problem) const;
  bool TakeCopy();
  std::vector<json> Ask(const char* sql, const std::vector<json>& values);
  int Changed() const;

  std::string file;
  sqlite3* db = nullptr;
  std::shared_ptr<Journal> journal;
  bool isDamaged = false;
  bool mustForget = false;  // the copy and the journal still hold what somebody has deleted
  std::chrono::steady_clock::time_point copied;
  std::thread keeper;
  std::atomic<bool> isKeeping = false;
  std::atomic<int64_t> changes = -1;  // which the copy has
  std::map<std::string_view, sqlite3_stmt*> statements;  // by their text, which stands in the program
};

class Transaction {
 public:
  explicit Transaction(Database& database);
  ~Transaction();  // takes back what wasn't committed
  Transaction(const Transaction&) = delete;

  // Gives how many rows it has changed.
  template <class... Values>
  int Run(const char* sql, const Values&... values) {
    return database.Ask(sql, {json(values)...}), database.Changed();
  }
  void Then(std::function<void()> work) { after.push_back(std::move(work)); }
  void Commit();

 private:
  Database& database;
  std::vector<std::function<void()>> after;
  bool isCommitted = false;
};

}  // namespace home
