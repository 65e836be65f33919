// LevelSurvey.cpp: lists the columns of the survey, and fills a row for each level.
#include "tools/testing/LevelSurvey.h"

#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelConfig.h"
#include "level/config/LevelConfigList.h"

namespace {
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

int CountColorsWithoutCover(const std::vector<FixedBallInfo>& balls) {
  std::vector<BallStyle> colors;
  for (const FixedBallInfo& ball : balls) {
    const bool isBare = IsColor(ball.style) && ball.obstacle == ExtraObstacleType::None;
    if (isBare && !std::ranges::count(colors, ball.style)) colors.push_back(ball.style);
  }
  return int(colors.size());
}
}  // namespace

std::string LevelSurvey::ExportCSV() {
  std::string text = "Balls";
  for (const SurveyColumn& column : SurveyColumns()) text += std::string(",") + column.name;
  text += "\n";
  constexpr int FIRST_LEVELS = 600;  // How many levels the survey covers.
  for (int index = 0; index < FIRST_LEVELS; index++) {
    std::vector<FixedBallInfo> balls;
    for (const PathInfo& path : ReadOwnLevelOfGame(index).pathInfos)
      balls.insert(balls.end(), path.fixedBalls.begin(), path.fixedBalls.end());
    text += std::to_string(CountColorsWithoutCover(balls));
    for (const SurveyColumn& column : SurveyColumns())
      text += "," + std::to_string(std::ranges::count_if(balls, [&](const FixedBallInfo& ball) { return column.Counts(ball); }));
    text += "\n";
  }
  return text;
}
