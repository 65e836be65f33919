// LevelConfig.Problem.cpp: finds out why a level can't be played. Levels may come from a server or from a designer's
// unfinished work, so nothing in them is taken on trust. Balls of unknown styles are no problem, since they are left out.
//
// Reasons are for designers, so paths are numbered from 1, as in the level editor.
#include "level/config/LevelConfig.h"

#include <ranges>

#include "engine/core/Text.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelFacts.h"
#include "level/config/LevelPaths.h"
#include "level/config/RollixGlobalConfig.h"

namespace {
using Balls = std::vector<FixedBallInfo>;

// ---- How many balls a path sends

constexpr int ENDLESS = 1 << 20;  // more than any level needs

// Counts balls that `fits` picks. Patterns come again and again, and so may lists. The balls of a pattern that lies in a
// file of its own are unknown here, so it counts as if it had all of them.
template <class F>
int CountSent(const PathInfo& path, F fits) {
  int count = 0;
  const auto add = [&](const Balls& list, bool isRepeated) {
    const int found = int(std::ranges::count_if(list, fits));
    count += isRepeated && found > 0 ? ENDLESS : found;
    count = std::min(count, ENDLESS);
  };
  add(path.fixedBalls, false);
  for (const PattenInfoItem& item : path.patternInfo.patternIds) {
    if (item.weight <= 0) continue;
    if (item.fixedBalls.empty()) return ENDLESS;
    add(item.fixedBalls, true);
  }
  const bool isNewFormat = !path.fixedBalls.empty() || !path.patternInfo.patternIds.empty();
  if (isNewFormat) return count;
  add(path.fixedBallInfos, path.fixedBallsIsLoop);
  for (const FixedBallInfos& list : path.centerFixedBallInfos) add(list.fixedBallInfos, path.fixedBallsIsLoop);
  add(path.fixedBallInfos_2, path.fixedBallsIsLoop);
  return count;
}

// ---- One path

std::string ProblemOfCurves(const PathInfo& path, size_t number) {
  constexpr size_t MOST_NODES = 400;
  constexpr int FARTHEST = 100 * LEVEL_SCALE;
  if (path.nodeGroups.empty()) return Text::Format("path {0} has no curve", number);
  for (const NodeGroup& group : path.nodeGroups) {
    const size_t nodes = group.nodeInfos.size();
    const bool isCurve = nodes >= 4 && nodes % 3 == 1;
    if (!isCurve || nodes > MOST_NODES) return Text::Format("a curve of path {0} has {1} nodes", number, nodes);
    for (const NodeInfo& node : group.nodeInfos)
      if (node.x < -FARTHEST || node.x > FARTHEST || node.y < -FARTHEST || node.y > FARTHEST)
        return Text::Format("path {0} leaves the world", number);
  }
  return "";
}

// A crystal names a color for each side, or -1 for none. Without any it gets some by chance.
bool IsCrystalWhole(const FixedBallInfo& ball) {
  const std::vector<int>& sides = ball.extraParams;
  if (ball.style != BallStyle::Crystall || sides.empty()) return true;
  const auto isColorOrNone = [](int color) { return color >= -1 && color < COLOR_COUNT; };
  return sides.size() > 1 && isColorOrNone(sides[0]) && isColorOrNone(sides[1]);
}

bool HasColorOfItsStyle(const FixedBallInfo& ball) { return !IsColor(ball.style) || IsColor(ball.clearStyle); }

std::vector<const Balls*> ListsOf(const PathInfo& path) {
  std::vector<const Balls*> lists = {&path.fixedBalls, &path.fixedBallInfos, &path.fixedBallInfos_2};
  for (const FixedBallInfos& list : path.centerFixedBallInfos) lists.push_back(&list.fixedBallInfos);
  for (const PattenInfoItem& item : path.patternInfo.patternIds) lists.push_back(&item.fixedBalls);
  return lists;
}

std::string ProblemOfBalls(const PathInfo& path, size_t number) {
  constexpr size_t MOST_BALLS = 5000;
  size_t balls = 0;
  bool areCrystalsWhole = true, haveColors = true;
  for (const Balls* list : ListsOf(path)) {
    balls += list->size();
    areCrystalsWhole = areCrystalsWhole && std::ranges::all_of(*list, IsCrystalWhole);
    haveColors = haveColors && std::ranges::all_of(*list, HasColorOfItsStyle);
  }
  if (balls > MOST_BALLS) return Text::Format("path {0} has too many balls", number);
  if (!areCrystalsWhole) return Text::Format("a crystal on path {0} lacks its colours", number);
  if (!haveColors) return Text::Format("a coloured ball on path {0} counts as no colour (clearStyle)", number);
  return "";
}

// The level would be lost before the first shot.
bool IsPushedIntoHole(const PathInfo& path) {
  constexpr float BALL_SIZE = 0.45f;
  constexpr float HEAD_AND_MOUTH = 1.1f;  // The head goes in front of the first ball, and is lost before the path's end.
  return path.startCount * BALL_SIZE > LevelPaths::LengthOf(path) - HEAD_AND_MOUTH;
}

std::string ProblemOfPath(const PathInfo& path, size_t number, bool isHoleHarmless) {
  std::string problem = ProblemOfCurves(path, number);
  if (problem.empty()) problem = ProblemOfBalls(path, number);
  if (!problem.empty()) return problem;
  if (IsPushedIntoHole(path) && !isHoleHarmless)
    return Text::Format("the opening push of path {0} reaches its hole (startCount)", number);
  if (CountSent(path, [](const FixedBallInfo&) { return true; }) == 0) return Text::Format("path {0} sends no balls", number);
  if (CountSent(path, [](const FixedBallInfo& ball) { return ball.style != BallStyle::Stone; }) == 0)
    return Text::Format("path {0} sends nothing but stones, which leave the chain at once", number);
  return "";
}

// ---- Levels that are won by clearing the chains

// Matches and gold miners have a clock, and other goals have an end of their own.
bool IsWonByClearing(const LevelConfig& level) {
  if (level.towerMoveType == GunType::Pvp || level.towerMoveType == GunType::GoldMiner) return false;
  const TargetType goal = level.levelTargetInfos[0].type;
  return goal == TargetType::ClearAll || (goal == TargetType::Reward && !level.LimitsShots());
}

// Why the balls of a path never run out. Empty if they do.
std::string WhyEndless(const PathInfo& path, const LevelConfig& level) {
  const PatternInfo& patterns = path.patternInfo;
  const bool areDrawn = std::ranges::any_of(patterns.patternIds, [](const PattenInfoItem& item) { return item.weight > 0; });
  if (areDrawn) return patterns.maxBall > 0 ? "" : "the most balls of its patterns are 0, for no end (maxBall)";
  const bool isNewFormat = !path.fixedBalls.empty() || !patterns.patternIds.empty();
  if (isNewFormat) return "";
  if (level.actsFollowHearts) return "its lists repeat until a boss is hit (actsFollowHearts)";
  return path.fixedBallsIsLoop ? "its lists repeat for ever (fixedBallsIsLoop), as fixedBalls don't" : "";
}

std::string ProblemOfClearing(const LevelConfig& level) {
  if (!IsWonByClearing(level)) return "";
  for (size_t i = 0; i < level.pathInfos.size(); i++) {
    const std::string why = WhyEndless(level.pathInfos[i], level);
    if (!why.empty()) return Text::Format("nobody can clear path {0}: {1}", i + 1, why);
  }
  return "";
}

// ---- Levels in which something is collected

// Some things to collect come up in play, and not from a path's record.
enum class eSource { Paths, Play, Nowhere };
eSource SourceOf(BallStyle wanted, const LevelConfig& level) {
  const bool hasMoose = std::ranges::count(level.bossInfos, BossStyle::MooseMonster, &BossInfos::style) > 0;
  switch (wanted) {
    case BallStyle::GainRocket:
    case BallStyle::Thunder:
    case BallStyle::ColoursBall: return eSource::Play;
    case BallStyle::WhiteCloud: return eSource::Nowhere;  // It counts as a cloud.
    case BallStyle::Coin: return level.towerMoveType == GunType::GoldMiner ? eSource::Play : eSource::Paths;
    case BallStyle::Grass: return level.bossInfos.empty() ? eSource::Paths : eSource::Play;  // Bosses throw it.
    case BallStyle::GainBomb: return hasMoose ? eSource::Play : eSource::Paths;  // The moose throws them.
    default: return eSource::Paths;
  }
}

// A ball of a random color takes one of those that its path lists. A crystal only breaks with a match of its colors, and counts as
// none of them.
bool CountsAs(BallStyle wanted, const FixedBallInfo& ball, const PathInfo& path) {
  if (IsColor(wanted) && ball.style == BallStyle::Random) return std::ranges::count(path.ballInfos, wanted, &BallInfo::style) > 0;
  if (IsColor(wanted)) return ball.clearStyle == wanted || ball.style == BallStyle::Discolour;
  if (wanted == BallStyle::Cloud && ball.style == BallStyle::WhiteCloud) return true;
  if (wanted == BallStyle::Barrel && ball.style == BallStyle::Barrel2) return true;
  if (wanted == BallStyle::Lava && ball.style == BallStyle::Lava2) return true;
  return ball.style == wanted;
}
}  // namespace

// Plain balls also come from the gun, which gives colors that are on the paths. So without a limit of shots a few are enough.
static bool CanCollectColor(const LevelConfig& level, int sent, int amount) {
  constexpr int MOST_ROUNDS = 5;  // A path sends its list so many times if the player still needs balls of it: see BallFeed.
  constexpr int MOST_PER_SHOT = 10;  // On average. Combos and powers bring more now and then, but never in each shot.
  if (sent == 0 || !level.LimitsShots()) return sent > 0;
  const int64_t shots = level.stepCount;
  return amount <= int64_t(sent) * MOST_ROUNDS + shots && amount <= shots * MOST_PER_SHOT;
}

bool LevelFacts::CanCollect(const LevelConfig& level, BallStyle wanted, int amount) {
  if (wanted == BallStyle::SceneSnow)
    return std::ranges::count(level.adornmentInfos, AdornmentStyle::SceneSnow, &AdornmentInfo::style) >= amount;
  const eSource source = SourceOf(wanted, level);
  if (source != eSource::Paths) return source == eSource::Play;

  int count = 0;
  for (const PathInfo& path : level.pathInfos)
    count += CountSent(path, [&](const FixedBallInfo& ball) { return CountsAs(wanted, ball, path); });
  return IsColor(wanted) ? CanCollectColor(level, count, amount) : count >= amount;
}

// ---- The goal

namespace {
std::string ProblemOfMatch(const LevelConfig& level) {
  if (level.towerMoveType != GunType::Pvp) return "";
  if (level.pathInfos.size() < 2) return "a match needs a path for each side, first the computer's";
  if (level.towerInfos.size() < 2) return "a match needs a place for each gun";
  if (level.levelTargetInfos[0].type != TargetType::Collect) return "a match needs something to collect as its goal";
  return "";
}

std::string ProblemOfGoal(const LevelConfig& level) {
  const TargetType goal = level.levelTargetInfos[0].type;
  if (level.bossInfos.empty() && (goal == TargetType::Boss || goal == TargetType::SaveBird)) return "it has no boss to beat";
  if (goal == TargetType::Boss && RollixGlobalConfig::IsInstanceValid())
    for (const BossInfos& boss : level.bossInfos)
      if (!RollixGlobalConfig::I->bossDict.Contains(boss.style)) return "there is no boss " + NameOf(boss.style) + " yet";
  if (goal == TargetType::Boss && level.levelBossTime < 1) return "the fight against its boss lasts no second";
  const bool isTargetInSeconds = goal == TargetType::Living || level.towerMoveType == GunType::GoldMiner;
  if (isTargetInSeconds && level.levelTargetInfos[0].value < 1) return "its goal lasts no second";
  if (goal != TargetType::Collect) return "";
  for (const LevelTargetInfo& target : level.levelTargetInfos)
    if (target.value < 1 || !LevelFacts::CanCollect(level, target.subType, target.value))
      return Text::Format("{0} {1} can't be collected in it", target.value, NameOf(target.subType));
  return "";
}

std::string ProblemOfMap(const LevelConfig& level) {
  constexpr size_t MOST_PATHS = 8, MOST_THINGS = 500, STARS = 3;
  constexpr float LEAST_SCALE = 0.1f, MOST_SCALE = 10;
  if (level.pathInfos.empty()) return "it has no path";
  if (level.pathInfos.size() > MOST_PATHS) return "it has too many paths";
  if (level.levelTargetInfos.empty()) return "it has no target";
  if (level.towerInfos.empty()) return "it has no place for the gun";
  if (level.starScore.size() < STARS) return "it has no scores for three stars";
  const bool isScaleGood = level.cameraScale > LEAST_SCALE && level.cameraScale < MOST_SCALE;  // It may be no number at all.
  if (!isScaleGood) return "its camera scale is out of range";
  const size_t mostThings = std::max(
      {level.adornmentInfos.size(), level.mapItems.size(), level.bossInfos.size(), level.towerInfos.size()});
  return mostThings > MOST_THINGS ? "it has too many things on its map" : "";
}
}  // namespace

// Each check relies on those before it.
std::string LevelConfig::Problem() const {
  std::string problem = ProblemOfMap(*this);
  for (size_t i = 0; i < pathInfos.size() && problem.empty(); i++) problem = ProblemOfPath(pathInfos[i], i + 1, endless);
  if (problem.empty()) problem = ProblemOfClearing(*this);
  if (problem.empty()) problem = ProblemOfMatch(*this);
  if (problem.empty()) problem = ProblemOfGoal(*this);
  return problem;
}
