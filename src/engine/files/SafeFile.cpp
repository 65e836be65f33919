#include "engine/files/SafeFile.h"

#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <filesystem>
#include <vector>

#include "engine/core/Text.h"
#include "engine/files/DataFolder.h"
#include "engine/files/OpenFile.h"
#include "engine/files/OwnFiles.h"

namespace fs = std::filesystem;

static std::atomic<bool> mustFail = false;
void SafeFile::FailWrites(bool fail) { mustFail = fail; }
bool SafeFile::MustFail() { return mustFail; }

// ---- Writing

int SafeFile::WriteNew(const std::string& path, std::string_view bytes, eDisk disk) {
  // The folder may have been deleted while the game runs.
  if (DataFolder::Holds(path)) DataFolder::Make();
  // What the game keeps is for its user alone. What designers write elsewhere is for their colleagues, too.
  const mode_t rights = DataFolder::Holds(path) ? 0600 : 0666;
  OpenFile file(path, O_WRONLY | O_CREAT | O_EXCL, rights);
  if (file.Error() != 0) return file.Error();
  file.Write(bytes);
  if (disk == eDisk::Wait) file.WaitForDisk();
  file.Close();
  const int error = mustFail ? ENOSPC : file.Error();
  if (error != 0) ::unlink(path.c_str());
  return error;
}

static int Rename(const std::string& from, const std::string& to) { return ::rename(from.c_str(), to.c_str()) == 0 ? 0 : errno; }

// Keeps the present file under a second name, in place of the last backup. The file itself stays where it is, so that there
// always is one.
static int KeepBackup(const std::string& path, const std::string& backup) {
  std::error_code error;
  if (!fs::exists(path, error)) return 0;  // There is nothing to keep yet.
  const std::string aside = SafeFile::Aside(backup);
  const bool canHaveTwoNames = ::link(path.c_str(), aside.c_str()) == 0;
  if (!canHaveTwoNames) return Rename(path, backup);  // Some disks allow only one.
  const int reason = Rename(aside, backup);
  ::unlink(aside.c_str());  // It is still there if the backup was this very file already.
  return reason;
}

int SafeFile::Replace(const std::string& path, std::string_view bytes, const std::string& backup) {
  const std::string aside = Aside(path);
  int error = WriteNew(aside, bytes, eDisk::Wait);
  if (error == 0 && !backup.empty()) error = KeepBackup(path, backup);
  if (error == 0) error = Rename(aside, path);
  if (error != 0) ::unlink(aside.c_str());
  return error;
}

// ---- Unfinished files. They are called NAME.new-PROCESS-NUMBER.

static constexpr std::string_view UNFINISHED = ".new-";

std::string SafeFile::Aside(const std::string& path) {
  static std::atomic<int> number = 0;
  return path + std::string(UNFINISHED) + std::to_string(::getpid()) + "-" + std::to_string(number++);
}

// The number of the process that writes this file; 0 for a finished one.
static pid_t WriterOf(const std::string& name) {
  const size_t mark = name.rfind(UNFINISHED);
  if (mark == name.npos) return 0;
  const std::vector<std::string> numbers = Text::Split(std::string_view(name).substr(mark + UNFINISHED.size()), '-');
  const bool isUnfinished = numbers.size() == 2 && Text::ToInt(numbers[1]);
  return isUnfinished ? pid_t(Text::ToInt(numbers[0]).value_or(0)) : 0;
}

bool SafeFile::IsUnfinished(const std::string& name) { return WriterOf(name) != 0; }
std::string SafeFile::Finished(const std::string& path) {
  return IsUnfinished(path) ? path.substr(0, path.rfind(UNFINISHED)) : path;
}

void SafeFile::DeleteLeftovers(const std::string& dataFolder) {
  const auto hasEnded = [](pid_t process) { return ::kill(process, 0) != 0 && errno == ESRCH; };
  for (const std::string& file : OwnFiles::In(dataFolder)) {
    const pid_t writer = WriterOf(file);
    if (writer != 0 && (writer == ::getpid() || hasEnded(writer))) ::unlink((dataFolder + file).c_str());
  }
}
