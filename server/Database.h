// Database.h: the server's SQLite file. Values are always bound, never written into a statement.
//
//   json mate = database.One("SELECT username, team FROM player WHERE id = ?", id);   // an object by column, or null
#pragma once
#include <cstdint>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

using json = nlohmann::json;

class Database {
 public:
  // A damaged file is put aside, and a new one begun. One that only can't be used now, as on a full disk, stays: throws.
  explicit Database(const std::string& file);
  ~Database();
  Database(const Database&) = delete;

  template <class... Values>
  std::vector<json> Rows(const char* sql, const Values&... values) { return Ask(sql, {json(values)...}); }
  template <class... Values>
  json One(const char* sql, const Values&... values) {
    std::vector<json> rows = Ask(sql, {json(values)...});
    return rows.empty() ? json() : rows[0];
  }
  // Gives how many rows it has changed.
  template <class... Values>
  int Run(const char* sql, const Values&... values) { return Ask(sql, {json(values)...}), Changed(); }

  // All changes until Keep are kept together, or none.
  class Together {
   public:
    explicit Together(Database& database);
    ~Together();
    void Keep();

   private:
    Database& database;
    bool kept = false;
  };

 private:
  void Open(const std::string& file);
  bool IsDamaged() const;
  std::vector<json> Ask(const char* sql, const std::vector<json>& values);
  int Changed() const;

  sqlite3* db = nullptr;
  std::map<std::string_view, sqlite3_stmt*> statements;  // by their text, which stands in the program
};
