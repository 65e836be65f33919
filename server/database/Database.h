// Database.h: the home server's SQLite file. Schema.cpp lists its tables.
//
//   json mate = database.One("SELECT username FROM player WHERE id = ?", id);   // {"username": …}, or null
//
//   Transaction change(database);
//   change.Run("UPDATE player SET team = ? WHERE id = ?", team, id);
//   change.Then([this] { TellTheTeam(); });   // runs once the change is kept
//   change.Commit();
//
// Everything that changes goes through a transaction, which functions hand on to each other: either all of it is kept, or
// nothing. Values are always bound to a "?", never written into the statement, so no player's text can become a command.
#pragma once
#include <sqlite3.h>

#include <cassert>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "database/Journal.h"
#include "database/SafetyCopy.h"

using json = nlohmann::json;

namespace home {

class Database {
 public:
  // Opens the file, or makes it. A damaged one is put aside, and its copy takes its place. Throws if the file can't be used
  // now, as on a full disk: then it stays as it is.
  explicit Database(const std::string& file);
  ~Database();
  Database(const Database&) = delete;

  // ---- Questions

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

  // ---- Safety

  int64_t Changes() const;  // how many rows this program has changed so far
  std::shared_ptr<Journal> GetJournal() const { return journal; }  // null for a database in memory

  // Writes the copy if it is due: see SafetyCopy.h. Call it often, but never within a transaction.
  // False: the file has turned out to be damaged, or the disk has refused changes. Then make a new Database.
  [[nodiscard]] bool KeepCopy();
  void RenewCopy() { copy.Renew(); }  // call it after somebody has deleted personal data

 private:
  friend class Transaction;
  int Open();  // gives SQLite's result
  void Close();
  bool IsInMemory() const { return file == ":memory:"; }
  bool IsDamaged() const;
  void WriteCopy();
  std::vector<json> Ask(const char* sql, const std::vector<json>& values);

  const std::string file;
  SafetyCopy copy;
  sqlite3* db = nullptr;
  std::shared_ptr<Journal> journal;
  std::map<std::string, sqlite3_stmt*, std::less<>> statements;  // that SQLite has translated, by their texts
  bool hasMetDamage = false;                                     // in a statement
};

class Transaction {
 public:
  explicit Transaction(Database& database);
  ~Transaction();  // takes back everything that wasn't committed
  Transaction(const Transaction&) = delete;

  // Runs a statement that changes something, and gives the number of rows that it has changed.
  template <class... Values>
  int Run(const char* sql, const Values&... values) {
    return Change(sql, {json(values)...});
  }
  // For what must only happen if the change is kept: it runs at the end of Commit. So whatever it refers to must live until then:
  // the parts of the server do, but not what the calling function has made.
  void Then(std::function<void()> work) {
    assert(!isCommitted);  // it would never run
    ifKept.push_back(std::move(work));
  }
  // For what is remembered outside the database, and must be put right if the change is taken back. The same holds for it.
  void Otherwise(std::function<void()> work) { ifTakenBack.push_back(std::move(work)); }
  void Commit();

 private:
  int Change(const char* sql, const std::vector<json>& values);

  Database& database;
  std::vector<std::function<void()>> ifKept, ifTakenBack;
  bool isCommitted = false;
};

}  // namespace home
