// LevelCheck.cpp: reads each level as the game does, and looks for what a player couldn't see, beat or read.
#include "support/LevelCheck.h"

#include <filesystem>

#include "edited/Files.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "level/config/LevelPatterns.h"
#include "level/config/RollixGlobalConfig.h"
#include "levelscreens/result/NearMiss.h"
#include "support/JsonCheck.h"
#include "support/LessonCheck.h"
#include "tools/levelfiles/LevelFiles.h"

namespace fs = std::filesystem;

namespace {
// Puts the game's own levels, the daily challenges and the packs through the same steps: check the
// JSON, read the level, fill in its patterns, ask whether it can be played, and look for the
// pictures and words of its goals. The game's own levels also feed the check of the lessons.
class LevelCheck : public FaultFinder {
 public:
  using FaultFinder::FaultFinder;

  void LookAtLevels(const std::string& content) {
    for (const std::string& name : Resources::Names("Levels/", ".txt"))
      LookAtLevel("assets/" + name + ".txt", Resources::Read(name, ".txt"));
    // Must come after the loop, when the lessons have seen all of the game's own levels.
    Take(lessons.Compare());
    for (const char* folder : {"files/challenge", "files/challenge-coin"})
      for (const auto& entry : fs::directory_iterator(fs::path(content) / folder))
        LookAtLevel(ServerFile(std::string(folder) + "/" + entry.path().filename().string()), home::ReadFile(entry.path()));
    LookAtPacks(content);
  }

 private:
  // Levels that games download in place of their own. Whatever else lies in such a pack, games ignore it or refuse the pack.
  void LookAtPacks(const std::string& content) {
    const std::string packs = "files/config_data/GameData/Levels";
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(content) / packs)) {
      const fs::path path = entry.path();
      const std::string file = ServerFile(fs::relative(path, content));
      const bool isHidden = path.filename().string()[0] == '.';
      // Folders are skipped here, but the iterator still goes into them.
      if (!entry.is_regular_file() || isHidden) continue;
      // A .txt file is checked if Text::ToInt accepts its name without the ending. Its patterns
      // are read from beside it, not from the game.
      if (path.extension() != ".txt") Add(file, 0, "games refuse this whole pack: only .txt files may lie in it");
      else if (Text::ToInt(path.stem().string()))
        LookAtLevel(file, home::ReadFile(path), [&path](int id) { return LevelPatterns::ReadBeside(path, id); });
    }
  }

  void LookAtPattern(const std::string& file, const std::string& text) {
    try {
      if (Json::ReadNew<PatternConfig>(text).ballList.empty())
        Add(file, 0, "this pattern has no balls: levels that take it stay empty");
    } catch (const JsonError&) {  // The check of this file reports it.
    }
  }

  // `readPattern` gets a pattern by its id. By default it takes those built into the game, which
  // also holds for the daily challenges.
  void LookAtLevel(const std::string& file, const std::string& text,
                   const LevelPatterns::Reader& readPattern = &LevelPatterns::ReadBuiltIn) {
    At(file);
    bool isPattern = file.find("LevelPatterns/") != std::string::npos;
    // Works on the bare text and comes first, so its faults are noted even if reading the level
    // throws below. That is why the catch can stay empty.
    Take(CheckJson(file, text, isPattern ? PatternConfig::StaticType() : LevelConfig::StaticType()));
    if (isPattern) return LookAtPattern(file, text);
    try {
      auto level = Json::ReadNew<LevelConfig>(text);
      constexpr std::string_view OWN = "assets/Levels/Normal/";
      // atoi stops at the dot: "assets/Levels/Normal/12.txt" gives 12. Levels of the server don't
      // count for the lessons.
      if (file.starts_with(OWN)) lessons.See(std::atoi(file.c_str() + OWN.size()), level);
      // Returns an empty text on success. Only then is the level itself examined, since without
      // its patterns it isn't complete.
      std::string problem = LevelPatterns::FillIn(level, readPattern);
      if (problem.empty()) problem = LevelFiles::Problem(level);
      else problem += "; patterns of your own belong into the folder LevelPatterns beside this file";
      if (!problem.empty()) Add(file, 0, "this level can't be played: " + problem);
      for (const LevelTargetInfo& target : level.levelTargetInfos)
        if (target.type == TargetType::Collect && !RollixGlobalConfig::I->GetTargetIcon(target, false))
          Add(file, 0,
              "its goal " + NameOf(target.subType) + " has no picture: see field.targetIconConfigs in RollixGlobalConfig.xml");
      // An empty term means that the goal needs no word.
      for (const LevelTargetInfo& target : level.levelTargetInfos)
        if (std::string term = NearMiss::ThingOf(target.subType);
            target.type == TargetType::Collect && !term.empty() && !Terms::Has(term))
          Add(file, 0, "its goal " + NameOf(target.subType) + " has no word: the texts lack " + term);
    } catch (const JsonError&) {  // The check of this file reports it.
    }
  }

  // Gathers over many calls of LookAtLevel, so one LevelCheck must see all levels.
  LessonCheck lessons;
};
}  // namespace

void CheckLevels(const std::string& content, std::vector<ContentFault>& faults) {
  LevelCheck check(faults);
  check.LookAtLevels(content);
}
