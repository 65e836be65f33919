// Journal.h: waits until the disk has what the database has changed.
//
// SQLite writes each change into its journal first. The system keeps that in memory for a while, so a power cut could still
// take it. Before the server answers a call that has changed something, it waits here. Many callers wait for one writing
// together.
#pragma once
#include <condition_variable>
#include <cstdint>
#include <mutex>
#include <string>

namespace home {

class Journal {
 public:
  explicit Journal(const std::string& file);
  ~Journal();
  Journal(const Journal&) = delete;
  bool IsOpen() const { return file >= 0; }

  // From any thread: returns when the disk has all changes up to this one. False: it doesn't take them. Then it has to do
  // with the whole journal, since the system tells of such a failure only once, and later writings seem to succeed.
  [[nodiscard]] bool Keep(int64_t change);
  bool HasFailed();

 private:
  const int file;
  std::mutex lock;
  std::condition_variable written;
  int64_t latest = 0;  // the newest change that anybody has asked for
  int64_t kept = 0;    // the newest change that the disk has
  bool isWriting = false, hasFailed = false;
};

}  // namespace home
