#include "Salvage.h"

#include <sqlite3.h>

#include <filesystem>
#include <fstream>
#include <vector>

namespace home {

namespace fs = std::filesystem;

// Damage may look like a row: then its values are rarely of their columns' kinds.
static bool IsSound(sqlite3_stmt* row) {
  for (int i = 0; i < sqlite3_column_count(row); i++) {
    std::string kind = sqlite3_column_decltype(row, i) ?: "";
    int type = sqlite3_column_type(row, i);
    if (type == SQLITE_NULL) continue;
    if ((kind == "INTEGER" && type != SQLITE_INTEGER) || (kind == "TEXT" && type != SQLITE_TEXT)) return false;
  }
  return true;
}

// Those rows of a table, until one can't be read. With their numbers, so that none comes twice.
static void Copy(sqlite3* from, sqlite3* to, const std::string& table, const std::string& rows) {
  sqlite3_stmt *read = nullptr, *write = nullptr;
  sqlite3_prepare_v2(from, ("SELECT rowid, * FROM " + table + " " + rows).c_str(), -1, &read, nullptr);
  while (sqlite3_step(read) == SQLITE_ROW) {
    if (!IsSound(read)) continue;
    int count = sqlite3_column_count(read);
    if (!write) {
      std::string names = "rowid", marks = "?";
      for (int i = 1; i < count; i++) names += std::string(", ") + sqlite3_column_name(read, i), marks += ", ?";
      std::string insert = "INSERT OR IGNORE INTO " + table + "(" + names + ") VALUES(" + marks + ")";
      sqlite3_prepare_v2(to, insert.c_str(), -1, &write, nullptr);
    }
    for (int i = 0; i < count; i++) sqlite3_bind_value(write, i + 1, sqlite3_column_value(read, i));
    sqlite3_step(write);
    sqlite3_reset(write);
  }
  sqlite3_finalize(read);
  sqlite3_finalize(write);
}

// The first column of all rows until one can't be read.
static std::vector<std::string> Read(sqlite3* db, const std::string& sql) {
  std::vector<std::string> cells;
  auto take = [](void* into, int, char** row, char**) {
    static_cast<std::vector<std::string>*>(into)->push_back(row[0] ?: "");
    return 0;
  };
  sqlite3_exec(db, sql.c_str(), take, &cells, nullptr);
  return cells;
}

// ---- The first page

void KeepFirstPage(sqlite3* db, const std::string& copy) {
  std::string file = sqlite3_db_filename(db, "main") ?: "";
  if (file.empty()) return;  // in memory
  sqlite3_wal_checkpoint_v2(db, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
  std::string page(std::stoul(Read(db, "PRAGMA page_size").at(0)), '\0');
  // Through the open file: a process that closes another one of it loses all its locks, and whoever looks into the database
  // then takes the journal with him.
  sqlite3_file* open = nullptr;
  if (sqlite3_file_control(db, "main", SQLITE_FCNTL_FILE_POINTER, &open) != SQLITE_OK || !open || !open->pMethods) return;
  if (open->pMethods->xRead(open, page.data(), int(page.size()), 0) == SQLITE_OK) std::ofstream(copy, std::ios::binary) << page;
}

// The file itself stays as it is, for who wants to look into it. A shortened one gets its length back: no table may begin behind
// its end.
static std::string WithFirstPage(const std::string& old, const std::string& firstPage) {
  constexpr size_t SIZE = 28, SIZE_IS_KNOWN_SINCE = 92;  // a number that doesn't fit: the file may have grown
  std::string mended = old + ".mended", page;
  std::ifstream in(firstPage, std::ios::binary);
  page.assign(std::istreambuf_iterator<char>(in), {});
  if (page.size() <= SIZE_IS_KNOWN_SINCE) return old;
  uintmax_t pages = 0;
  for (size_t i = 0; i < 4; i++) pages = pages << 8 | uint8_t(page[SIZE + i]);
  page.replace(SIZE_IS_KNOWN_SINCE, 4, 4, '\0');
  for (const char* part : {"", "-wal"})
    if (fs::exists(old + part)) fs::copy_file(old + part, mended + part, fs::copy_options::overwrite_existing);
  std::fstream(mended, std::ios::in | std::ios::out | std::ios::binary).write(page.data(), long(page.size()));
  std::error_code failed;  // the number may be damaged, too
  fs::resize_file(mended, std::max(fs::file_size(mended), pages * page.size()), failed);
  return mended;
}

// ---- All of it

void Salvage(sqlite3* db, const std::string& old, const std::string& firstPage) {
  sqlite3* broken = nullptr;
  std::string file = old;
  sqlite3_open(file.c_str(), &broken);
  if (Read(broken, "SELECT name FROM sqlite_master").empty()) {
    sqlite3_close_v2(broken);
    file = WithFirstPage(old, firstPage);
    sqlite3_open(file.c_str(), &broken);
  }
  sqlite3_exec(db, "BEGIN", nullptr, nullptr, nullptr);
  for (const std::string& table : Read(db, "SELECT name FROM sqlite_master WHERE type = 'table'")) {
    // Where one page is bad, another way leads around it: from the other end, or by an index. Some hold whole rows.
    Copy(broken, db, table, "NOT INDEXED ORDER BY rowid");
    Copy(broken, db, table, "NOT INDEXED ORDER BY rowid DESC");
    std::string indexes = "SELECT name FROM sqlite_master WHERE type = 'index' AND tbl_name = '" + table + "'";
    for (const std::string& index : Read(db, indexes)) {
      Copy(broken, db, table, "INDEXED BY " + index);
      for (const std::string& row : Read(broken, "SELECT rowid FROM " + table + " INDEXED BY " + index))
        Copy(broken, db, table, "NOT INDEXED WHERE rowid = " + row);
    }
  }
  sqlite3_exec(db, "COMMIT", nullptr, nullptr, nullptr);
  sqlite3_close_v2(broken);
  if (file == old) return;
  for (const char* part : {"", "-wal", "-shm"}) fs::remove(file + part);
}

}  // namespace home
