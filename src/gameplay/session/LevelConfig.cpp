/*
 * Tells which fields of a level's record have names, and judges whether a loaded level can be
 * played and won. Problem is the gate: it checks sizes first, then each path by itself, then
 * whether the goal fits the rest of the record, and returns the first complaint as text. Its
 * helpers rest on CountSent, which works out from the lists of a path how many balls of some sort
 * it can send. Nothing here changes the record; ShownTargets too works on a copy.
 */
#include "gameplay/session/LevelConfig.h"

#include "engine/core/Text.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/LevelPaths.h"
#include "gameplay/session/RollixGlobalConfig.h"

ENUM_NAMES(GunType)
ENUM_NAMES(LevelMode)
ENUM_NAMES(ExtraObstacleType)
ENUM_NAMES(BossStyle)
ENUM_NAMES(MapStyle)
ENUM_NAMES(AdornmentStyle)

FIELDS_OF(LevelPlace, x, y)
FIELDS_OF(NodeInfo, layer, type, cd, times, param1, param2, param3, param4, extraParams)
FIELDS_OF(NodeGroup, nodeInfos)
FIELDS_OF(BallInfo, style, count)
FIELDS_OF(FixedBallInfo, style, clearStyle, obstacle, guide, extraParams)
FIELDS_OF(FixedBallInfos, count, fixedBallInfos)
FIELDS_OF(PattenInfoItem, patternId, weight, fixedBalls)
FIELDS_OF(PatternInfo, maxBall, patternIds)
FIELDS_OF(StyleCount, style, count)
FIELDS_OF(ExtraObstacleInfo, type, count)
FIELDS_OF(ExtraPropInfo, type, count)
FIELDS_OF(BallInfoList, fixedBallInfos, fixedBallsIsLoop, ballInfos, seriesInfos, centerFixedBallInfos, comboInfos,
          extraObstacleInfos, fixedBallInfos_2, fixedBallsIsLoop_2)
FIELDS_OF(EnterTargetItem, type, subType, value)
FIELDS_OF(EnterTargetInfo, style, x, y, r, layer, enterTargetInfos)
FIELDS_OF(PathInfo, fixedBalls, patternInfo, nodeGroups, ballInfos, seriesInfos, comboInfos, extraObstacleInfos, fixedBallInfos,
          fixedBallsIsLoop, fixedBallInfos_1, centerFixedBallInfos, fixedBallNext, fixedBallInfos_2, fixedBallsIsLoop_2,
          ballInfoList, layer, startCount, accelerateCount, pushCount, aceCount, aceSpeed, acePoint, dangerLength, enterTargetInfo)
FIELDS_OF(LevelTargetInfo, type, subType, value)
FIELDS_OF(ParamList, extraParams)
FIELDS_OF(AdornmentInfo, style, r, layer, param1, param2, param3, param4, paramList, multParamList)
FIELDS_OF(MapItemConfig, spriteName, p, a, s, l)
FIELDS_OF(BossInfos, style, r, layer, id, hp, places)
FIELDS_OF(TowerInfo)
FIELDS_OF(TowerBallInfo, style)
FIELDS_OF(TriggerInfo, style, r, width, height, hEnterValue, hExitValue, vEnterValue, vExitValue)
FIELDS_OF(LevelConfig, cameraScale, botLevel, levelIndex, abThemeIndex, abLevelIndex, mapStyle, pathStyle, difficulty,
          towerMoveType, stepCount, stepLimit, energyFull, minerFull, ballSpeed, nearSpeed, towerSpeed, towerRotate, extraPropFull,
          towerLock, scoreFactor, aceClearScoreFactor, starScore, levelTargetInfos, pathInfos, adornmentInfos, extraPropInfos,
          bossInfos, levelBossTime, actsFollowHearts, endless, towerInfos, triggerInfos, towerBallInfos, gunStartAngle, mapItems,
          customBg, customLine, customBridge, customTreeHole, customLineSize)
FIELDS_OF(PatternConfig, id, ballList)

namespace {
// Stands for a number without end. Counts are cut back to it after each addition, so that many
// endless lists on one path can't overflow an int.
constexpr int ENDLESS = 1 << 20;

// How many balls that `fits` picks a path sends. Patterns come again and again, and so may lists; those of a pattern that lies in a
// file of its own are unknown, so that it may hold any.
template <class F>
int CountSent(const PathInfo& path, F fits) {
  int count = 0;
  auto add = [&](const std::vector<FixedBallInfo>& list, bool repeats) {
    int found = int(std::ranges::count_if(list, fits));
    // A repeating list is endless only for balls it really holds: one with 2 red balls adds
    // ENDLESS when red is asked for, and 0 for blue. Without repeating it adds 2 and 0.
    count = std::min(ENDLESS, count + (repeats && found > 0 ? ENDLESS : found));
  };
  add(path.fixedBalls, false);
  for (const PattenInfoItem& item : path.patternInfo.patternIds) {
    // A pattern without weight is never drawn, so its balls don't count.
    if (item.weight <= 0) continue;
    if (item.fixedBalls.empty()) return ENDLESS;
    add(item.fixedBalls, true);
  }
  // The lists below count only on a path that has neither fixedBalls nor patterns, and even
  // patterns without weight shut them out. WhyEndless keeps to the same order, so change both
  // together.
  if (!path.fixedBalls.empty() || !path.patternInfo.patternIds.empty()) return count;
  add(path.fixedBallInfos, path.fixedBallsIsLoop);
  for (const FixedBallInfos& list : path.centerFixedBallInfos) add(list.fixedBallInfos, path.fixedBallsIsLoop);
  add(path.fixedBallInfos_2, path.fixedBallsIsLoop);
  return count;
}

// Is the level lost before the first shot?
bool PushesIntoHole(const PathInfo& path) {
  constexpr float BALL = 0.45f, MOUTH = 1.1f;  // the head goes before its first ball, and is eaten before the path's end
  // On a path of length 10 the push may cover 8.9: 19 balls take 8.55 and pass, 20 take 9 and are
  // too many.
  return path.startCount * BALL > LevelPaths::LengthOf(path) - MOUTH;
}

// Is it won once the chains are gone, and by nothing else? Matches and miners have a clock, other goals an end of their own.
bool IsWonByClearing(const LevelConfig& level) {
  if (level.towerMoveType == GunType::Pvp || level.towerMoveType == GunType::GoldMiner) return false;
  // Needs at least one target. Problem has made sure of that before it calls this.
  TargetType goal = level.levelTargetInfos[0].type;
  // With a limit of shots and no boss, a Reward level can end when the shots are used up, so
  // endless chains do no harm there.
  bool countsShots = level.stepLimit && level.stepCount != 0 && level.bossInfos.empty();
  return goal == TargetType::ClearAll || (goal == TargetType::Reward && !countsShots);
}

// Why its balls never run out; empty when they do.
std::string WhyEndless(const PathInfo& path, const LevelConfig& level) {
  const PatternInfo& patterns = path.patternInfo;
  // As soon as one pattern can be drawn, maxBall alone decides whether the balls run out. The
  // flags for repeating lists are not looked at then.
  bool draws = std::ranges::any_of(patterns.patternIds, [](const PattenInfoItem& item) { return item.weight > 0; });
  if (draws) return patterns.maxBall > 0 ? "" : "the most balls of its patterns are 0, for no end (maxBall)";
  // fixedBalls are sent once, and the lists that could repeat are not used beside them.
  if (!path.fixedBalls.empty() || !patterns.patternIds.empty()) return "";
  if (level.actsFollowHearts) return "its lists repeat until a boss is hit (actsFollowHearts)";
  return path.fixedBallsIsLoop ? "its lists repeat for ever (fixedBallsIsLoop), as fixedBalls don't" : "";
}

// Can the level ever hold so many of them? Colours also come from the gun and from balls that change, so one source is enough.
bool CanCollect(const LevelConfig& level, BallStyle wanted, int amount) {
  // Styles that can come from elsewhere than the paths are settled here. A `break` means that this
  // level lacks that other source, so the balls of its paths have to be enough.
  switch (wanted) {
    case BallStyle::GainRocket:
    case BallStyle::Thunder:
    case BallStyle::ColoursBall: return true;  // arise in play
    case BallStyle::WhiteCloud: return false;  // counts as a cloud
    case BallStyle::Coin:
      if (level.towerMoveType == GunType::GoldMiner) return true;
      break;
    case BallStyle::Grass:
      if (!level.bossInfos.empty()) return true;  // they throw it
      break;
    case BallStyle::GainBomb:
      if (std::ranges::count(level.bossInfos, BossStyle::MooseMonster, &BossInfos::style) > 0) return true;  // he does
      break;
    case BallStyle::SceneSnow:
      return std::ranges::count(level.adornmentInfos, AdornmentStyle::SceneSnow, &AdornmentInfo::style) >= amount;
    default: break;
  }
  int count = 0;
  for (const PathInfo& path : level.pathInfos) {
    // ballInfos names the colors of the path, and one mention will do, whatever the amount.
    if (IsColor(wanted) && std::ranges::count(path.ballInfos, wanted, &BallInfo::style) > 0) return true;
    count += CountSent(path, [wanted](const FixedBallInfo& ball) {
      if (IsColor(wanted)) return ball.clearStyle == wanted || ball.style == BallStyle::Random || ball.style == BallStyle::Crystall;
      // Some styles count for another one: 3 Cloud and 2 WhiteCloud on paths that don't repeat
      // satisfy a goal of 5 clouds, but not one of 6.
      return ball.style == wanted || (wanted == BallStyle::Cloud && ball.style == BallStyle::WhiteCloud) ||
             (wanted == BallStyle::Barrel && ball.style == BallStyle::Barrel2) ||
             (wanted == BallStyle::Lava && ball.style == BallStyle::Lava2);
    });
  }
  // The sum goes over all paths. For a color a single source is enough, while other styles must
  // reach the full amount.
  return IsColor(wanted) ? count > 0 : count >= amount;
}
}  // namespace

std::vector<LevelTargetInfo> LevelConfig::ShownTargets() const {
  std::vector<LevelTargetInfo> targets = levelTargetInfos;
  if (targets.empty()) return targets;
  // Comes before the test for Collect, so a miner's level always shows just one target, whatever
  // its record says.
  if (towerMoveType == GunType::GoldMiner) targets[0].type = TargetType::Reward;
  if (targets[0].type != TargetType::Collect) targets.resize(1);
  return targets;
}

// Levels may come from outside, so nothing in them is taken on trust. Unknown balls are no problem: they are left out. Paths are
// numbered as the level editor does.
std::string LevelConfig::Problem() const {
  constexpr size_t MOST_PATHS = 8, MOST_NODES = 400, MOST_BALLS = 5000, MOST_THINGS = 500;
  constexpr int FARTHEST = 100 * LEVEL_SCALE;
  // These tests for empty lists come first because the code below reads first entries, such as
  // levelTargetInfos[0], without asking again.
  if (pathInfos.empty()) return "it has no path";
  if (pathInfos.size() > MOST_PATHS) return "it has too many paths";
  if (levelTargetInfos.empty()) return "it has no target";
  if (towerInfos.empty()) return "it has no place for the gun";
  if (starScore.size() < 3) return "it has no scores for three stars";
  // Written as a negated range so that NaN is refused too: it fails every comparison, and
  // `cameraScale <= 0.1f || cameraScale >= 10` would let it pass.
  if (!(cameraScale > 0.1f && cameraScale < 10)) return "its camera scale is out of range";
  if (std::max({adornmentInfos.size(), mapItems.size(), bossInfos.size(), towerInfos.size()}) > MOST_THINGS)
    return "it has too many things on its map";
  for (size_t i = 0; i < pathInfos.size(); i++) {
    const PathInfo& path = pathInfos[i];
    if (path.nodeGroups.empty()) return Text::Format("path {0} has no curve", i + 1);
    for (const NodeGroup& group : path.nodeGroups) {
      size_t nodes = group.nodeInfos.size();
      // A curve has one node and then three more for each piece, so 4, 7 or 10 nodes pass and 5 or
      // 6 don't. A lone node would pass the remainder test, hence the lower limit.
      if (nodes < 4 || nodes % 3 != 1 || nodes > MOST_NODES) return Text::Format("a curve of path {0} has {1} nodes", i + 1, nodes);
      for (const NodeInfo& node : group.nodeInfos)
        if (node.x < -FARTHEST || node.x > FARTHEST || node.y < -FARTHEST || node.y > FARTHEST)
          return Text::Format("path {0} leaves the world", i + 1);
    }

    size_t balls = 0;
    bool whole = true, matches = true;
    // Only gathers what it finds, and the verdicts follow once all lists are through. So the limit
    // holds for the path as a whole: lists of 3000 and 2500 balls are too many together.
    auto check = [&](const std::vector<FixedBallInfo>& list) {
      balls += list.size();
      for (const FixedBallInfo& ball : list) {  // a crystal without colours gets some by chance
        matches &= !IsColor(ball.style) || IsColor(ball.clearStyle);
        const std::vector<int>& sides = ball.extraParams;
        if (ball.style != BallStyle::Crystall || sides.empty()) continue;
        // -1 is allowed beside the real colors. Only the first two entries are looked at, and a
        // crystal with just one is refused.
        auto isSide = [](int color) { return color >= -1 && color < COLOR_COUNT; };
        whole &= sides.size() > 1 && isSide(sides[0]) && isSide(sides[1]);
      }
    };
    check(path.fixedBalls);
    check(path.fixedBallInfos);
    check(path.fixedBallInfos_2);
    for (const FixedBallInfos& list : path.centerFixedBallInfos) check(list.fixedBallInfos);
    for (const PattenInfoItem& item : path.patternInfo.patternIds) check(item.fixedBalls);
    if (balls > MOST_BALLS) return Text::Format("path {0} has too many balls", i + 1);
    if (!whole) return Text::Format("a crystal on path {0} lacks its colours", i + 1);
    if (!matches) return Text::Format("a coloured ball on path {0} counts as no colour (clearStyle)", i + 1);
    // The length is measured only now, when the nodes of all curves of this path have passed their
    // tests. Endless levels are exempt.
    if (PushesIntoHole(path) && !endless) return Text::Format("the opening push of path {0} reaches its hole (startCount)", i + 1);
    // Asked before the test for stones, which would also find 0 on a path without balls and give
    // the wrong reason. A path with nothing but patterns of weight 0 ends here.
    if (CountSent(path, [](const FixedBallInfo&) { return true; }) == 0) return Text::Format("path {0} sends no balls", i + 1);
    if (CountSent(path, [](const FixedBallInfo& ball) { return ball.style != BallStyle::Stone; }) == 0)
      return Text::Format("path {0} sends nothing but stones, which leave the chain at once", i + 1);
  }
  // When the level can be won in another way the condition is false from the start, and no path is
  // looked at.
  for (size_t i = 0; i < pathInfos.size() && IsWonByClearing(*this); i++)
    if (std::string why = WhyEndless(pathInfos[i], *this); !why.empty())
      return Text::Format("nobody can clear path {0}: {1}", i + 1, why);
  TargetType target = levelTargetInfos[0].type;
  if (towerMoveType == GunType::Pvp) {
    if (pathInfos.size() < 2) return "a match needs a path for each side, first the computer's";
    if (towerInfos.size() < 2) return "a match needs a place for each gun";
    if (target != TargetType::Collect) return "a match needs something to collect as its goal";
  }
  if (bossInfos.empty() && (target == TargetType::Boss || target == TargetType::SaveBird)) return "it has no boss to beat";
  // Whether a style of boss exists can be asked only while there is a RollixGlobalConfig. Without
  // one this test is left out, and the level may still pass.
  for (const BossInfos& boss : bossInfos)
    if (target == TargetType::Boss && RollixGlobalConfig::IsInstanceValid() &&
        !RollixGlobalConfig::I->bossDict.Contains(boss.style))
      return "there is no boss " + NameOf(boss.style) + " yet";
  if (target == TargetType::Living && levelTargetInfos[0].value < 1) return "its goal lasts no second";
  // The first target decides, and then every entry is tested, just as ShownTargets keeps them all
  // for this goal. Each is tested alone, so two entries may count on the same balls.
  if (target == TargetType::Collect)
    for (const LevelTargetInfo& target : levelTargetInfos)
      if (target.value < 1 || !CanCollect(*this, target.subType, target.value))
        return Text::Format("{0} {1} can't be collected in it", target.value, NameOf(target.subType));
  return "";
}
