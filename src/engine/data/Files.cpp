#include "engine/data/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <filesystem>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"

namespace fs = std::filesystem;

namespace {
std::string dataFolder;
std::atomic<bool> failing = false;

std::string Problem(const char* what, const std::string& path) {
  return std::string(what) + " \"" + path + "\": " + std::strerror(errno);
}

bool WriteAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes.remove_prefix(size_t(written));
  }
  return true;
}
}  // namespace

const std::string& Files::DataFolder() {
  if (dataFolder.empty()) {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    SetDataFolder(data && *data ? std::string(data) + "/rollix" : std::string(home ? home : ".") + "/.local/share/rollix");
  }
  return dataFolder;
}

void Files::SetDataFolder(const std::string& folder) {
  dataFolder = folder;
  while (!dataFolder.empty() && dataFolder.back() == '/') dataFolder.pop_back();
  MakeFolder(dataFolder);
  ::chmod(dataFolder.c_str(), 0700);
  dataFolder += '/';
}

std::optional<std::string> Files::Read(const std::string& path) {
  int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) {
    Log::Error(Problem("can't read", path));
    return std::nullopt;
  }
  std::string bytes;
  struct stat info {};
  if (::fstat(file, &info) == 0 && info.st_size > 0) bytes.reserve(size_t(info.st_size));
  char buffer[65536];
  ssize_t got = 0;
  while ((got = ::read(file, buffer, sizeof buffer)) > 0 || (got < 0 && errno == EINTR))
    if (got > 0) bytes.append(buffer, size_t(got));
  if (got < 0) Log::Error(Problem("can't read", path));
  ::close(file);
  if (got < 0) return std::nullopt;
  return bytes;
}

bool Files::Write(const std::string& path, std::string_view bytes) {
  static std::atomic<int> number = 0;
  std::string aside = path + ".new" + std::to_string(::getpid()) + "-" + std::to_string(number++);
  int file = failing ? (errno = ENOSPC, -1) : ::open(aside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  bool written = file >= 0 && WriteAll(file, bytes) && ::fsync(file) == 0;
  int problem = errno;
  if (file >= 0) written = ::close(file) == 0 && written;
  struct stat info {};
  written = written && ::stat(aside.c_str(), &info) == 0 && size_t(info.st_size) == bytes.size() &&
            ::rename(aside.c_str(), path.c_str()) == 0;
  if (written) return true;
  if (file < 0 || problem) errno = problem;
  Log::Error(Problem("can't write", path));
  if (file >= 0) ::unlink(aside.c_str());
  return false;
}

void Files::WriteLater(const std::string& path, std::string bytes, std::function<void(bool)> done) {
  std::thread([path, bytes = std::move(bytes), done = std::move(done)]() mutable {
    bool written = Write(path, bytes);
    if (done) MainThread::Post([done = std::move(done), written] { done(written); });
  }).detach();
}

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(path, error);
}
bool Files::IsFolder(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}
bool Files::MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  if (error) Log::Error("can't make the folder \"" + path + "\": " + error.message());
  return !error;
}
bool Files::Delete(const std::string& path) {
  if (::unlink(path.c_str()) == 0 || errno == ENOENT) return true;
  Log::Error(Problem("can't delete", path));
  return false;
}
bool Files::Rename(const std::string& from, const std::string& to) {
  if (!failing && ::rename(from.c_str(), to.c_str()) == 0) return true;
  Log::Error(Problem("can't rename", from));
  return false;
}

std::vector<std::string> Files::List(const std::string& folder, bool below) {
  std::vector<std::string> names;
  std::error_code error;
  auto add = [&](const fs::directory_entry& entry) {
    if (!below || entry.is_regular_file(error)) names.push_back(fs::relative(entry.path(), folder, error).string());
  };
  if (below) {
    for (fs::recursive_directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) add(*it);
  } else {
    for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) add(*it);
  }
  std::sort(names.begin(), names.end());
  return names;
}

bool Files::Empty(const std::string& folder) {
  std::error_code error;
  fs::path inside = fs::weakly_canonical(folder, error), own = fs::weakly_canonical(DataFolder(), error);
  auto relative = inside.lexically_relative(own);
  if (error || relative.empty() || *relative.begin() == "..") {
    Log::Error("\"" + folder + "\" is not the game's own: nothing in it is deleted");
    return false;
  }
  for (fs::directory_iterator it(inside, error), end; !error && it != end; it.increment(error)) {
    fs::remove_all(it->path(), error);
    if (error) break;
  }
  if (error) Log::Error("can't delete what is in \"" + folder + "\": " + error.message());
  return !error;
}

bool Files::IsSafeName(std::string_view name) {
  if (name.empty() || name.size() > 200 || name[0] == '.' || name.back() == ' ' || name.back() == '.') return false;
  for (char c : name)
    if (uint8_t(c) < 32 || uint8_t(c) == 127 || std::string_view("/\\:*?\"<>|").find(c) != std::string_view::npos) return false;
  return true;
}

void Files::FailWrites(bool fail) { failing = fail; }
