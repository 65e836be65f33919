#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <set>

#include "engine/core/Log.h"
#include "engine/data/Terms.h"
#include "engine/files/DataFolder.h"
#include "engine/files/FileWriter.h"
#include "engine/files/OpenFile.h"
#include "engine/files/OwnFiles.h"
#include "engine/files/SafeFile.h"
#include "engine/screen/Device.h"

namespace fs = std::filesystem;

namespace {
// ---- Failures. `error` is always the system's reason (errno), and 0 if all has worked.

std::string Problem(const char* what, const std::string& path, int error) {
  return std::string(what) + " \"" + path + "\": " + std::strerror(error);
}

// Gives true if all has worked, else logs the problem. If the game's own folder can't be written, every file fails. Only the
// first one is logged, until writing works again.
bool Check(const char* what, const std::string& path, int error) {
  static std::atomic<bool> isFailureLogged = false;
  const bool isOwn = DataFolder::Holds(path);
  const bool isKnown = isOwn && isFailureLogged;
  if (isOwn) isFailureLogged = error != 0;
  if (error != 0 && !isKnown) Log::Error(Problem(what, path, error));
  return error == 0;
}

// Files whose last version could not be written, for Files::Finish.
std::mutex lockOfFailedFiles;
std::set<std::string> failedFiles;

bool ReplaceFile(const std::string& path, std::string_view bytes, const std::string& backup) {
  const bool isWritten = Check("can't write", path, SafeFile::Replace(path, bytes, backup));
  std::lock_guard guard(lockOfFailedFiles);
  if (isWritten) failedFiles.erase(path);
  else failedFiles.insert(path);
  return isWritten;
}

FileWriter& TheWriter() {
  static FileWriter writer(&ReplaceFile);
  return writer;
}

// A path for the system's functions. Waits until the file is written, or all files in this folder. So whoever looks at a file
// sees its newest version.
const char* Settled(const std::string& path) {
  TheWriter().Finish(path);
  return path.c_str();
}
}  // namespace

// ---- The game's own folder

const std::string& Files::DataFolder() { return DataFolder::Path(); }

void Files::SetDataFolder(const std::string& folder) {
  constexpr const char* ALL_FILES = "";
  TheWriter().Finish(ALL_FILES);
  DataFolder::Set(folder);
}

bool Files::TakeDataFolder() { return DataFolder::Take(); }
bool Files::LockDataFolder() { return DataFolder::Lock(); }

// ---- Reading

std::optional<std::string> Files::Read(const std::string& path) {
  OpenFile file(Settled(path), O_RDONLY);
  std::string bytes = file.ReadAll();
  if (file.Error() == 0) return bytes;
  Log::Error(Problem("can't read", path, file.Error()));
  return std::nullopt;
}

static bool CanBeRead(const std::string& path) {
  OpenFile file(Settled(path), O_RDONLY);
  file.ReadAll();  // A bad sector shows only here.
  return file.Error() == 0;
}

// True if the player owns the folder around DataFolder. Then DataFolder is the player's as well, even if a start with sudo has
// given it to root. Otherwise it may be somebody else's game.
static bool IsDataFolderOfPlayer() {
  std::error_code error;
  const fs::path around = (fs::absolute(Files::DataFolder(), error) / "..").lexically_normal();
  struct stat status;
  return ::stat(around.c_str(), &status) == 0 && status.st_uid == ::getuid();
}

std::optional<std::string> Files::ReadOrEnd(const std::string& path, const std::string& otherCopy) {
  OpenFile file(Settled(path), O_RDONLY);
  std::string bytes = file.ReadAll();
  const int error = file.Error();
  if (error == 0) return bytes;
  const bool isMissing = error == ENOENT || error == ENOTDIR;
  if (isMissing) return std::nullopt;
  const bool isForbidden = error == EACCES;
  const bool isAnyCopyLeft = otherCopy.empty() || CanBeRead(otherCopy);
  if (!isForbidden && isAnyCopyLeft) {
    Log::Error(Problem("can't read", path, error));
    return "";
  }
  std::string message = Terms::Get("UnreadableSave_Name") + "\n\n" + path + ": " + std::strerror(error);
  if (isForbidden && IsDataFolderOfPlayer())
    message += "\n\n" + Terms::Get("UnreadableSaveOwner_Name") + " sudo chown -R \"$USER\" \"" + DataFolder() + "\"";
  Device::Tell(message.c_str());
  std::_Exit(1);  // an orderly end would write files
}

// ---- Writing

bool Files::Write(const std::string& path, std::string_view bytes, const std::string& backup) {
  return ReplaceFile(Settled(path), bytes, backup);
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

namespace {
// Many new files, which take their places together. Those that haven't done so by the end of this object are deleted.
class NewFiles {
 public:
  ~NewFiles() {
    for (const Pair& each : files) ::unlink(each.aside.c_str());
  }
  // These give false, with a line in the log, when they fail.
  bool Add(const std::string& path, std::string_view bytes) {
    files.push_back({path, SafeFile::Aside(path)});
    return Check("can't write", path, SafeFile::WriteNew(files.back().aside, bytes, SafeFile::eDisk::Later));
  }
  // One wait for the whole disk instead of one for each file.
  bool WaitForDisk() const {
    OpenFile any(files[0].aside, O_RDONLY);
    any.WaitForWholeDisk();
    return Check("can't write", files[0].path, any.Error());
  }
  bool TakePlaces() const {
    return std::ranges::all_of(files, [](const Pair& each) { return Files::Rename(each.aside, each.path); });
  }

 private:
  struct Pair {
    std::string path, aside;
  };
  std::vector<Pair> files;
};
}  // namespace

bool Files::WriteMany(const std::vector<std::string>& paths, const std::function<std::optional<std::string>(size_t)>& content) {
  if (paths.empty()) return true;
  NewFiles files;
  for (size_t i = 0; i < paths.size(); i++) {
    const std::optional<std::string> bytes = content(i);
    if (!bytes || !files.Add(paths[i], *bytes)) return false;
  }
  return files.WaitForDisk() && files.TakePlaces();
}

// ---- Files and folders

bool Files::Exists(const std::string& path) {
  std::error_code error;
  return fs::exists(Settled(path), error);
}

bool Files::IsFolder(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}

bool Files::MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  if (error) Check("can't make the folder", path, error.value());
  return !error;
}

bool Files::Delete(const std::string& path) {
  const bool isGone = ::unlink(Settled(path)) == 0 || errno == ENOENT || errno == ENOTDIR;
  return isGone || Check("can't delete", path, errno);
}

bool Files::Rename(const std::string& from, const std::string& to) {
  const char* source = Settled(from);
  const char* target = Settled(to);
  int error = SafeFile::MustFail() ? ENOSPC : 0;
  if (error == 0 && ::rename(source, target) != 0) error = errno;
  return error == 0 || Check("can't rename", from, error);
}

std::vector<std::string> Files::List(const std::string& folder, bool below) {
  TheWriter().Finish(folder);
  std::vector<std::string> names;
  const auto add = [&](const fs::directory_entry& entry) {
    if (!SafeFile::IsUnfinished(entry.path().filename())) names.push_back(entry.path().lexically_relative(folder));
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

static std::string DamagedName(const std::string& path, int number) {
  return path + ".damaged" + (number == 1 ? "" : "-" + std::to_string(number));
}

std::string Files::DamagedName(const std::string& path) {
  int number = 1;
  while (Exists(::DamagedName(path, number))) number++;
  return ::DamagedName(path, number);
}

std::string Files::SetAside(const std::string& path) {
  std::string name = DamagedName(path);
  Rename(path, name);
  return name;
}

void Files::DeleteDamaged(const std::string& path) {
  for (int number = 1; Exists(::DamagedName(path, number)); number++) Delete(::DamagedName(path, number));
}

bool Files::DeleteOwn(const std::string& folder) {
  const std::string data = DataFolder();
  TheWriter().Finish(data + folder);
  bool areAllGone = true;
  for (const std::string& file : OwnFiles::In(data)) {
    if (!file.starts_with(folder) || !OwnFiles::GoesWithProgress(file)) continue;
    if (!Delete(data + file)) areAllGone = false;
  }
  return areAllGone;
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

std::string Files::Aside(const std::string& path) { return SafeFile::Aside(path); }

// ---- For tests

void Files::FailWrites(bool fail) { SafeFile::FailWrites(fail); }
void Files::HoldWrites(bool hold) { TheWriter().Hold(hold); }
bool Files::WritesHeld() { return TheWriter().IsHeld(); }
