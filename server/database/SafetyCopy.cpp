#include "database/SafetyCopy.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

namespace home {

namespace fs = std::filesystem;
using std::chrono::steady_clock;

SafetyCopy::SafetyCopy(const std::string& database) : database(database) {}

bool SafetyCopy::Exists() const { return fs::exists(File()); }

bool SafetyCopy::IsDue() const {
  constexpr std::chrono::minutes PAUSE(1);
  return begun == steady_clock::time_point() || steady_clock::now() - begun >= PAUSE;
}

void SafetyCopy::Renew() {
  begun = {};
  mustEmptyJournal = true;
}

void SafetyCopy::Await() {
  if (finisher.joinable()) finisher.join();
}

void SafetyCopy::ReportFailure(const char* problem) const {
  std::fprintf(stderr, "%s has no new copy: %s\n", database.c_str(), problem);
  std::error_code missing;
  fs::remove(UnfinishedFile(), missing);  // on a full disk, the players need its room
}

// ---- Writing

void SafetyCopy::Write(int64_t changes, const std::function<void(const std::string& file)>& copyInto) {
  if (mustEmptyJournal) Await();  // a copy that is just being finished may still hold what was deleted
  begun = steady_clock::now();
  const bool isCurrent = changesInCopy == changes && Exists() && !mustEmptyJournal;
  if (isFinishing || isCurrent) return;

  Await();
  std::error_code missing;
  fs::remove(UnfinishedFile(), missing);  // if a server was killed while it wrote one
  try {
    copyInto(UnfinishedFile());
    isFinishing = true;
    const bool emptiesJournal = mustEmptyJournal.exchange(false);
    finisher = std::thread([=, this] { Finish(changes, emptiesJournal); });
  } catch (const std::exception& error) {
    isFinishing = false;
    ReportFailure(error.what());
  }
}

static bool IsOnDisk(const std::string& file) {
  const int opened = ::open(file.c_str(), O_RDONLY);
  const bool isWritten = ::fsync(opened) == 0;
  ::close(opened);
  return isWritten;
}

// Moves what the journal holds into the database's file. So a damaged journal can't take more than the last minute, either.
//
// The journal's old pages stay in its file until others are written over them. To empty the file holds up callers, but only
// for a moment: the disk has everything by now. False: it should have been emptied, but callers were using it all the time.
static bool MoveJournal(const std::string& database, bool emptiesIt) {
  constexpr int PATIENCE = 2000;  // milliseconds, until no caller uses the journal
  sqlite3* own = nullptr;
  bool isDone = sqlite3_open_v2(database.c_str(), &own, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK;
  if (isDone) {
    // The function below would do nothing by itself, since it knows no journal before the connection's first statement.
    sqlite3_exec(own, "PRAGMA wal_checkpoint", nullptr, nullptr, nullptr);
    sqlite3_busy_timeout(own, PATIENCE);
    if (emptiesIt) isDone = sqlite3_wal_checkpoint_v2(own, nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr) == SQLITE_OK;
  }
  sqlite3_close_v2(own);
  return isDone || !emptiesIt;
}

// On a thread of its own: waits until the disk has the new copy, and puts it in place of the old one.
void SafetyCopy::Finish(int64_t changes, bool emptiesJournal) {
  // Without this, a power cut could leave half a copy under the name of a whole one.
  const bool isWhole = IsOnDisk(UnfinishedFile());
  std::error_code error;
  if (isWhole) fs::rename(UnfinishedFile(), File(), error);
  if (isWhole && !error) changesInCopy = changes;
  else ReportFailure("it can't be written");
  const bool isEmptied = MoveJournal(database, emptiesJournal);
  if (!isEmptied) mustEmptyJournal = true;  // the next copy tries again
  isFinishing = false;
}

// ---- Restoring

bool SafetyCopy::Restore() {
  // Whatever was put aside before stays: "server.db.broken", "server.db.broken2" and so on.
  std::string aside = database + ".broken";
  for (int i = 2; fs::exists(aside); i++) aside = database + ".broken" + std::to_string(i);
  // The journals go first. If the program were killed in between, the copy would otherwise meet the journal of another file,
  // and take over what it holds.
  std::error_code missing;
  for (const char* journal : {"-wal", "-shm"}) fs::rename(database + journal, aside + journal, missing);
  fs::rename(database, aside);
  const bool hasCopy = Exists();
  if (hasCopy) fs::rename(File(), database);
  std::fprintf(stderr, "%s was damaged and lies in %s now; %s\n", database.c_str(), aside.c_str(),
               hasCopy ? "its copy goes on" : "there is no copy, so all begins anew");
  return hasCopy;
}

}  // namespace home
