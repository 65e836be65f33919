// LevelPatterns.cpp: reads patterns, and puts their balls into levels.
#include "level/config/LevelPatterns.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"

// Reads patterns from built-in resources or from beside a level's file, and copies their balls
// into the level's record. Both sources end in the same parser, which turns damaged JSON into a
// warning and an empty result. The caller of the filling step chooses the source by the reader it
// passes in.
static std::optional<PatternConfig> Parse(int id, const std::string& text) {
  try {
    return Json::ReadNew<PatternConfig>(text);
  } catch (const JsonError& error) {
    Log::Warning("the ball pattern " + std::to_string(id) + " can't be read: " + error.what());
    return std::nullopt;
  }
}

std::optional<PatternConfig> LevelPatterns::ReadBuiltIn(int id) {
  const std::string text = Resources::Read("Levels/LevelPatterns/" + std::to_string(id), ".txt");
  return text.empty() ? std::nullopt : Parse(id, text);
}

std::optional<PatternConfig> LevelPatterns::ReadBeside(const std::string& levelFile, int id) {
  const std::string folder = levelFile.substr(0, levelFile.rfind('/') + 1);
  const std::string file = folder + "LevelPatterns/" + std::to_string(id) + ".txt";
  // A file that exists but can't be parsed gives nothing; the built-in pattern steps in only where
  // there is no file.
  return Files::Exists(file) ? Parse(id, Files::Read(file).value_or("")) : ReadBuiltIn(id);
}

std::string LevelPatterns::FillIn(LevelConfig& level, const Reader& read) {
  std::string problem;
  for (size_t i = 0; i < level.pathInfos.size(); i++)
    for (PattenInfoItem& item : level.pathInfos[i].patternInfo.patternIds) {
      // Entries without weight are passed over, so a missing pattern is no problem there.
      if (item.weight <= 0 || !item.fixedBalls.empty()) continue;
      const std::optional<PatternConfig> pattern = read(item.patternId);
      if (pattern) item.fixedBalls = pattern->ballList;
      // Only the first problem is kept, but the loop goes on and fills the other entries.
      if (!item.fixedBalls.empty() || !problem.empty()) continue;
      problem = Text::Format("path {0} takes pattern {1}, which {2}", i + 1, item.patternId,
                             pattern ? "has no balls" : "is missing or can't be read");
    }
  return problem;
}
