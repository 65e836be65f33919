#include "tools/editor/LevelFiles.h"

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/core/HandIn.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/LevelConfigList.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/Snapshots.h"

namespace {
// Assets are linked into the build: what is written there shall land among the sources.
std::string RealPath(const std::string& path) {
  std::error_code error;
  std::string real = std::filesystem::canonical(path, error).string();
  return error ? path : real;
}

std::string GameFolder() { return RealPath(Resources::Folder() + "Levels/Normal"); }

template <class T>
std::optional<T> ReadRecord(const std::string& path) {
  if (!Files::Exists(path)) return std::nullopt;
  T record;
  try {
    if (Json::Read(Files::Read(path).value_or(""), record)) return record;
    Log::Warning(path + " is empty");
  } catch (const JsonError& error) {
    Log::Warning(path + " can't be read: " + error.what());
  }
  return std::nullopt;
}

// A test play reads them, too.
const HandIn files = [] { EditedLevel::source = {&LevelEditorUI::PlayLevelIndex, &LevelFiles::PathOf, &LevelFiles::ReadPattern}; };
}  // namespace

std::string LevelFiles::Folder() {
  std::string folder = LevelEditorUI::LevelFolder();
  while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
  return folder.empty() ? GameFolder() : folder;
}

std::string LevelFiles::OwnPath(int levelIndex) { return Text::Format("{0}/{1}.txt", Folder(), levelIndex + 1); }

std::string LevelFiles::PathOf(int levelIndex) {
  std::string own = OwnPath(levelIndex), listed = Folder() + "/" + LevelConfigList::I->GetLevelPath(levelIndex) + ".txt";
  return Folder() != GameFolder() && (Files::Exists(own) || !Files::Exists(listed)) ? own : listed;
}

std::string LevelFiles::PatternFolder() {
  std::string folder = Folder(), own = folder + "/LevelPatterns";
  std::string beside = std::filesystem::path(folder).parent_path().string() + "/LevelPatterns";
  return Files::IsFolder(own) || !Files::IsFolder(beside) ? own : beside;
}
std::string LevelFiles::PatternPath(int id) { return PatternFolder() + "/" + std::to_string(id) + ".txt"; }

bool LevelFiles::OwnsFile(int levelIndex) { return PathOf(levelIndex) == OwnPath(levelIndex); }

std::string LevelFiles::WhoseFile(int levelIndex) {
  return Text::Format("Level {0} plays the file of level {1} so far.", levelIndex + 1,
                      LevelConfigList::I->GetLevelPath(levelIndex));
}

void LevelFiles::GiveFile(int levelIndex) {
  if (Folder() != GameFolder()) {
    Files::Write(OwnPath(levelIndex), Files::Read(PathOf(levelIndex)).value_or(""));
    return;
  }
  auto list = std::make_shared<LevelConfigList>(*LevelConfigList::I);
  auto& order = list->levelSortingData;
  auto entry = std::ranges::find(order, levelIndex + 1, &LevelSortingInfor::levelIndex);
  if (entry == order.end()) entry = order.insert(entry, LevelSortingInfor());
  entry->levelIndex = entry->levelConfigIndex = levelIndex + 1;
  LevelConfigList::Set(list);
  // As make_levels.py writes it.
  std::string text = "{\n  \"levelSortingData\": [\n";
  for (size_t i = 0; i < order.size(); i++)
    text += std::string(i % 2 ? " " : "    ") + "{\"levelIndex\": " + std::to_string(order[i].levelIndex) +
            ", \"levelConfigIndex\": " + std::to_string(order[i].levelConfigIndex) + "}" +
            (i + 1 == order.size() ? "\n"
             : i % 2               ? ",\n"
                                   : ",");
  Files::Write(RealPath(Resources::Folder() + "Configs/LevelConfigList.json"), text + "  ]\n}\n");
}

std::optional<LevelConfig> LevelFiles::Read(int levelIndex) { return ReadRecord<LevelConfig>(PathOf(levelIndex)); }
std::optional<PatternConfig> LevelFiles::ReadPattern(int id) { return ReadRecord<PatternConfig>(PatternPath(id)); }

bool LevelFiles::Save(const LevelConfig& level, int levelIndex) {
  return OwnsFile(levelIndex) && Files::IsFolder(Folder()) && Files::Write(PathOf(levelIndex), Json::Write(level) + "\n");
}
bool LevelFiles::Save(const PatternConfig& pattern, const std::string& path) {
  return Files::MakeFolder(std::filesystem::path(path).parent_path().string()) && Files::Write(path, Json::Write(pattern) + "\n");
}

std::string LevelFiles::WhyNotSaved(const std::string& path) {
  std::string folder = std::filesystem::path(path).parent_path().string();
  return Files::IsFolder(folder) ? "Could not write " + path : "There is no folder " + folder;
}

LevelConfig LevelFiles::New() { return Json::ReadNew<LevelConfig>(Resources::Read("Levels/New", ".txt")); }

static std::vector<int> PatternIdsOf(const std::vector<std::string>& files) {
  std::vector<int> ids;
  for (const std::string& name : files)
    if (auto id = Text::ToInt(name.substr(0, name.rfind('.'))); id && name.ends_with(".txt")) ids.push_back(int(*id));
  std::ranges::sort(ids);
  return ids;
}

std::vector<int> LevelFiles::PatternIds() { return PatternIdsOf(Files::List(PatternFolder())); }
std::vector<int> LevelFiles::LeftPatternIds() { return PatternIdsOf(Snapshots::LeftIn(PatternFolder())); }

std::vector<PatternConfig> LevelFiles::Patterns() {
  std::string game = Resources::Folder() + "Levels/LevelPatterns";
  std::vector<int> ids = PatternIdsOf(Files::List(game)), own = PatternIds();
  std::vector<PatternConfig> patterns;
  for (int id : ids)
    if (!std::ranges::count(own, id)) own.push_back(id);
  std::ranges::sort(own);
  for (int id : own) {
    std::optional<PatternConfig> read = ReadPattern(id);
    if (!read) read = ReadRecord<PatternConfig>(Text::Format("{0}/{1}.txt", game, id));
    patterns.push_back(read.value_or(PatternConfig()));
    patterns.back().id = id;
  }
  return patterns;
}

bool LevelFiles::Replace(const std::string& path, const LevelConfig& level) {
  if (std::optional<LevelConfig> before = ReadRecord<LevelConfig>(path)) Snapshots::Of(path).Keep(*before);
  return Files::Write(path, Json::Write(level) + "\n");
}

std::optional<Int2> LevelFiles::Range(const std::string& typed) {
  constexpr int LAST = 300;
  if (Text::Trim(typed).empty()) return Int2{1, LAST};
  std::vector<std::string> parts = Text::Split(typed, ',');
  auto first = Text::ToInt(Text::Trim(parts[0])), last = parts.size() > 1 ? Text::ToInt(Text::Trim(parts[1])) : LAST;
  if (parts.size() <= 2 && first && last && *first > 0 && *last >= *first && *last <= 10000) return Int2{int(*first), int(*last)};
  Log::Warning("\"" + typed + "\" is no range of levels");
  return std::nullopt;
}

std::vector<int> LevelFiles::In(Int2 range) {
  std::vector<int> levels;
  for (int index = range.x - 1; index < range.y; index++)
    if (OwnsFile(index) && Files::Exists(PathOf(index))) levels.push_back(index);
  return levels;
}

std::string LevelFiles::ProjectFolder() {
  return std::filesystem::path(RealPath(Resources::Folder() + "Levels")).parent_path().parent_path().string();
}
