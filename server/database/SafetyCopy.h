// SafetyCopy.h: a copy of the whole database, which lies beside its file as "server.db.copy".
//
// After a change, it is written again with the first call that comes a minute or more after the last copy, or else when the
// server ends regularly. The slow part of that runs on a thread of its own, so no call waits for it. If the database's file is
// ever damaged or gone, the copy takes its place.
#pragma once
#include <atomic>
#include <chrono>
#include <cstdint>
#include <functional>
#include <string>
#include <thread>

namespace home {

class SafetyCopy {
 public:
  explicit SafetyCopy(const std::string& database);
  ~SafetyCopy() { Await(); }

  bool Exists() const;
  bool IsDue() const;  // it is older than a minute, or Renew was called

  // `copyInto` puts the database as it is now into a file, before this function returns. `changes` is how often the database has
  // changed so far: nothing is written if that is the same as last time.
  void Write(int64_t changes, const std::function<void(const std::string& file)>& copyInto);
  void Await();  // until the disk has the copy

  // After somebody has deleted personal data, which the copy and the journal still hold: the copy is due at once, and the
  // journal is emptied with it.
  void Renew();

  // Puts the damaged database aside, which must be closed, and the copy in its place. False: there is no copy.
  [[nodiscard]] bool Restore();

 private:
  std::string File() const { return database + ".copy"; }
  std::string UnfinishedFile() const { return File() + ".next"; }
  void Finish(int64_t changes, bool emptiesJournal);
  void ReportFailure(const char* problem) const;

  const std::string database;  // its file
  std::chrono::steady_clock::time_point begun;  // when the copy was written last; zero: it is due now
  std::atomic<bool> mustEmptyJournal = false;  // it still holds deleted data

  std::thread finisher;  // runs Finish
  std::atomic<bool> isFinishing = false;
  std::atomic<int64_t> changesInCopy = -1;
};

}  // namespace home
