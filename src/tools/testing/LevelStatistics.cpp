// LevelStatistics.cpp: lists the columns of the table, each with the function that works out its value.
#include "tools/testing/LevelStatistics.h"

#include <functional>

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelPaths.h"
#include "tools/levelfiles/LevelFiles.h"

// Turns levels into a table of comma-separated values, with one row for each level. ReadLevel
// gathers a level's config and the balls of its first two paths, and RowOf then applies the
// function of each column to that. Header and RowOf both go through AllColumns, which keeps names
// and cells aligned. Indexes of levels start at 0, but the table and ExportCSV2 count from 1. A
// level that can't be read becomes a default config, so it still gets a row.
LevelConfig LevelStatistics::GetLevel(int levelIndex) { return LevelFiles::Read(levelIndex).value_or(LevelConfig()); }

// ---- Measures

int LevelStatistics::CountColors(const PathInfo& path) {
  // Counts entries of ballInfos, not balls on the path. Styles from COLOR_COUNT on don't count as
  // colors.
  return int(std::ranges::count_if(path.ballInfos, [](const BallInfo& info) { return int(info.style) < COLOR_COUNT; }));
}

int LevelStatistics::GetObstacles(const std::vector<FixedBallInfo>& balls) {
  return int(std::ranges::count_if(balls, [](const FixedBallInfo& ball) { return ball.obstacle != ExtraObstacleType::None; }));
}

// Counts the groups that consist of exactly one ball. For red, red, blue, a ball without a color,
// green, the result is 2: blue is closed by the colorless ball, and green by the end of the list.
int LevelStatistics::GetSingleBalls(const std::vector<FixedBallInfo>& balls) {
  int singles = 0;
  int groupSize = 0;  // Balls of the same color that lie side by side, up to the present one. 0 after a ball without a color.
  BallStyle color = BallStyle::None;
  for (const FixedBallInfo& ball : balls) {
    // Sprite and Diamonds are accepted whatever their number is. Neighbors are compared by
    // clearStyle, so a diamond can join a group of plain balls.
    const bool hasColor = int(ball.style) < COLOR_COUNT || ball.style == BallStyle::Sprite || ball.style == BallStyle::Diamonds;
    if (hasColor && groupSize > 0 && ball.clearStyle == color) {
      groupSize++;
      continue;
    }
    // The present ball doesn't continue the group, so the group before it is complete and can be
    // judged.
    if (groupSize == 1) singles++;
    groupSize = hasColor ? 1 : 0;
    color = ball.clearStyle;
  }
  // No ball follows the last group to close it, so it is judged here.
  if (groupSize == 1) singles++;
  return singles;
}

// ---- What a row is worked out from

namespace {
// The balls of patterns. A pattern's file is read only once for a table.
class PatternBalls {
 public:
  const std::vector<FixedBallInfo>& GetPatternBalls(int id) {
    // A file that can't be read is stored as an empty pattern, so it isn't tried again for this
    // table.
    if (!patternInfos.Contains(id)) patternInfos.Set(id, LevelFiles::ReadPattern(id).value_or(PatternConfig()));
    return patternInfos[id].ballList;
  }

 private:
  Map<int, PatternConfig> patternInfos;
};

struct TablePath {
  PathInfo info;
  std::vector<FixedBallInfo> balls;  // The path's own, and those of its patterns.
};

struct TableLevel {
  int number = 0;
  LevelConfig config;
  TablePath paths[2];  // The table has columns for two paths. A missing one counts as empty.
};

// The path's own balls come first, then those of its patterns in their order. GetSingleBalls
// relies on this order: a red ball at the end of one pattern and one at the start of the next form
// a group of two.
TablePath ReadPath(const PathInfo& info, PatternBalls& patterns) {
  TablePath path = {info, info.fixedBalls};
  for (const PattenInfoItem& item : info.patternInfo.patternIds) {
    // Balls stored in the level take precedence over the pattern's file, which is read only if
    // there are none. The reference is used up before the next call of GetPatternBalls, which may
    // add to the map.
    const std::vector<FixedBallInfo>& more = item.fixedBalls.empty() ? patterns.GetPatternBalls(item.patternId) : item.fixedBalls;
    path.balls.insert(path.balls.end(), more.begin(), more.end());
  }
  return path;
}

TableLevel ReadLevel(int levelIndex, PatternBalls& patterns) {
  TableLevel level = {.number = levelIndex + 1, .config = LevelStatistics::GetLevel(levelIndex), .paths = {}};
  const std::vector<PathInfo>& paths = level.config.pathInfos;
  // Further paths are left out of the table. If there are fewer than two, the rest keep their
  // default values.
  for (size_t i = 0; i < std::min(paths.size(), std::size(level.paths)); i++) level.paths[i] = ReadPath(paths[i], patterns);
  return level;
}

// ---- The columns

struct Column {
  std::string name;
  // The columns live until the program ends, so these functions must hold copies of what they use,
  // not references to locals.
  std::function<std::string(const TableLevel&)> value;
};
using Columns = std::vector<Column>;

void Add(Columns& columns, const std::string& name, std::function<int(const TableLevel&)> count) {
  columns.push_back({name, [count](const TableLevel& level) { return std::to_string(count(level)); }});
}

// A number with one decimal. In the middle between two, the even digit is taken.
void AddDecimal(Columns& columns, const std::string& name, std::function<float(const TableLevel&)> measure) {
  // A length of 12.25 becomes 122.5, is rounded to 122 and shown as 12.2, while 12.75 becomes
  // 127.5, then 128 and 12.8. This relies on the default rounding mode.
  columns.push_back(
      {name, [measure](const TableLevel& level) { return Text::Number(std::nearbyint(double(measure(level)) * 10) / 10); }});
}

void AddPlaces(Columns& columns) {
  constexpr int PLACES_OF_SLIDING_GUN = 3;  // What the table shows for a gun that slides, and so has no fixed places.
  Add(columns, "Level", [](const TableLevel& level) { return level.number; });
  Add(columns, "TowerLocation", [](const TableLevel& level) {
    return level.config.towerMoveType == GunType::Slide ? PLACES_OF_SLIDING_GUN : int(level.config.towerInfos.size());
  });
  // A fixed 0 that keeps the column in its place.
  Add(columns, "Snowman", [](const TableLevel&) { return 0; });
  // The order of these calls is the order of the cells, so both start counts stand between the two
  // groups of lengths.
  AddDecimal(columns, "PathLength1", [](const TableLevel& level) { return LevelPaths::LengthOf(level.paths[0].info); });
  AddDecimal(columns, "Danger1", [](const TableLevel& level) { return level.paths[0].info.dangerLength; });
  AddDecimal(columns, "StartCount1", [](const TableLevel& level) { return level.paths[0].info.startCount; });
  AddDecimal(columns, "StartCount2", [](const TableLevel& level) { return level.paths[1].info.startCount; });
  AddDecimal(columns, "PathLength2", [](const TableLevel& level) { return LevelPaths::LengthOf(level.paths[1].info); });
  AddDecimal(columns, "Danger2", [](const TableLevel& level) { return level.paths[1].info.dangerLength; });
}

// The columns for the balls of one path. Their names end with the path's number.
void AddBalls(Columns& columns, size_t path) {
  // Path 0 turns "BallRed" into "BallRed1". The inner function copies path and count, because it
  // runs long after AddBalls has returned.
  auto add = [&](const std::string& name, std::function<int(const TablePath&)> count) {
    Add(columns, name + std::to_string(path + 1), [path, count](const TableLevel& level) { return count(level.paths[path]); });
  };
  // A ball counts once if its style is any of those given. An empty list gives 0.
  auto addStyles = [&](const std::string& name, std::vector<BallStyle> styles) {
    add(name, [styles](const TablePath& path) {
      return int(
          std::ranges::count_if(path.balls, [&](const FixedBallInfo& ball) { return std::ranges::count(styles, ball.style) > 0; }));
    });
  };
  // This looks at what covers the ball, not at its style. A red ball in chains therefore counts
  // under both BallRed and Chain.
  auto addCovers = [&](const std::string& name, std::vector<ExtraObstacleType> covers) {
    add(name, [covers](const TablePath& path) {
      return int(std::ranges::count_if(path.balls,
                                       [&](const FixedBallInfo& ball) { return std::ranges::count(covers, ball.obstacle) > 0; }));
    });
  };
  using enum BallStyle;
  // Counts each kind of obstacle, so it includes the balls of Chain and SnowBall.
  add("Obstacle", [](const TablePath& path) { return LevelStatistics::GetObstacles(path.balls); });
  // Taken from the path's ballInfos, unlike the columns around it, which count the balls that lie
  // on the path and in its patterns.
  add("BallColor", [](const TablePath& path) { return LevelStatistics::CountColors(path.info); });
  addStyles("BallOrange", {Orange});
  addStyles("BallWhite", {White});
  addStyles("BallRed", {Red});
  addStyles("BallBlue", {Blue});
  addStyles("BallGreen", {Green});
  addStyles("BallYellow", {Yellow});
  addStyles("BallPurple", {Purple});
  add("SingleBall", [](const TablePath& path) { return LevelStatistics::GetSingleBalls(path.balls); });
  addStyles("GrassBall", {Grass});
  addStyles("Fairy", {BallStyle::Sprite});
  addCovers("Chain", {ExtraObstacleType::ChainOneLayer, ExtraObstacleType::ChainTowLayer});
  addStyles("Sand", {Sand});
  addStyles("Stone", {Stone});
  addStyles("Egg", {CircleBall});
  addStyles("Snow", {});  // Always 0. Balls under snow are counted below.
  addStyles("Discolour", {Discolour});
  addStyles("Diamond", {Diamonds});
  addStyles("LavaBall", {Lava, Lava2});
  addStyles("Cloud", {Cloud, WhiteCloud});
  addStyles("Bubble", {Bubble});
  addStyles("Shell", {Shell});
  addCovers("SnowBall", {ExtraObstacleType::Snow});
  addStyles("fish", {OctopusBall});
}

// The first target alone decides what kind of level this is. Without targets the answer is false
// for each type.
bool IsFirstTarget(const LevelConfig& level, TargetType type) {
  return !level.levelTargetInfos.empty() && level.levelTargetInfos[0].type == type;
}

// Counts the targets that ask for this ball. Levels whose first target is nothing to collect count none.
int CountTargets(const LevelConfig& level, BallStyle style) {
  const bool isToCollect = IsFirstTarget(level, TargetType::Collect) || IsFirstTarget(level, TargetType::Reward) ||
                           IsFirstTarget(level, TargetType::SaveBird);
  // Once the first target qualifies, the whole list is searched. If two of three targets have this
  // style as their subType, the result is 2, whatever amounts they ask for.
  return isToCollect ? int(std::ranges::count(level.levelTargetInfos, style, &LevelTargetInfo::subType)) : 0;
}

void AddTargets(Columns& columns) {
  using enum BallStyle;
  Add(columns, "tar_ClearAll", [](const TableLevel& level) { return int(IsFirstTarget(level.config, TargetType::ClearAll)); });
  // The value is shown only if this is the first target. Otherwise the cell is 0.
  Add(columns, "tar_Living", [](const TableLevel& level) {
    return IsFirstTarget(level.config, TargetType::Living) ? level.config.levelTargetInfos[0].value : 0;
  });
  // Shows the number of the first boss's style, not how many bosses there are.
  Add(columns, "tar_Boss",
      [](const TableLevel& level) { return level.config.bossInfos.empty() ? 0 : int(level.config.bossInfos[0].style); });
  const std::pair<const char*, BallStyle> toCollect[] = {
      {"tar_orange", Orange},      {"tar_yellow", Yellow}, {"tar_red", Red},        {"tar_green", Green},
      {"tar_purple", Purple},      {"tar_cloud", Cloud},   {"tar_sand", Sand},      {"tar_lava", Lava},
      {"tar_diamond", Diamonds},   {"tar_bubble", Bubble}, {"tar_shell", Shell},    {"tar_crystal", Crystall},
      {"tar_ghost", Ghost},        {"tar_barrel", Barrel}, {"tar_grass", Grass},    {"tar_honeycomb", Honeycomb},
      {"tar_cupilove", CupidLove}, {"tar_sky3", Sky},      {"tar_machine", Machine}};
  // The style is captured by value, as the array is gone by the time the column is worked out.
  for (const auto& [name, style] : toCollect)
    Add(columns, name, [style](const TableLevel& level) { return CountTargets(level.config, style); });
}

void AddTokens(Columns& columns) {
  const std::pair<const char*, ExtraPropType> tokens[] = {{"prop_back", ExtraPropType::Back},
                                                          {"prop_slow", ExtraPropType::Slow},
                                                          {"prop_strike", ExtraPropType::Strike},
                                                          {"prop_color", ExtraPropType::Color},
                                                          {"prop_bomb", ExtraPropType::Bomb}};
  for (const auto& [name, type] : tokens)
    Add(columns, name, [type](const TableLevel& level) {
      // Counts the entries of this type in the level's own list.
      return int(std::ranges::count(level.config.extraPropInfos, type, &ExtraPropInfo::type));
    });
}

void AddRules(Columns& columns) {
  Add(columns, "shoot", [](const TableLevel& level) { return level.config.stepCount; });
  Add(columns, "shoot_limit", [](const TableLevel& level) { return int(level.config.stepLimit); });
  Add(columns, "ball_speed", [](const TableLevel& level) { return level.config.ballSpeed; });
  Add(columns, "near_ball_speed", [](const TableLevel& level) { return level.config.nearSpeed; });
  const std::pair<const char*, size_t> stars[] = {{"star1", 0}, {"star2", 1}, {"star3", 2}};
  for (const auto& [name, star] : stars)
    Add(columns, name, [star](const TableLevel& level) {
      const std::vector<int>& scores = level.config.starScore;
      // The scores count only as a full set: a level with just two of them shows 0 for all three
      // stars.
      return scores.size() > 2 ? scores[star] : 0;
    });
}

// The order of these calls fixes the layout of the table. All ball columns of the first path stand
// before those of the second.
Columns MakeColumns() {
  Columns columns;
  AddPlaces(columns);
  AddBalls(columns, 0);
  AddBalls(columns, 1);
  AddTargets(columns);
  AddTokens(columns);
  AddRules(columns);
  return columns;
}

const Columns& AllColumns() {
  // Made at the first use and then shared by the header and all rows.
  static const Columns columns = MakeColumns();
  return columns;
}

// Cells aren't quoted, so a column's value must not contain a comma. The present columns give only
// numbers.
std::string RowOf(const TableLevel& level) {
  std::vector<std::string> cells;
  for (const Column& column : AllColumns()) cells.push_back(column.value(level));
  return Text::Join(cells, ",");
}
}  // namespace

// ---- The table

std::string LevelStatistics::Header() {
  std::vector<std::string> names;
  for (const Column& column : AllColumns()) names.push_back(column.name);
  return Text::Join(names, ",");
}

// Gives the bare row, without header or line end. Each call starts with an empty PatternBalls, so
// it reads the pattern files anew.
std::string LevelStatistics::GetLevelInfo2(int levelIndex) {
  PatternBalls patterns;
  return RowOf(ReadLevel(levelIndex, patterns));
}

// Both ends belong to the range and are numbers of levels: 3 to 5 reads the indexes 2, 3 and 4. If
// min is greater than max, only the header is written.
std::string LevelStatistics::ExportCSV2(int min, int max) {
  // Shared by all rows, so a pattern that many levels use is read once.
  PatternBalls patterns;
  std::string text = Header() + "\n";
  for (int number = min; number <= max; number++) text += RowOf(ReadLevel(number - 1, patterns)) + "\n";
  // The clipboard gets the table before the file is written, so it doesn't depend on whether
  // writing succeeds. An empty result tells the caller that the file wasn't written.
  DeviceInfo::SetClipboard(text);
  std::string path = LevelFiles::ProjectFolder() + "/export.csv";
  Log::Info(path);
  return Files::Write(path, text) ? path : "";
}
