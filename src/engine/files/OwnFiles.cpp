#include "engine/files/OwnFiles.h"

#include <fcntl.h>
#include <fnmatch.h>

#include <filesystem>

#include "engine/files/OpenFile.h"
#include "engine/files/PreferenceText.h"
#include "engine/files/SafeFile.h"

namespace fs = std::filesystem;

// These patterns are those of the shell: +([0-9]) is a number, ?(…) may be missing, @(a|b) is one of several, and * is any name.
// A damaged file is kept as "….damaged", the next one as "….damaged-2".
#define DAMAGED "?(.damaged?(-+([0-9])))"

// Wherever one of these lies, the game has saved something. The two long names are those of SaveGameManager.
static constexpr const char* SAVED = "?(_)@(preferences|mwovjtpamcjaytifnhyqlbprths|nalgowuthvnapqyewngoapwvz)" DAMAGED;

// The level editor's unsaved levels, a tester's settings, and what the app store remembers. Also the preferences, which are
// emptied instead of deleted: they tell the next start that this is the game's folder. And the progress of accounts that were
// signed out here, since these may be other players'.
static constexpr const char* STAYING[] = {"preferences", "RemoteConfig.json", "store.json" DAMAGED, "Unsaved/*",
                                          "account_+([0-9a-f])" DAMAGED};

static constexpr const char* LOGS = "analytics/@(app|attribution|game).log?(.old)";

static constexpr const char* OTHERS[] = {
    LOGS,
    "?(_)chosen_progress" DAMAGED,
    "Pictures/+([0-9])",
    "PromoFilms/?(-)+([0-9]).mp4",
    "Levels/+([0-9]).txt",
    "Levels/LevelPatterns/+([0-9]).txt",
    "PvpLevels/1/+([0-9]).txt",
    "PvpLevels/1/LevelPatterns/+([0-9]).txt",
    "Challenge/+([0-9])_Level +([0-9]).json",
    "Collection/+([0-9])?(-+([0-9a-f])).png",
    "DLC/+([0-9a-f])?(-+([0-9a-f])).byte",
    "DynamicEvents/*/*",
    "DynamicLiveOps/*/*",
    // Games from before 2 January 2027 have unpacked levels here.
    "NewLevels/@(Levels.zip|+([0-9]).txt)",
    "NewPvpLevels/@(Levels.zip|1/+([0-9]).txt)",
};

static bool Fits(const std::string& path, const char* pattern) {
  return ::fnmatch(pattern, path.c_str(), FNM_PATHNAME | FNM_EXTMATCH) == 0;
}
template <size_t COUNT>
static bool FitsAny(const std::string& path, const char* const (&patterns)[COUNT]) {
  return std::ranges::any_of(patterns, [&](const char* pattern) { return Fits(path, pattern); });
}

static bool Stays(const std::string& path) { return FitsAny(SafeFile::Finished(path), STAYING); }

bool OwnFiles::GoesWithProgress(const std::string& path) {
  const std::string name = SafeFile::Finished(path);
  return !Stays(path) && (Fits(name, SAVED) || FitsAny(name, OTHERS));
}
bool OwnFiles::IsOwn(const std::string& path) { return Stays(path) || GoesWithProgress(path); }

// True if the game has a folder of this name. It never looks into others, which may hold a million files.
static bool IsOwnFolder(const std::string& name) {
  const auto isAbove = [&](const char* pattern) { return std::string_view(pattern).starts_with(name + "/"); };
  return std::ranges::any_of(STAYING, isAbove) || std::ranges::any_of(OTHERS, isAbove);
}

std::vector<std::string> OwnFiles::In(const std::string& dataFolder) {
  std::vector<std::string> files;
  const auto options = fs::directory_options::skip_permission_denied;
  std::error_code error, ignored;
  for (fs::recursive_directory_iterator it(dataFolder, options, error), end; !error && it != end; it.increment(error)) {
    const std::string path = it->path().lexically_relative(dataFolder);
    const bool isFolder = it->is_directory(ignored);
    if (!isFolder && IsOwn(path)) files.push_back(path);
    if (isFolder && it.depth() == 0 && !IsOwnFolder(path)) it.disable_recursion_pending();
  }
  return files;
}

// ---- Whose folder is it?

// Other programs have files of this name, too. One that can't be read counts as the game's, which then tells the player why.
static bool ArePreferencesOfGame(const std::string& path) {
  const std::string text = OpenFile(path, O_RDONLY).ReadAll();
  return text.empty() || PreferenceText::ReadFile(text);
}

static bool HoldsSavedGame(const std::string& folder) {
  std::error_code error;
  for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) {
    const std::string name = it->path().filename();
    if (Fits(name, SAVED) && (name != "preferences" || ArePreferencesOfGame(it->path()))) return true;
  }
  return false;
}

// Folders and empty files don't count: a first start on a full disk leaves some. Nor does what an older version has left, if it
// was killed after the player had deleted all data there. HoldsSavedGame has already looked at the preferences.
static bool HoldsOthersFiles(const std::string& folder) {
  const auto options = fs::directory_options::skip_permission_denied;
  std::error_code error, ignored;
  for (fs::recursive_directory_iterator it(folder, options, error), end; !error && it != end; it.increment(error)) {
    const bool isEmpty = it->is_directory(ignored) || (it->is_regular_file(ignored) && it->file_size(ignored) == 0);
    const std::string path = it->path().lexically_relative(folder);
    const bool isPossiblyOurs = path != "preferences" && (Stays(path) || Fits(path, LOGS));
    if (!isEmpty && !isPossiblyOurs) return true;
  }
  return false;
}

OwnFiles::eFolder OwnFiles::KindOf(const std::string& dataFolder) {
  std::error_code error;
  const fs::directory_iterator anything(dataFolder, error);
  if (error == std::errc::not_a_directory) return eFolder::Foreign;
  if (HoldsSavedGame(dataFolder)) return eFolder::Game;
  return HoldsOthersFiles(dataFolder) ? eFolder::Foreign : eFolder::Empty;
}
