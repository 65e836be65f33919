// LevelStatistics.h: counts what levels hold, for designers: as a table with a row for each level, and as shorter reports. It
// reads the levels of the editor's folder, and never changes them.
#pragma once
#include <functional>
#include <string>

#include "gameplay/session/LevelConfig.h"

namespace LevelStatistics {
// Writes the table for the levels from `min` to `max`, counted from 1, into "export.csv" in the project's folder, and copies it
// to the clipboard. Returns the file's path, or nothing if the file couldn't be written.
std::string ExportCSV2(int min, int max);
std::string Header();                       // The names of the table's columns.
std::string GetLevelInfo2(int levelIndex);  // The row of one level.

// A report has a line for each level, or for each one with a fault. `make` returns its text.
struct Report {
  const char* name;
  const char* meaning;
  std::string (*make)();
};
const std::vector<Report>& Reports();

// The level as its file has it. An empty one if the file is missing or damaged.
LevelConfig GetLevel(int levelIndex);

// ---- One path
// All balls of a path, with those of its patterns.
std::vector<FixedBallInfo> BallsOf(const PathInfo& path);
int GetObstacles(const std::vector<FixedBallInfo>& balls);
// Counts balls without a neighbor of the same color.
int GetSingleBalls(const std::vector<FixedBallInfo>& balls);
}  // namespace LevelStatistics
