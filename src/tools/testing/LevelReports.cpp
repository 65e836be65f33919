// LevelReports.cpp: writes the reports on the levels of the editor's folder.
#include "tools/testing/LevelReports.h"

#include <functional>

#include "engine/core/Text.h"
#include "level/balls/BallStyle.h"
#include "tools/testing/LevelStatistics.h"
#include "tools/testing/LevelSurvey.h"

namespace {
// How many levels the reports cover.
constexpr int ALL = 900, FIRST_ONES = 600;

using Balls = std::vector<FixedBallInfo>;

// A text with one line for each level.
std::string LineForEach(int count, const std::function<std::string(const LevelConfig&)>& line) {
  std::string text;
  for (int index = 0; index < count; index++) text += line(LevelStatistics::GetLevel(index)) + "\n";
  return text;
}

std::string GetLevelDeco() {
  return LineForEach(ALL, [](const LevelConfig& level) {
    std::vector<std::string> names;
    for (const AdornmentInfo& info : level.adornmentInfos) {
      const std::string name = NameOf(info.style);
      // The match is by part of the name, so each style whose name contains one of these words is
      // listed, once for each time it occurs.
      if (Text::Contains(name, "Bridge") || Text::Contains(name, "TreeHole")) names.push_back(name);
    }
    return Text::Join(names, ",");
  });
}

std::string GetLevelBoss() {
  // Only the first boss is named. A level without one leaves an empty line.
  return LineForEach(ALL, [](const LevelConfig& level) { return level.bossInfos.empty() ? "" : NameOf(level.bossInfos[0].style); });
}

std::string GetLevelTheme() {
  return LineForEach(ALL, [](const LevelConfig& level) { return NameOf(level.mapStyle); });
}

std::string CheckColors() {
  std::string text;
  // Unlike the other reports, this one has lines only for faults. A level with two such paths
  // appears twice, and one without paths not at all.
  for (int index = 0; index < ALL; index++)
    for (const PathInfo& path : LevelStatistics::GetLevel(index).pathInfos)
      if (LevelStatistics::CountColors(path) == 0) text += std::to_string(index + 1) + "\n";
  return text;
}

// The files of patterns aren't read: only the balls that lie in the level itself count.
std::string GetLevelBallUnlockNew() {
  std::vector<BallStyle> seen;
  return LineForEach(FIRST_ONES, [&seen](const LevelConfig& level) {
    std::vector<std::string> names;
    auto look = [&](const Balls& balls) {
      for (const FixedBallInfo& ball : balls) {
        if (std::ranges::count(seen, ball.style)) continue;
        seen.push_back(ball.style);
        names.push_back(NameOf(ball.style));
      }
    };
    for (const PathInfo& path : level.pathInfos) {
      look(path.fixedBalls);
      for (const PattenInfoItem& item : path.patternInfo.patternIds) look(item.fixedBalls);
    }
    return Text::Join(names, "; ");
  });
}
}  // namespace

const std::vector<LevelReports::Report>& LevelReports::All() {
  // The list is made at the first call and then kept, so the returned reference stays valid. No
  // report is worked out until its make is called.
  static const std::vector<Report> reports = {{"Bridges and tunnels of each level", &GetLevelDeco},
                                              {"Boss of each level", &GetLevelBoss},
                                              {"Scenery of each level", &GetLevelTheme},
                                              {"Levels with a path that has no colours", &CheckColors},
                                              {"Balls that each level brings", &GetLevelBallUnlockNew},
                                              {"Balls of the game's own levels", &LevelSurvey::ExportCSV}};
  return reports;
}
