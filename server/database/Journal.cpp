/*
 * One caller at a time flushes the journal for all who wait, with the lock released so that newer
 * changes can register meanwhile.
 */
#include "database/Journal.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>

namespace home {

Journal::Journal(const std::string& file) : file(::open(file.c_str(), O_RDONLY | O_CLOEXEC)) {}
Journal::~Journal() { ::close(file); }

bool Journal::Keep(int64_t change) {
  std::unique_lock guard(lock);
  latest = std::max(latest, change);
  while (kept < change && !hasFailed) {
    if (isWriting) {  // for somebody else, and perhaps for this caller, too
      written.wait(guard);
      continue;
    }
    isWriting = true;
    // Noted before the flush, which may miss later changes: if 9 arrives while 7 is written, kept
    // becomes 7 and 9 takes another round.
    const int64_t included = latest;
    guard.unlock();
    const bool isWritten = ::fdatasync(file) == 0;
    guard.lock();
    isWriting = false;
    written.notify_all();
    if (isWritten) kept = included;
    else hasFailed = true;
  }
  return kept >= change;
}

bool Journal::HasFailed() {
  std::lock_guard guard(lock);
  return hasFailed;
}

}  // namespace home
