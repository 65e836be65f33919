// LevelConfig.cpp: the fields of a level's record, by the names that level files use.
#include "level/config/LevelConfig.h"

#include "level/balls/BallStyle.h"

// Lists the fields of the level's structs, and derives two facts from a filled record: which
// targets to show, and whether the player's shots are limited. The gun's type and the first
// target's type bear on both. Neither method changes the record, and both cope with an empty
// target list, so they don't depend on Problem() having passed.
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

std::vector<LevelTargetInfo> LevelConfig::ShownTargets() const {
  std::vector<LevelTargetInfo> targets = levelTargetInfos;
  // Without this, targets[0] would reach outside the list, and resize(1) would make up a target.
  if (targets.empty()) return targets;
  // Has to come before the cut below. A gold miner level that lists Collect first becomes Reward
  // here, and so shows one target instead of all.
  if (towerMoveType == GunType::GoldMiner) targets[0].type = TargetType::Reward;
  // Only the first type decides. Three targets with Collect in front all stay, while three with
  // Boss in front shrink to that one.
  if (targets[0].type != TargetType::Collect) targets.resize(1);
  return targets;
}

bool LevelConfig::LimitsShots() const {
  const bool hasClock = towerMoveType == GunType::GoldMiner || towerMoveType == GunType::Pvp ||
                        (!levelTargetInfos.empty() && levelTargetInfos[0].type == TargetType::Living);
  // All four conditions must hold: a stepCount of 30 limits nothing if stepLimit is off, a clock
  // runs or a single boss is listed, whatever the goal. The checks in LevelConfig.Problem.cpp
  // build on this. CanCollectColor, for example, holds the wanted amount against stepCount only if
  // this is true.
  return stepLimit && stepCount > 0 && !hasClock && bossInfos.empty();
}
