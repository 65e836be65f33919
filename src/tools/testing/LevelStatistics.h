// LevelStatistics.h: a table for designers, which has a row for each level and counts what the level holds. It reads the levels of
// the editor's folder, and never changes them. LevelReports.h has shorter reports.
#pragma once
#include <string>

#include "level/config/LevelConfig.h"

namespace LevelStatistics {
// Writes the table for the levels from `min` to `max`, counted from 1, into "export.csv" in the project's folder, and copies it
// to the clipboard. Returns the file's path, or nothing if the file couldn't be written.
std::string ExportCSV2(int min, int max);
std::string Header();                       // The names of the table's columns.
std::string GetLevelInfo2(int levelIndex);  // The row of one level.

// The level as its file has it. An empty one if the file is missing or damaged.
LevelConfig GetLevel(int levelIndex);

// ---- Measures
int CountColors(const PathInfo& path);                        // How many colors the path's list of colors has.
int GetObstacles(const std::vector<FixedBallInfo>& balls);    // Counts balls with a cover.
int GetSingleBalls(const std::vector<FixedBallInfo>& balls);  // Counts balls without a neighbor of the same color.
}  // namespace LevelStatistics
