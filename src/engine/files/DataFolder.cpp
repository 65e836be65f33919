#include "engine/files/DataFolder.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/files/OwnFiles.h"
#include "engine/files/PreferenceText.h"
#include "engine/files/SafeFile.h"

static std::string ownFolder;  // Ends with "/"; empty until it is first needed.

// $XDG_DATA_HOME, or else ~/.local/share.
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

const std::string& DataFolder::Path() {
  if (ownFolder.empty()) Set(UsualDataFolder());
  return ownFolder;
}

void DataFolder::Set(const std::string& folder) {
  ownFolder = folder;
  while (!ownFolder.empty() && ownFolder.back() == '/') ownFolder.pop_back();
  ownFolder += '/';
  Make();
}

// A new folder first gets empty preferences. They tell the next start whose folder it is, even if this game is killed before it
// has saved anything. On a full disk they are missing, and so is everything else. A drive that fails for a moment may hide the
// player's preferences, and then the folder looks new: WriteNew never replaces a file.
bool DataFolder::Take() {
  const OwnFiles::eFolder kind = OwnFiles::KindOf(Path());
  if (kind == OwnFiles::eFolder::Foreign) return false;
  SafeFile::DeleteLeftovers(Path());
  if (kind == OwnFiles::eFolder::Empty) {
    (void)SafeFile::WriteNew(Path() + "preferences", PreferenceText::WriteFile({}), SafeFile::eDisk::Wait);
  }
  return true;
}

void DataFolder::Make() {
  std::error_code error;
  const bool isNew = std::filesystem::create_directories(ownFolder.substr(0, ownFolder.size() - 1), error);
  if (isNew) ::chmod(ownFolder.c_str(), 0700);
}

bool DataFolder::Holds(const std::string& file) { return !ownFolder.empty() && file.starts_with(ownFolder); }

bool DataFolder::Lock() {
  const int folder = ::open(Path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return true;  // without a folder there is nothing to overwrite
  const bool isLocked = ::flock(folder, LOCK_EX | LOCK_NB) == 0;  // until the program ends, since the folder is never closed
  const bool isTaken = !isLocked && errno == EWOULDBLOCK;
  return !isTaken;
}
