// LevelReports.h: short reports on all levels, for designers. Each is a text with a line for each level, or for each one with a
// fault. A large table on a range of levels comes from LevelStatistics.h.
#pragma once
#include <string>
#include <vector>

namespace LevelReports {
struct Report {
  const char* meaning;
  std::string (*make)();
};
const std::vector<Report>& All();
}  // namespace LevelReports
