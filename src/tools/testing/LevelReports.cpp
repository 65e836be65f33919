// LevelReports.cpp: writes each report. All but the last one read the levels of the editor's folder.
#include "tools/testing/LevelReports.h"

#include <functional>

#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/LevelConfigList.h"
#include "tools/testing/LevelStatistics.h"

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
      if (Text::Contains(name, "Bridge") || Text::Contains(name, "TreeHole")) names.push_back(name);
    }
    return Text::Join(names, ",");
  });
}

std::string GetLevelBoss() {
  return LineForEach(ALL, [](const LevelConfig& level) { return level.bossInfos.empty() ? "" : NameOf(level.bossInfos[0].style); });
}

std::string GetLevelTheme() {
  return LineForEach(ALL, [](const LevelConfig& level) { return NameOf(level.mapStyle); });
}

std::string CheckColors() {
  std::string text;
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

// ---- The survey of the game's own levels

// What a column of the survey counts: balls of these styles, and colored balls with these covers.
struct SurveyColumn {
  const char* name;
  std::vector<BallStyle> styles;
  std::vector<ExtraObstacleType> covers = {};

  bool Counts(const FixedBallInfo& ball) const {
    return std::ranges::count(styles, ball.style) || (IsColor(ball.style) && std::ranges::count(covers, ball.obstacle));
  }
};

// Some columns are called as those of LevelStatistics, but count other balls: "Egg" and "Fish".
const std::vector<SurveyColumn>& SurveyColumns() {
  using enum BallStyle;
  static const std::vector<SurveyColumn> columns = {
      {"StrikeGrassball", {Grass}},
      {"BlastFairy", {BallStyle::Sprite, FairyRandom}},
      {"Chain", {}, {ExtraObstacleType::ChainOneLayer, ExtraObstacleType::ChainTowLayer}},
      {"Sand", {Sand}},
      {"Stones", {Stone}},
      {"Egg", {EggBox}},
      {"SnowBall", {}, {ExtraObstacleType::Snow}},
      {"Discolour", {Discolour}},
      {"Diamond", {Diamonds}},
      {"Snowman", {}},  // Always 0.
      {"LavaBall", {Lava, Lava2}},
      {"Cloud", {Cloud, WhiteCloud}},
      {"Bubble", {Bubble}},
      {"Fish", {Fish}},
      {"Shell", {Shell}}};
  return columns;
}

// A level without a readable file counts as empty.
LevelConfig ReadOwnLevelOfGame(int index) {
  LevelConfig level;
  const std::string name = "Levels/Normal/" + LevelConfigList::I->GetLevelPath(index);
  Guarded("a level of the survey", [&] { Json::Read(Resources::Read(name, ".txt"), level); });
  return level;
}

int CountColorsWithoutCover(const Balls& balls) {
  std::vector<BallStyle> colors;
  for (const FixedBallInfo& ball : balls) {
    const bool isBare = IsColor(ball.style) && ball.obstacle == ExtraObstacleType::None;
    if (isBare && !std::ranges::count(colors, ball.style)) colors.push_back(ball.style);
  }
  return int(colors.size());
}

// Counts the balls in the game's own levels, even if the designer has chosen another folder. Balls of patterns are left out.
std::string ExportCSV() {
  std::string text = "Balls";
  for (const SurveyColumn& column : SurveyColumns()) text += std::string(",") + column.name;
  text += "\n";
  for (int index = 0; index < FIRST_ONES; index++) {
    Balls balls;
    for (const PathInfo& path : ReadOwnLevelOfGame(index).pathInfos)
      balls.insert(balls.end(), path.fixedBalls.begin(), path.fixedBalls.end());
    text += std::to_string(CountColorsWithoutCover(balls));
    for (const SurveyColumn& column : SurveyColumns())
      text += "," + std::to_string(std::ranges::count_if(balls, [&](const FixedBallInfo& ball) { return column.Counts(ball); }));
    text += "\n";
  }
  return text;
}
}  // namespace

const std::vector<LevelReports::Report>& LevelReports::All() {
  static const std::vector<Report> reports = {{"Bridges and tunnels of each level", &GetLevelDeco},
                                              {"Boss of each level", &GetLevelBoss},
                                              {"Scenery of each level", &GetLevelTheme},
                                              {"Levels with a path that has no colours", &CheckColors},
                                              {"Balls that each level brings", &GetLevelBallUnlockNew},
                                              {"Balls of the game's own levels", &ExportCSV}};
  return reports;
}
