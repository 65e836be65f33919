#include "engine/data/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstring>
#include <filesystem>
#include <list>
#include <mutex>
#include <set>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/render/Device.h"

namespace fs = std::filesystem;

namespace {
constexpr std::string_view ASIDE = ".new-";

std::string dataFolder;
std::atomic<bool> failing = false, held = false;

std::string Problem(const char* what, const std::string& path) {
  return std::string(what) + " \"" + path + "\": " + std::strerror(errno);
}

// A data folder that can't be written fails with every file: only the first one is told, until something is written again.
std::atomic<bool> hasFailed = false;
bool IsOwn(const std::string& path) { return !dataFolder.empty() && path.starts_with(dataFolder); }
void TellFailure(const std::string& problem, const std::string& path) {
  if (!IsOwn(path) || !hasFailed.exchange(true)) Log::Error(problem);
}
void NoteSuccess(const std::string& path) {
  if (IsOwn(path)) hasFailed = false;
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

// Only the game's user may look into a folder that it makes. One that was there keeps its rights.
bool MakeDataFolder() {
  std::error_code error;
  if (fs::is_directory(dataFolder, error)) return false;
  if (!Files::MakeFolder(dataFolder)) return false;
  ::chmod(dataFolder.c_str(), 0700);
  return true;
}

// A whole new file, on the disk itself when `sync` is set. On failure errno says why, and there is no file.
// What the game keeps is its user's alone; what designers write elsewhere is for their colleagues, too.
bool WriteNew(const std::string& path, std::string_view bytes, bool sync) {
  mode_t rights = IsOwn(path) ? 0600 : 0666;  // the system takes from these what its user wants
  auto open = [&] { return ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, rights); };
  int file = open();
  // Somebody may have deleted the folder while the game runs.
  if (file < 0 && errno == ENOENT && path.starts_with(dataFolder) && MakeDataFolder()) file = open();
  if (file < 0) return false;
  bool written = WriteBytes(file, bytes) && (!sync || ::fsync(file) == 0);
  if (failing) {
    written = false;
    errno = ENOSPC;
  }
  int problem = errno;
  if (::close(file) != 0 && written) {
    written = false;
    problem = errno;
  }
  if (!written) ::unlink(path.c_str());
  errno = problem;
  return written;
}

// The file stays in its place too. Having none to keep is no fault.
bool Keep(const std::string& path, const std::string& backup) {
  std::string aside = Files::Aside(backup);
  if (::link(path.c_str(), aside.c_str()) == 0) {
    bool kept = ::rename(aside.c_str(), backup.c_str()) == 0;
    ::unlink(aside.c_str());  // still there when the backup was this very file already
    return kept;
  }
  // Some disks know no links.
  return errno == ENOENT || ::rename(path.c_str(), backup.c_str()) == 0;
}

// Whose last version could not be written.
std::mutex lockOfFailed;
std::set<std::string> failed;

bool WriteNow(const std::string& path, std::string_view bytes, const std::string& backup) {
  std::string aside = Files::Aside(path);
  bool written = WriteNew(aside, bytes, true) && (backup.empty() || Keep(path, backup)) &&
                 ::rename(aside.c_str(), path.c_str()) == 0;
  if (written) NoteSuccess(path);
  else TellFailure(Problem("can't write", path), path);
  if (!written) ::unlink(aside.c_str());
  std::lock_guard guard(lockOfFailed);
  if (written) failed.erase(path);
  else failed.insert(path);
  return written;
}

// One thread that writes files: first those that somebody waits for, then what can wait, both in the order in which it gets them.
class FileWriter {
 public:
  struct Job {
    std::string path, bytes;
    std::function<void(bool)> done;
    std::string backup;
    bool begun = false;

    bool Concerns(const std::string& part) const { return path.starts_with(part) || backup.starts_with(part); }
  };

  void AddLater(Job job) {
    std::lock_guard guard(lock);
    Add(later, std::move(job));
  }
  // Of two in a row for one file, the first needn't be written any more.
  void AddSoon(Job job) {
    std::lock_guard guard(lock);
    if (soon.empty() || soon.back().begun || soon.back().path != job.path) return Add(soon, std::move(job));
    Job& last = soon.back();
    last.bytes = std::move(job.bytes);
    if (last.backup.empty()) last.backup = std::move(job.backup);
    last.done = [first = std::move(last.done), second = std::move(job.done)](bool written) {
      for (const auto& done : {first, second})
        if (done) done(written);
    };
  }
  // Waits for the file, or for all files in the folder, of this path.
  void Finish(const std::string& path) {
    if (count == 0) return;
    std::unique_lock guard(lock);
    auto concerns = [&](const Job& job) { return job.Concerns(path); };
    for (auto next = later.begin(); next != later.end();)
      if (auto job = next++; !job->begun && concerns(*job)) soon.splice(soon.end(), later, job);
    auto isDone = [&] { return std::ranges::none_of(soon, concerns) && std::ranges::none_of(later, concerns); };
    if (isDone()) return;
    if (held.exchange(false)) changed.notify_all();
    changed.wait(guard, isDone);
  }
  void Hold(bool hold) {
    if (held.exchange(hold) == hold) return;
    std::lock_guard guard(lock);
    changed.notify_all();
  }
  ~FileWriter() {
    {
      std::lock_guard guard(lock);
      ending = true;
      changed.notify_all();
    }
    if (thread.joinable()) thread.join();
  }

 private:
  void Add(std::list<Job>& jobs, Job job) {
    jobs.push_back(std::move(job));
    count++;
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
    changed.notify_all();
  }
  void Run() {
    std::unique_lock guard(lock);
    while (true) {
      changed.wait(guard, [this] { return ending || (!held && (!soon.empty() || !later.empty())); });
      std::list<Job>& jobs = soon.empty() ? later : soon;
      if (jobs.empty()) return;
      Job& job = jobs.front();  // stays where it is while others are added
      job.begun = true;
      guard.unlock();
      bool written = WriteNow(job.path, job.bytes, job.backup);
      if (job.done) MainThread::Post([done = std::move(job.done), written] { done(written); });
      guard.lock();
      jobs.pop_front();
      count--;
      changed.notify_all();
    }
  }

  std::mutex lock;
  std::condition_variable changed;
  std::list<Job> soon, later;
  std::atomic<int> count = 0;  // without any, nobody needs the lock
  std::thread thread;
  bool ending = false;
};
FileWriter& TheWriter() {
  static FileWriter writer;
  return writer;
}

// ---- Files that are not complete yet: NAME.new-PROCESS-NUMBER

// The process that writes it; 0 when this is an ordinary file.
pid_t WriterOf(const std::string& name) {
  size_t mark = name.rfind(ASIDE);
  if (mark == name.npos) return 0;
  std::vector<std::string> numbers = Text::Split(std::string_view(name).substr(mark + ASIDE.size()), '-');
  return numbers.size() == 2 && Text::ToInt(numbers[1]) ? pid_t(Text::ToInt(numbers[0]).value_or(0)) : 0;
}

void DeleteLeftovers(const std::string& folder) {
  std::error_code error;
  for (fs::recursive_directory_iterator it(folder, fs::directory_options::skip_permission_denied, error), end; !error && it != end;
       it.increment(error)) {
    pid_t writer = WriterOf(it->path().filename());
    if (writer && (writer == ::getpid() || (::kill(writer, 0) != 0 && errno == ESRCH))) ::unlink(it->path().c_str());
  }
}
}  // namespace

std::string Files::Aside(const std::string& path) {
  static std::atomic<int> number = 0;
  return path + std::string(ASIDE) + std::to_string(::getpid()) + "-" + std::to_string(number++);
}

const std::string& Files::DataFolder() {
  if (dataFolder.empty()) {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    if (const passwd* user = home && *home ? nullptr : ::getpwuid(::getuid())) home = user->pw_dir;
    SetDataFolder(data && *data ? std::string(data) + "/rollix" : std::string(home ? home : ".") + "/.local/share/rollix");
  }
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
  int folder = ::open(DataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  return folder < 0 || ::flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;  // held until the program ends
}

// None when it can't be read; errno then says why.
static std::optional<std::string> ReadAll(const std::string& path) {
  TheWriter().Finish(path);
  int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return std::nullopt;
  struct stat info{};
  ::fstat(file, &info);
  // One byte more than expected shows whether the file ends there.
  std::string bytes(size_t(std::max<off_t>(info.st_size, 0)) + 1, '\0');
  size_t size = 0;
  ssize_t got = 0;
  while ((got = ::read(file, bytes.data() + size, bytes.size() - size)) > 0 || (got < 0 && errno == EINTR)) {
    if (got > 0) size += size_t(got);
    if (size == bytes.size()) bytes.resize(size * 2);
  }
  int problem = errno;
  ::close(file);
  errno = problem;
  if (got < 0) return std::nullopt;
  bytes.resize(size);
  return bytes;
}

std::optional<std::string> Files::Read(const std::string& path) {
  std::optional<std::string> bytes = ReadAll(path);
  if (!bytes) Log::Error(Problem("can't read", path));
  return bytes;
}

std::optional<std::string> Files::ReadOrEnd(const std::string& path) {
  std::optional<std::string> bytes = ReadAll(path);
  if (bytes || errno == ENOENT || errno == ENOTDIR) return bytes;
  bool isForbidden = errno == EACCES;
  std::string message = "Your saved game is there, but Rollix " + Problem("can't read", path) + ". Nothing was changed.";
  if (isForbidden) message += "\n\nThis gives it back to you: sudo chown -R \"$USER\" \"" + DataFolder() + "\"";
  Device::Tell(message.c_str());
  std::_Exit(1);  // nothing that would still be written at an orderly end
}

bool Files::Write(const std::string& path, std::string_view bytes, const std::string& backup) {
  TheWriter().Finish(path);
  return WriteNow(path, bytes, backup);
}

void Files::WriteLater(const std::string& path, std::string bytes, std::function<void(bool)> done) {
  TheWriter().AddLater({path, std::move(bytes), std::move(done), ""});
}

void Files::WriteSoon(const std::string& path, std::string bytes, std::function<void(bool)> done, const std::string& backup) {
  TheWriter().AddSoon({path, std::move(bytes), std::move(done), backup});
}

bool Files::Finish(const std::string& path) {
  TheWriter().Finish(path);
  std::lock_guard guard(lockOfFailed);
  return !failed.contains(path);
}

bool Files::WriteMany(const std::vector<std::string>& paths, const std::function<std::optional<std::string>(size_t)>& content) {
  if (paths.empty()) return true;
  std::vector<std::string> asides;
  bool good = true;
  for (size_t i = 0; i < paths.size() && good; i++) {
    std::optional<std::string> bytes = content(i);
    asides.push_back(Aside(paths[i]));
    good = bytes && WriteNew(asides[i], *bytes, false);
    if (bytes && !good) TellFailure(Problem("can't write", paths[i]), paths[i]);
  }
  if (good) {
    // One wait for the disk instead of one for each file.
    int file = ::open(asides[0].c_str(), O_RDONLY | O_CLOEXEC);
    good = file >= 0 && ::syncfs(file) == 0;
    if (!good) TellFailure(Problem("can't write", paths[0]), paths[0]);
    if (file >= 0) ::close(file);
  }
  for (size_t i = 0; i < asides.size(); i++) {
    TheWriter().Finish(paths[i]);
    if (good && ::rename(asides[i].c_str(), paths[i].c_str()) != 0) {
      TellFailure(Problem("can't write", paths[i]), paths[i]);
      good = false;
    }
    if (!good) ::unlink(asides[i].c_str());
  }
  if (good) NoteSuccess(paths[0]);
  return good;
}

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
  if (error) TellFailure("can't make the folder \"" + path + "\": " + error.message(), path);
  return !error;
}

bool Files::Delete(const std::string& path) {
  TheWriter().Finish(path);
  if (::unlink(path.c_str()) == 0 || errno == ENOENT || errno == ENOTDIR) return true;
  TellFailure(Problem("can't delete", path), path);
  return false;
}

bool Files::Rename(const std::string& from, const std::string& to) {
  TheWriter().Finish(from);
  TheWriter().Finish(to);
  errno = ENOSPC;
  if (!failing && ::rename(from.c_str(), to.c_str()) == 0) return true;
  TellFailure(Problem("can't rename", from), from);
  return false;
}

std::vector<std::string> Files::List(const std::string& folder, bool below) {
  TheWriter().Finish(folder);
  std::vector<std::string> names;
  std::error_code error, ignored;
  auto add = [&](const fs::directory_entry& entry) {
    if ((below && !entry.is_regular_file(ignored)) || WriterOf(entry.path().filename())) return;
    names.push_back(entry.path().lexically_relative(folder));
  };
  if (below) {
    auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator it(folder, options, error), end; !error && it != end; it.increment(error)) add(*it);
  } else {
    for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) add(*it);
  }
  std::sort(names.begin(), names.end());
  return names;
}

bool Files::Empty(const std::string& folder, const std::string& kept) {
  TheWriter().Finish(folder);
  std::error_code error;
  fs::path inside = fs::weakly_canonical(folder, error), own = fs::weakly_canonical(DataFolder(), error);
  auto relative = inside.lexically_relative(own);
  if (error || relative.empty() || *relative.begin() == "..") {
    Log::Error("\"" + folder + "\" is not the game's own: nothing in it is deleted");
    return false;
  }
  if (!fs::exists(inside, error)) return true;
  for (fs::directory_iterator it(inside, error), end; !error && it != end; it.increment(error)) {
    if (it->path().filename() != kept) fs::remove_all(it->path(), error);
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
void Files::HoldWrites(bool hold) { TheWriter().Hold(hold); }
bool Files::WritesHeld() { return held; }
