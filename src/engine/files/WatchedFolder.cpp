/*
 * Keeps a sorted list of the files below a folder and, apart from it, the last known change times
 * of watched files. Open must come first, since all paths on the disk are built from its folder.
 * ChangedAmongNext and Changed both rely on TakeChange, which notes the new time, so that a change
 * is told once.
 */
#include "engine/files/WatchedFolder.h"

#include "engine/core/Log.h"

namespace fs = std::filesystem;

void WatchedFolder::Open(std::string newPath) {
  path = std::move(newPath) + "/";
  LookAgain();
}

void WatchedFolder::LookAgain() {
  files.clear();
  const auto options = fs::directory_options::follow_directory_symlink | fs::directory_options::skip_permission_denied;
  std::error_code error;
  for (fs::recursive_directory_iterator at(path, options, error), end; !error && at != end; at.increment(error))
    if (at->is_regular_file(error)) files.insert(at->path().string().substr(path.size()));
  if (files.empty()) Log::Error("there are no assets in " + path);
}

std::vector<std::string> WatchedFolder::StartingWith(std::string_view start) const {
  std::vector<std::string> found;
  for (auto file = files.lower_bound(start); file != files.end() && file->starts_with(start); ++file) found.push_back(*file);
  return found;
}

// ---- Changes

void WatchedFolder::Watch(const std::string& file) {
  std::error_code error;
  // A file that is watched already keeps its known time, so a change that wasn't told yet isn't
  // lost.
  watched.try_emplace(file, fs::last_write_time(path + file, error));
}

bool WatchedFolder::TakeChange(const std::string& file) {
  std::error_code error;
  const fs::file_time_type time = fs::last_write_time(path + file, error);
  fs::file_time_type& knownTime = watched[file];
  // If the time can't be read, the known one stays, and a file that comes back with another time
  // counts as changed.
  if (error || time == knownTime) return false;
  knownTime = time;
  return true;
}

std::vector<std::string> WatchedFolder::ChangedAmongNext(int count) {
  std::vector<std::string> changed;
  for (int i = 0; i < count && !watched.empty(); i++) {
    // With a, b and c watched and b looked at last, a count of 2 takes c, then a.
    auto next = watched.upper_bound(lastLookedAt);
    if (next == watched.end()) next = watched.begin();
    lastLookedAt = next->first;
    if (TakeChange(lastLookedAt)) changed.push_back(lastLookedAt);
  }
  return changed;
}

std::vector<std::string> WatchedFolder::Changed() {
  std::vector<std::string> changed;
  for (const auto& [file, time] : watched)
    if (TakeChange(file)) changed.push_back(file);
  return changed;
}
