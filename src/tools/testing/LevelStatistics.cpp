// LevelStatistics.cpp: counts what levels hold, and writes tables of it.
#include "tools/testing/LevelStatistics.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/LevelConfigList.h"
#include "gameplay/session/LevelPaths.h"
#include "tools/editor/LevelFiles.h"

namespace {
using Balls = std::vector<FixedBallInfo>;
constexpr auto ChainOneLayer = ExtraObstacleType::ChainOneLayer, ChainTowLayer = ExtraObstacleType::ChainTowLayer;

// A column of the table. It counts the balls that have one of these styles or covers.
struct BallColumn {
  const char* name;
  std::vector<BallStyle> styles;
  std::vector<ExtraObstacleType> covers = {};
};
const std::vector<BallColumn>& ColorColumns() {
  using enum BallStyle;
  static const std::vector<BallColumn> columns = {{"BallOrange", {Orange}}, {"BallWhite", {White}}, {"BallRed", {Red}},
                                                  {"BallBlue", {Blue}},     {"BallGreen", {Green}}, {"BallYellow", {Yellow}},
                                                  {"BallPurple", {Purple}}};
  return columns;
}
const std::vector<BallColumn>& SpecialColumns() {
  using enum BallStyle;
  static const std::vector<BallColumn> columns = {{"GrassBall", {Grass}},
                                                  {"Fairy", {BallStyle::Sprite}},
                                                  {"Chain", {}, {ChainOneLayer, ChainTowLayer}},
                                                  {"Sand", {Sand}},
                                                  {"Stone", {Stone}},
                                                  {"Egg", {CircleBall}},
                                                  {"Snow", {}},
                                                  {"Discolour", {Discolour}},
                                                  {"Diamond", {Diamonds}},
                                                  {"LavaBall", {Lava, Lava2}},
                                                  {"Cloud", {Cloud, WhiteCloud}},
                                                  {"Bubble", {Bubble}},
                                                  {"Shell", {Shell}},
                                                  {"SnowBall", {}, {ExtraObstacleType::Snow}},
                                                  {"fish", {OctopusBall}}};
  return columns;
}

template <class T>
bool In(const std::vector<T>& list, T value) {
  return std::ranges::find(list, value) != list.end();
}

int Count(const Balls& balls, const BallColumn& column) {
  return int(std::ranges::count_if(
      balls, [&](const FixedBallInfo& ball) { return In(column.styles, ball.style) || In(column.covers, ball.obstacle); }));
}

// A number with one decimal. In the middle between two, the even digit is taken.
std::string OneDecimal(float value) { return Text::Number(std::nearbyint(double(value) * 10) / 10); }

// The patterns that were read for the present table. Each table begins with none, since designers may have changed the files.
Map<int, PatternConfig> patternInfos;
const Balls& GetPatternBalls(int id) {
  if (!patternInfos.Contains(id)) patternInfos.Set(id, LevelFiles::ReadPattern(id).value_or(PatternConfig()));
  return patternInfos[id].ballList;
}

// A text with one line for each level.
std::string Lines(int count, const std::function<std::string(const LevelConfig&)>& line) {
  std::string text;
  for (int index = 0; index < count; index++) text += line(LevelStatistics::GetLevel(index)) + "\n";
  return text;
}

// How many levels the reports cover.
constexpr int ALL = 900, FIRST_ONES = 600;

std::string Decorations() {
  return Lines(ALL, [](const LevelConfig& level) {
    std::vector<std::string> names;
    for (const AdornmentInfo& info : level.adornmentInfos)
      if (std::string name = NameOf(info.style); Text::Contains(name, "Bridge") || Text::Contains(name, "TreeHole"))
        names.push_back(name);
    return Text::Join(names, ",");
  });
}
std::string Bosses() {
  return Lines(ALL, [](const LevelConfig& level) { return level.bossInfos.empty() ? "" : NameOf(level.bossInfos[0].style); });
}
std::string Themes() {
  return Lines(ALL, [](const LevelConfig& level) { return NameOf(level.mapStyle); });
}
std::string PathsWithoutColors() {
  std::string text;
  for (int index = 0; index < ALL; index++)
    for (const PathInfo& path : LevelStatistics::GetLevel(index).pathInfos)
      if (std::ranges::none_of(path.ballInfos, [](const BallInfo& info) { return int(info.style) < COLOR_COUNT; }))
        text += std::to_string(index + 1) + "\n";
  return text;
}
std::string NewBalls() {
  std::vector<BallStyle> seen;
  return Lines(FIRST_ONES, [&seen](const LevelConfig& level) {
    std::vector<std::string> names;
    auto look = [&](const Balls& balls) {
      for (const FixedBallInfo& ball : balls) {
        if (In(seen, ball.style)) continue;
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

// Counts balls in the game's own levels, even if the designer has chosen another folder. Balls of patterns are left out.
std::string Survey() {
  using enum BallStyle;
  const std::vector<BallColumn> columns = {{"StrikeGrassball", {Grass}},
                                           {"BlastFairy", {BallStyle::Sprite, FairyRandom}},
                                           {"Chain", {}, {ChainOneLayer, ChainTowLayer}},
                                           {"Sand", {Sand}},
                                           {"Stones", {Stone}},
                                           {"Egg", {EggBox}},
                                           {"SnowBall", {}, {ExtraObstacleType::Snow}},
                                           {"Discolour", {Discolour}},
                                           {"Diamond", {Diamonds}},
                                           {"Snowman", {}},
                                           {"LavaBall", {Lava, Lava2}},
                                           {"Cloud", {Cloud, WhiteCloud}},
                                           {"Bubble", {Bubble}},
                                           {"Fish", {Fish}},
                                           {"Shell", {Shell}}};
  std::string text = "Balls";
  for (const BallColumn& column : columns) text += std::string(",") + column.name;
  text += "\n";
  for (int index = 0; index < FIRST_ONES; index++) {
    LevelConfig level;
    Guarded("a level of the survey",
            [&] { Json::Read(Resources::Read("Levels/Normal/" + LevelConfigList::I->GetLevelPath(index), ".txt"), level); });
    Balls balls;
    for (const PathInfo& path : level.pathInfos) balls.insert(balls.end(), path.fixedBalls.begin(), path.fixedBalls.end());
    std::vector<BallStyle> colors;
    for (const FixedBallInfo& ball : balls)
      if (IsColor(ball.style) && ball.obstacle == ExtraObstacleType::None && !In(colors, ball.style)) colors.push_back(ball.style);
    // Covers only count on colored balls.
    text += std::to_string(colors.size());
    for (const BallColumn& column : columns)
      text += "," + std::to_string(std::ranges::count_if(balls, [&](const FixedBallInfo& ball) {
        return In(column.styles, ball.style) || (IsColor(ball.style) && In(column.covers, ball.obstacle));
      }));
    text += "\n";
  }
  return text;
}
}  // namespace

const std::vector<LevelStatistics::Report>& LevelStatistics::Reports() {
  static const std::vector<Report> reports = {{"GetLevelDeco", "Bridges and tunnels of each level", &Decorations},
                                              {"GetLevelBoss", "Boss of each level", &Bosses},
                                              {"GetLevelTheme", "Scenery of each level", &Themes},
                                              {"CheckColors", "Levels with a path that has no colours", &PathsWithoutColors},
                                              {"GetLevelBallUnlockNew", "Balls that each level brings", &NewBalls},
                                              {"ExportCSV", "Balls of the game's own levels", &Survey}};
  return reports;
}

LevelConfig LevelStatistics::GetLevel(int levelIndex) { return LevelFiles::Read(levelIndex).value_or(LevelConfig()); }

// ---- Measures

std::vector<FixedBallInfo> LevelStatistics::BallsOf(const PathInfo& path) {
  Balls balls = path.fixedBalls;
  for (const PattenInfoItem& item : path.patternInfo.patternIds) {
    const Balls& more = item.fixedBalls.empty() ? GetPatternBalls(item.patternId) : item.fixedBalls;
    balls.insert(balls.end(), more.begin(), more.end());
  }
  return balls;
}

int LevelStatistics::GetObstacles(const Balls& balls) {
  return int(std::ranges::count_if(balls, [](const FixedBallInfo& ball) { return ball.obstacle != ExtraObstacleType::None; }));
}

int LevelStatistics::GetSingleBalls(const Balls& balls) {
  int singles = 0;
  int groupSize = 0;  // Balls of the same color that lie side by side, up to the present one. 0 after a ball without a color.
  BallStyle color = BallStyle::None;
  for (const FixedBallInfo& ball : balls) {
    const bool hasColor = int(ball.style) < COLOR_COUNT || ball.style == BallStyle::Sprite || ball.style == BallStyle::Diamonds;
    if (hasColor && groupSize > 0 && ball.clearStyle == color) {
      groupSize++;
      continue;
    }
    if (groupSize == 1) singles++;
    groupSize = hasColor ? 1 : 0;
    color = ball.clearStyle;
  }
  if (groupSize == 1) singles++;
  return singles;
}

// ---- The table

std::string LevelStatistics::Header() {
  std::string text = "Level,TowerLocation,Snowman,PathLength1,Danger1,StartCount1,StartCount2,PathLength2,Danger2";
  for (const char* number : {"1", "2"}) {
    auto add = [&](const char* name) { text += std::string(",") + name + number; };
    add("Obstacle");
    add("BallColor");
    for (const BallColumn& column : ColorColumns()) add(column.name);
    add("SingleBall");
    for (const BallColumn& column : SpecialColumns()) add(column.name);
  }
  return text +
         ",tar_ClearAll,tar_Living,tar_Boss,tar_orange,tar_yellow,tar_red,tar_green,tar_purple,tar_cloud,tar_sand,tar_lava,tar_diamond,tar_bubble,tar_shell,"
         "tar_crystal,tar_ghost,tar_barrel,tar_grass,tar_honeycomb,tar_cupilove,tar_sky3,tar_machine,prop_back,prop_slow,prop_strike,prop_color,prop_bomb,"
         "shoot,shoot_limit,ball_speed,near_ball_speed,star1,star2,star3";
}

namespace {
// The cells of one row of the table.
struct TableRow {
  std::vector<std::string> cells;
  void Add(int value) { cells.push_back(std::to_string(value)); }
};

void AddBallCounts(TableRow& row, const PathInfo& path) {
  const Balls balls = LevelStatistics::BallsOf(path);
  row.Add(LevelStatistics::GetObstacles(balls));
  row.Add(int(std::ranges::count_if(path.ballInfos, [](const BallInfo& info) { return int(info.style) < COLOR_COUNT; })));
  for (const BallColumn& column : ColorColumns()) row.Add(Count(balls, column));
  row.Add(LevelStatistics::GetSingleBalls(balls));
  for (const BallColumn& column : SpecialColumns()) row.Add(Count(balls, column));
}

void AddTargets(TableRow& row, const LevelConfig& level) {
  using enum BallStyle;
  const bool hasTarget = !level.levelTargetInfos.empty();
  const LevelTargetInfo first = hasTarget ? level.levelTargetInfos[0] : LevelTargetInfo();
  row.Add(hasTarget && first.type == TargetType::ClearAll);
  row.Add(hasTarget && first.type == TargetType::Living ? first.value : 0);
  row.Add(level.bossInfos.empty() ? 0 : int(level.bossInfos[0].style));
  const bool isToCollect = hasTarget && (first.type == TargetType::Collect || first.type == TargetType::Reward ||
                                         first.type == TargetType::SaveBird);
  for (BallStyle style : {Orange, Yellow, Red, Green, Purple, Cloud, Sand, Lava, Diamonds, Bubble, Shell, Crystall, Ghost, Barrel,
                          Grass, Honeycomb, CupidLove, Sky, Machine})
    row.Add(isToCollect ? int(std::ranges::count(level.levelTargetInfos, style, &LevelTargetInfo::subType)) : 0);
}

void AddTokens(TableRow& row, const LevelConfig& level) {
  for (ExtraPropType type :
       {ExtraPropType::Back, ExtraPropType::Slow, ExtraPropType::Strike, ExtraPropType::Color, ExtraPropType::Bomb})
    row.Add(int(std::ranges::count(level.extraPropInfos, type, &ExtraPropInfo::type)));
}
}  // namespace

std::string LevelStatistics::GetLevelInfo2(int levelIndex) {
  constexpr int PLACES_OF_SLIDING_GUN = 3;  // What the table shows for a gun that slides, and so has no fixed places.
  const LevelConfig level = GetLevel(levelIndex);
  PathInfo paths[2];  // The table has columns for two paths. A missing one counts as empty.
  for (size_t i = 0; i < std::min(level.pathInfos.size(), std::size(paths)); i++) paths[i] = level.pathInfos[i];

  TableRow row;  // In the order of Header.
  row.Add(levelIndex + 1);
  row.Add(level.towerMoveType == GunType::Slide ? PLACES_OF_SLIDING_GUN : int(level.towerInfos.size()));
  row.Add(0);  // The column "Snowman" is always 0.
  for (float value : {LevelPaths::LengthOf(paths[0]), paths[0].dangerLength, paths[0].startCount, paths[1].startCount,
                      LevelPaths::LengthOf(paths[1]), paths[1].dangerLength})
    row.cells.push_back(OneDecimal(value));
  for (const PathInfo& path : paths) AddBallCounts(row, path);
  AddTargets(row, level);
  AddTokens(row, level);
  for (int value : {level.stepCount, int(level.stepLimit), level.ballSpeed, level.nearSpeed}) row.Add(value);
  for (size_t i = 0; i < 3; i++) row.Add(level.starScore.size() > 2 ? level.starScore[i] : 0);
  return Text::Join(row.cells, ",");
}

std::string LevelStatistics::ExportCSV2(int min, int max) {
  patternInfos.Clear();
  std::string text = Header() + "\n";
  for (int number = min; number <= max; number++) text += GetLevelInfo2(number - 1) + "\n";
  DeviceInfo::SetClipboard(text);
  std::string path = LevelFiles::ProjectFolder() + "/export.csv";
  Log::Info(path);
  return Files::Write(path, text) ? path : "";
}
