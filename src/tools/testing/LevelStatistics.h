// LevelStatistics.h: what the levels of the editor's folder hold, as one table and as lists of one line for each level. Nothing
// is written into a level.
#pragma once
#include <functional>
#include <string>

#include "gameplay/session/LevelConfig.h"

namespace LevelStatistics {
// "export.csv" in the project's folder and on the clipboard: one row for each level from `min` to `max`, counted from 1.
// Gives the file's path; empty when it could not be written.
std::string ExportCSV2(int min, int max);
std::string Header();
std::string GetLevelInfo2(int levelIndex);

// Lists on the clipboard, by name; "ExportCSV" is a short survey of the game's own levels.
struct Report {
  const char* name;
  const char* meaning;
  std::string (*make)();
};
const std::vector<Report>& Reports();

// Its file, or a fresh record when there is none.
LevelConfig GetLevel(int levelIndex);

// ---- Measures of one path. Balls of patterns count too.
std::vector<FixedBallInfo> BallsOf(const PathInfo& path);
int GetObstacles(const std::vector<FixedBallInfo>& balls);
// Those that stand alone between others of another colour.
int GetSingleBalls(const std::vector<FixedBallInfo>& balls);
}  // namespace LevelStatistics
