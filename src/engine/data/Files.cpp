#include "engine/data/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/FileWriter.h"
#include "engine/render/Device.h"

namespace fs = std::filesystem;

namespace {
std::string dataFolder;  // ends with "/"
bool IsInDataFolder(const std::string& path) { return !dataFolder.empty() && path.starts_with(dataFolder); }

// ---- Failures

std::atomic<bool> mustFail = false;  // tests pretend that the disk is full

// For the log: what could not be done, and the system's reason.
std::string Problem(const char* what, const std::string& path) {
  return std::string(what) + " \"" + path + "\": " + std::strerror(errno);
}

// If the game's own folder can't be written, every file fails. Only the first one is logged, until writing works again.
std::atomic<bool> isFailureLogged = false;
void LogFailure(const std::string& problem, const std::string& path) {
  const bool isKnown = IsInDataFolder(path) && isFailureLogged.exchange(true);
  if (!isKnown) Log::Error(problem);
}
void NoteSuccess(const std::string& path) {
  if (IsInDataFolder(path)) isFailureLogged = false;
}

// Files whose last version could not be written, for Files::Finish.
std::mutex lockOfFailedFiles;
std::set<std::string> failedFiles;
void NoteResult(const std::string& path, bool written) {
  std::lock_guard guard(lockOfFailedFiles);
  if (written) failedFiles.erase(path);
  else failedFiles.insert(path);
}

// ---- Writing

bool WriteBytes(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes.remove_prefix(size_t(written));
  }
  return true;
}

// Only the user who plays may look into a folder that the game makes. A folder that was there already keeps its rights. Gives
// true if it had to be made.
bool MakeDataFolder() {
  std::error_code error;
  if (fs::is_directory(dataFolder, error)) return false;
  if (!Files::MakeFolder(dataFolder)) return false;
  ::chmod(dataFolder.c_str(), 0700);
  return true;
}

enum class eDisk {
  Wait,   // until the bytes are on the disk itself, and not only in the system's memory
  Later,  // the caller sees to that
};

// Writes a file that must not exist yet. If it fails there is no file, and errno tells why.
bool WriteNewFile(const std::string& path, std::string_view bytes, eDisk disk) {
  // What the game keeps is for its user alone. What designers write elsewhere is for their colleagues, too.
  const mode_t rights = IsInDataFolder(path) ? 0600 : 0666;
  const auto open = [&] { return ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, rights); };
  int file = open();
  // The folder may have been deleted while the game runs.
  const bool lacksFolder = file < 0 && errno == ENOENT && path.starts_with(dataFolder);
  if (lacksFolder && MakeDataFolder()) file = open();
  if (file < 0) return false;

  bool written = WriteBytes(file, bytes) && (disk == eDisk::Later || ::fsync(file) == 0);
  if (mustFail) {
    written = false;
    errno = ENOSPC;
  }
  int reason = errno;
  const bool isClosed = ::close(file) == 0;
  if (written && !isClosed) {
    written = false;
    reason = errno;
  }
  if (!written) ::unlink(path.c_str());
  errno = reason;
  return written;
}

// Keeps the present file under a second name, in place of the last backup. The file itself stays where it is, so that there
// always is one. If there is no file yet, there is nothing to keep, and that is no failure.
bool KeepBackup(const std::string& path, const std::string& backup) {
  const std::string aside = Files::Aside(backup);
  if (::link(path.c_str(), aside.c_str()) == 0) {
    const bool isKept = ::rename(aside.c_str(), backup.c_str()) == 0;
    ::unlink(aside.c_str());  // it is still there if the backup was this very file already
    return isKept;
  }
  if (errno == ENOENT) return true;
  return ::rename(path.c_str(), backup.c_str()) == 0;  // for disks on which a file can't have two names
}

// Puts new bytes in place of a file. Whatever happens meanwhile, either the old file or the new one is there, and whole.
bool ReplaceFile(const std::string& path, std::string_view bytes, const std::string& backup) {
  const std::string aside = Files::Aside(path);
  const bool written = WriteNewFile(aside, bytes, eDisk::Wait) && (backup.empty() || KeepBackup(path, backup)) &&
                       ::rename(aside.c_str(), path.c_str()) == 0;
  if (written) {
    NoteSuccess(path);
  } else {
    LogFailure(Problem("can't write", path), path);
    ::unlink(aside.c_str());
  }
  NoteResult(path, written);
  return written;
}

FileWriter& TheWriter() {
  static FileWriter writer(&ReplaceFile);
  return writer;
}

// ---- Files that are still being written. They are called NAME.new-PROCESS-NUMBER.

constexpr std::string_view UNFINISHED = ".new-";

// The number of the process that writes this file; 0 for a finished one.
pid_t WriterOf(const std::string& name) {
  const size_t mark = name.rfind(UNFINISHED);
  if (mark == name.npos) return 0;
  const std::vector<std::string> numbers = Text::Split(std::string_view(name).substr(mark + UNFINISHED.size()), '-');
  const bool isUnfinished = numbers.size() == 2 && Text::ToInt(numbers[1]);
  return isUnfinished ? pid_t(Text::ToInt(numbers[0]).value_or(0)) : 0;
}

// Deletes unfinished files of programs that run no more, and of this one, which writes nothing now.
void DeleteLeftovers(const std::string& folder) {
  const auto hasEnded = [](pid_t process) { return ::kill(process, 0) != 0 && errno == ESRCH; };
  const auto options = fs::directory_options::skip_permission_denied;
  std::error_code error;
  for (fs::recursive_directory_iterator it(folder, options, error), end; !error && it != end; it.increment(error)) {
    const pid_t writer = WriterOf(it->path().filename());
    if (writer != 0 && (writer == ::getpid() || hasEnded(writer))) ::unlink(it->path().c_str());
  }
}
}  // namespace

std::string Files::Aside(const std::string& path) {
  static std::atomic<int> number = 0;
  return path + std::string(UNFINISHED) + std::to_string(::getpid()) + "-" + std::to_string(number++);
}

// ---- The game's own folder

// Where the system wants programs to keep their data: $XDG_DATA_HOME, or else ~/.local/share.
static std::string UsualDataFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  if (data && *data) return std::string(data) + "/rollix";
  const char* home = std::getenv("HOME");
  if (!home || !*home) {
    const passwd* user = ::getpwuid(::getuid());
    home = user ? user->pw_dir : ".";
  }
  return std::string(home) + "/.local/share/rollix";
}

const std::string& Files::DataFolder() {
  if (dataFolder.empty()) SetDataFolder(UsualDataFolder());
  return dataFolder;
}

void Files::SetDataFolder(const std::string& folder) {
  TheWriter().Finish("");
  dataFolder = folder;
  while (!dataFolder.empty() && dataFolder.back() == '/') dataFolder.pop_back();
  MakeDataFolder();
  DeleteLeftovers(dataFolder);
  dataFolder += '/';
}

bool Files::LockDataFolder() {
  const int folder = ::open(DataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return true;  // without a folder there is nothing to overwrite
  const bool isLocked = ::flock(folder, LOCK_EX | LOCK_NB) == 0;  // until the program ends, since the folder is never closed
  const bool isTaken = !isLocked && errno == EWOULDBLOCK;
  return !isTaken;
}

// ---- Reading and writing

// Reads to the end of an open file. Gives false when that fails.
static bool ReadToEnd(int file, std::string& bytes) {
  struct stat info{};
  ::fstat(file, &info);
  const auto expected = size_t(std::max<off_t>(info.st_size, 0));
  bytes.resize(expected + 1);  // one byte more shows whether the file ends where it should
  size_t size = 0;
  while (true) {
    const ssize_t got = ::read(file, bytes.data() + size, bytes.size() - size);
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) return false;
    if (got == 0) break;
    size += size_t(got);
    if (size == bytes.size()) bytes.resize(size * 2);
  }
  bytes.resize(size);
  return true;
}

// Empty when the file can't be read; errno then says why.
static std::optional<std::string> ReadFile(const std::string& path) {
  TheWriter().Finish(path);
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return std::nullopt;
  std::string bytes;
  const bool isRead = ReadToEnd(file, bytes);
  const int reason = errno;
  ::close(file);
  errno = reason;
  return isRead ? std::optional(std::move(bytes)) : std::nullopt;
}

std::optional<std::string> Files::Read(const std::string& path) {
  std::optional<std::string> bytes = ReadFile(path);
  if (!bytes) Log::Error(Problem("can't read", path));
  return bytes;
}

std::optional<std::string> Files::ReadOrEnd(const std::string& path) {
  std::optional<std::string> bytes = ReadFile(path);
  const bool isMissing = !bytes && (errno == ENOENT || errno == ENOTDIR);
  if (bytes || isMissing) return bytes;
  const bool isForbidden = errno == EACCES;
  std::string message = "Your saved game is there, but Rollix " + Problem("can't read", path) + ". Nothing was changed.";
  if (isForbidden) message += "\n\nThis gives it back to you: sudo chown -R \"$USER\" \"" + DataFolder() + "\"";
  Device::Tell(message.c_str());
  std::_Exit(1);  // an orderly end would write files
}

bool Files::Write(const std::string& path, std::string_view bytes, const std::string& backup) {
  TheWriter().Finish(path);
  return ReplaceFile(path, bytes, backup);
}

void Files::WriteLater(const std::string& path, std::string bytes, std::function<void(bool)> done) {
  TheWriter().Add({path, std::move(bytes), std::move(done), ""});
}

void Files::WriteSoon(const std::string& path, std::string bytes, std::function<void(bool)> done, const std::string& backup) {
  TheWriter().AddUrgent({path, std::move(bytes), std::move(done), backup});
}

bool Files::Finish(const std::string& path) {
  TheWriter().Finish(path);
  std::lock_guard guard(lockOfFailedFiles);
  return !failedFiles.contains(path);
}

// Waits until all that was written on the disk of this file is on the disk itself: one wait instead of one for each file.
static bool WaitForDiskOf(const std::string& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  const bool isWritten = ::syncfs(file) == 0;
  const int reason = errno;
  ::close(file);
  errno = reason;
  return isWritten;
}

bool Files::WriteMany(const std::vector<std::string>& paths, const std::function<std::optional<std::string>(size_t)>& content) {
  if (paths.empty()) return true;
  std::vector<std::string> asides;
  bool isGood = true;
  for (size_t i = 0; i < paths.size() && isGood; i++) {
    const std::optional<std::string> bytes = content(i);
    asides.push_back(Aside(paths[i]));
    isGood = bytes && WriteNewFile(asides[i], *bytes, eDisk::Later);
    if (bytes && !isGood) LogFailure(Problem("can't write", paths[i]), paths[i]);
  }
  if (isGood && !WaitForDiskOf(asides[0])) {
    isGood = false;
    LogFailure(Problem("can't write", paths[0]), paths[0]);
  }
  // Only now they take their places; or they go, if something has failed.
  for (size_t i = 0; i < asides.size(); i++) {
    TheWriter().Finish(paths[i]);
    if (isGood && ::rename(asides[i].c_str(), paths[i].c_str()) != 0) {
      isGood = false;
      LogFailure(Problem("can't write", paths[i]), paths[i]);
    }
    if (!isGood) ::unlink(asides[i].c_str());
  }
  if (isGood) NoteSuccess(paths[0]);
  return isGood;
}

// ---- Files and folders

bool Files::Exists(const std::string& path) {
  TheWriter().Finish(path);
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
  if (error) LogFailure("can't make the folder \"" + path + "\": " + error.message(), path);
  return !error;
}

bool Files::Delete(const std::string& path) {
  TheWriter().Finish(path);
  if (::unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR) return true;
  LogFailure(Problem("can't delete", path), path);
  return false;
}

bool Files::Rename(const std::string& from, const std::string& to) {
  TheWriter().Finish(from);
  TheWriter().Finish(to);
  errno = ENOSPC;  // the reason, if a test wants this to fail
  if (!mustFail && ::rename(from.c_str(), to.c_str()) == 0) return true;
  LogFailure(Problem("can't rename", from), from);
  return false;
}

std::vector<std::string> Files::List(const std::string& folder, bool below) {
  TheWriter().Finish(folder);
  std::vector<std::string> names;
  const auto add = [&](const fs::directory_entry& entry) {
    const bool isUnfinished = WriterOf(entry.path().filename()) != 0;
    if (!isUnfinished) names.push_back(entry.path().lexically_relative(folder));
  };
  std::error_code error, ignored;
  if (below) {
    const auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator it(folder, options, error), end; !error && it != end; it.increment(error))
      if (it->is_regular_file(ignored)) add(*it);
  } else {
    for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) add(*it);
  }
  std::sort(names.begin(), names.end());
  return names;
}

bool Files::Empty(const std::string& folder, const std::string& kept) {
  TheWriter().Finish(folder);
  std::error_code error;
  const fs::path inside = fs::weakly_canonical(folder, error);
  const fs::path own = fs::weakly_canonical(DataFolder(), error);
  const fs::path relative = inside.lexically_relative(own);
  const bool isOwn = !error && !relative.empty() && *relative.begin() != "..";
  if (!isOwn) {
    Log::Error("\"" + folder + "\" is not the game's own: nothing in it is deleted");
    return false;
  }
  if (!fs::exists(inside, error)) return true;
  for (fs::directory_iterator it(inside, error), end; !error && it != end; it.increment(error)) {
    if (it->path().filename() != kept) fs::remove_all(it->path(), error);  // deletes links, but not what they point to
    if (error) break;
  }
  if (error) Log::Error("can't delete what is in \"" + folder + "\": " + error.message());
  return !error;
}

bool Files::IsSafeName(std::string_view name) {
  constexpr size_t LONGEST = 200;  // systems allow 255 bytes, and Aside needs some of them
  constexpr std::string_view FORBIDDEN = "/\\:*?\"<>|";
  if (name.empty() || name.size() > LONGEST) return false;
  if (name.front() == '.' || name.back() == ' ' || name.back() == '.') return false;
  return std::ranges::none_of(name, [&](char c) {
    const bool isControl = uint8_t(c) < 32 || uint8_t(c) == 127;
    return isControl || FORBIDDEN.find(c) != FORBIDDEN.npos;
  });
}

// ---- For tests

void Files::FailWrites(bool fail) { mustFail = fail; }
void Files::HoldWrites(bool hold) { TheWriter().Hold(hold); }
bool Files::WritesHeld() { return TheWriter().IsHeld(); }
