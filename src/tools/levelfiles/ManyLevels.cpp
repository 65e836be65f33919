// ManyLevels.cpp: goes through the files of levels, and changes, copies or renames them.
#include "tools/levelfiles/ManyLevels.h"

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "tools/levelfiles/LevelFiles.h"

// ---- Patterns

// Entries that have balls of their own keep them: a designer has painted them. Returns false if nothing changes. `name` is the
// level's file, for the message when a pattern is missing.
static bool CopyPatternsIn(LevelConfig& level, const std::string& name) {
  bool isChanged = false;
  for (PathInfo& path : level.pathInfos)
    for (PattenInfoItem& item : path.patternInfo.patternIds) {
      if (!item.fixedBalls.empty()) continue;
      const auto pattern = LevelFiles::ReadPattern(item.patternId);
      if (!pattern)
        throw std::runtime_error(Text::Format("{0} needs pattern {1}, which is missing or can't be read", name, item.patternId));
      item.fixedBalls = pattern->ballList;
      isChanged = true;
    }
  return isChanged;
}

std::string ManyLevels::CopyPatternsIn() {
  int changed = 0;
  const std::string folder = LevelFiles::Folder();
  for (const std::string& name : Files::List(folder, true)) {
    if (!name.ends_with(".txt")) continue;
    const std::string file = folder + "/" + name;
    LevelConfig level = LevelFiles::Load(file);
    if (::CopyPatternsIn(level, name) && LevelFiles::Replace(file, level)) changed++;
  }
  return "Patterns' balls were copied into " + LevelFiles::CountInWords(changed);
}

// ---- Difficulties and targets

std::string ManyLevels::SetDifficulties(const std::map<int, int>& byLevel) {
  const LevelRange levels = {1, byLevel.empty() ? 0 : byLevel.rbegin()->first};
  const int changed = LevelFiles::ChangeEach(levels, [&](int levelIndex, LevelConfig& level) {
    const auto difficulty = byLevel.find(levelIndex + 1);
    if (difficulty != byLevel.end()) level.difficulty = difficulty->second;
  });
  return "Another difficulty for " + LevelFiles::CountInWords(changed);
}

std::string ManyLevels::TakeTargetsFrom(const std::string& folder) {
  const int changed = LevelFiles::ChangeEach(LevelRange(), [&](int levelIndex, LevelConfig& level) {
    const std::string reference = Text::Format("{0}/{1}.txt", folder, levelIndex + 1);
    if (Files::Exists(reference)) level.levelTargetInfos = LevelFiles::Load(reference).levelTargetInfos;
  });
  return "Other targets for " + LevelFiles::CountInWords(changed);
}

// ---- Folders

// Those names that are numbers with this ending, in the order of these numbers: "2.txt" comes before "10.txt".
static std::vector<std::string> SortedByNumber(const std::vector<std::string>& names, const std::string& ending) {
  std::vector<std::pair<int64_t, std::string>> found;
  for (const std::string& name : names) {
    const auto number = name.ends_with(ending) ? Text::ToInt(name.substr(0, name.size() - ending.size())) : std::nullopt;
    if (number) found.emplace_back(*number, name);
  }
  std::ranges::stable_sort(found, {}, &std::pair<int64_t, std::string>::first);
  std::vector<std::string> sorted;
  for (const auto& [number, name] : found) sorted.push_back(name);
  return sorted;
}

std::string ManyLevels::NumberThrough() {
  const std::string folder = LevelFiles::Folder();
  std::vector<std::string> chapters;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.is_directory()) chapters.push_back(entry.path().filename().string());
  int number = 0;
  for (const std::string& chapter : SortedByNumber(chapters, ""))
    for (const std::string& name : SortedByNumber(Files::List(folder + "/" + chapter), ".txt")) {
      number++;
      LevelFiles::Copy(folder + "/" + chapter + "/" + name, Text::Format("{0}/{1}.txt", folder, number));
    }
  return "Copied " + LevelFiles::CountInWords(number);
}

// Returns false, and leaves both files as they are, if another text is there already, or if a file can't be read or written.
static bool ConvertToTxt(const std::string& from) {
  const std::string to = from.substr(0, from.rfind('.')) + ".txt";
  const std::optional<std::string> text = Files::Read(from);
  const bool isTaken = Files::Exists(to) && Files::Read(to) != text;
  if (text && !isTaken && Files::Write(to, *text) && Files::Delete(from)) {
    Log::Info("Converted: " + from + " to " + to);
    return true;
  }
  Log::Error("Error converting " + from + ": " + (isTaken ? to + " is there already" : "it can't be read or written"));
  return false;
}

std::string ManyLevels::ConvertJsonFilesToTxt(const std::string& folder) {
  int converted = 0;
  std::vector<std::string> failed;
  for (const std::string& name : Files::List(folder, true)) {
    if (!name.ends_with(".json")) continue;
    if (ConvertToTxt(folder + "/" + name)) converted++;
    else failed.push_back(name);
  }
  const std::string done = Text::Format("{0} files were converted", converted);
  if (failed.empty()) return done;
  return done + ". These stay, as their .txt is there already or can't be written: " + Text::Join(failed, ", ");
}
