// Database.h: the home server's SQLite file.
//
//   json mate = database.One("SELECT username, team FROM player WHERE id = ?", id);   // {"username": …, "team": …}, or null
//
//   Transaction change(database);
//   change.Run("UPDATE player SET team = ? WHERE id = ?", team, id);
//   change.Then([this] { TellTheTeam(); });   // runs once the change is kept
//   change.Commit();
//
// Everything that changes goes through a transaction, which functions hand on to each other: either all of it is kept, or
// nothing. Values are always bound to a "?", never written into the statement, so no player's text can become a command.
//
// A copy of the whole database lies beside the file, and is written again within a minute after a change. If the file is
// ever damaged or gone, the server goes on with this copy, and games send again what players have done since.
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

// SQLite writes each change into its journal first. The system keeps that in memory for a while, so a power cut could still
// take it. Before the server answers a call that has changed something, it waits here until the disk has the change. Many
// callers wait for one writing together.
class Journal {
 public:
  explicit Journal(const std::string& file);
  ~Journal();
  Journal(const Journal&) = delete;
  bool IsOpen() const { return file >= 0; }

  // From any thread: returns when the disk has all changes up to this one. False: it doesn't take them.
  bool Keep(int64_t change);

 private:
  const int file;
  std::mutex lock;
  std::condition_variable written;
  int64_t latest = 0;  // the newest change that anybody has asked for
  int64_t kept = 0;    // the newest change that the disk has
  bool isWriting = false;
};

class Database {
 public:
  // Opens the file, or makes it. A damaged one is put aside, and the copy takes its place. Throws if the file can't be used
  // now, as on a full disk: then it stays as it is.
  explicit Database(const std::string& file);
  ~Database();
  Database(const Database&) = delete;

  // Writes the copy if it is older than a minute and something has changed. Call it often, but never within a transaction.
  // False: the file has turned out to be damaged. Then make a new Database.
  bool KeepCopy();
  // After somebody has deleted personal data: the next KeepCopy writes the copy at once, and empties the journal, since both
  // still hold that data.
  void RenewCopy();

  int64_t Changes() const;  // how many rows this program has changed so far
  std::shared_ptr<Journal> GetJournal() const { return journal; }  // null for a database in memory

  // The rows that a statement finds, each as an object by column.
  template <class... Values>
  std::vector<json> Rows(const char* sql, const Values&... values) {
    return Ask(sql, {json(values)...});
  }
  // The first of them, or null.
  template <class... Values>
  json One(const char* sql, const Values&... values) {
    std::vector<json> rows = Ask(sql, {json(values)...});
    return rows.empty() ? json() : rows[0];
  }
  // Whether there is any.
  template <class... Values>
  bool Has(const char* sql, const Values&... values) {
    return !Ask(sql, {json(values)...}).empty();
  }

 private:
  friend class Transaction;
  int Open();  // gives SQLite's result
  void Close();
  bool IsDamaged() const;
  std::vector<json> Ask(const char* sql, const std::vector<json>& values);

  std::string CopyFile() const { return file + ".copy"; }
  std::string UnfinishedCopy() const { return CopyFile() + ".next"; }
  bool WriteCopy();  // false: the file is damaged, and the copy stays as it is
  void FinishCopy(int64_t changesInCopy, bool emptiesJournal);
  void AwaitCopy();  // until FinishCopy has ended
  void GiveUpCopy(const char* problem) const;
  bool TakeCopy();  // in place of the damaged file. False: there is none, and everything begins anew

  std::string file;
  sqlite3* db = nullptr;
  std::shared_ptr<Journal> journal;
  std::map<std::string_view, sqlite3_stmt*> statements;  // by their texts, which are constants of the program
  bool isDamaged = false;                                // a statement has met damage

  std::chrono::steady_clock::time_point copied;  // when the copy was begun last; zero: it is due now
  std::thread copyFinisher;                      // runs FinishCopy, so that nobody has to wait for the disk
  std::atomic<bool> isFinishingCopy = false;
  std::atomic<int64_t> changesInCopy = -1;
  bool mustEmptyJournal = false;
};

class Transaction {
 public:
  explicit Transaction(Database& database);
  ~Transaction();  // takes back everything that wasn't committed
  Transaction(const Transaction&) = delete;

  // Runs a statement that changes something, and gives the number of rows that it has changed.
  template <class... Values>
  int Run(const char* sql, const Values&... values) {
    database.Ask(sql, {json(values)...});
    return ChangedRows();
  }
  // For what must only happen if the change is kept: it runs at the end of Commit.
  void Then(std::function<void()> work) { after.push_back(std::move(work)); }
  void Commit();

 private:
  int ChangedRows() const;

  Database& database;
  std::vector<std::function<void()>> after;
  bool isCommitted = false;
};

}  // namespace home
