/*
 * Reads level files into records and asks whether they can be played. Json::Check holds the text
 * against the type it should have, and Problem() then judges the finished record, with an empty
 * string for a good one. A scrap of JSON shows what a record holds where the text is silent. For
 * the refusals a good level is read afresh, changed by one row of a table and judged again.
 */
#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelConfig.h"

// Takes the name without its extension. The record starts with its defaults and Json::Read fills
// in what the text names, so a field that is left out keeps its default.
static LevelConfig Read(const std::string& name) {
  LevelConfig level;
  Json::Read(Resources::Read(name, ".txt"), level);
  return level;
}

TEST(LevelConfig, EveryLevelOfTheGameCanBePlayed) {
  std::vector<std::string> names = Resources::Names("Levels/", ".txt");
  // Without this a wrong folder name would pass, as the loop would have nothing to check.
  EXPECT_FALSE(names.empty());
  for (const std::string& name : names) {
    // Patterns lie below the same folder but have a type of their own, so the prefix picks what
    // the text is checked against, and only levels are asked for their Problem().
    bool pattern = name.starts_with("Levels/LevelPatterns/");
    const TypeInfo& type = pattern ? PatternConfig::StaticType() : LevelConfig::StaticType();
    for (const std::string& problem : Json::Check(Resources::Read(name, ".txt"), type)) ADD_FAILURE() << name << ":" << problem;
    if (!pattern) {
      EXPECT_EQ(Read(name).Problem(), "") << name;
    }
  }
}

TEST(LevelConfig, WhatAFileLeavesOutHasItsDefault) {
  LevelConfig level;
  // The unknown "fromTheFuture" stands before "bossInfos" and must be skipped whole, or the boss
  // behind it would be lost.
  Json::Read(R"({"pathInfos":[{"patternInfo":{"patternIds":[{}]},"fixedBalls":[{"style":3}]}],"mapItems":[{"spriteName":"Crab"}],
                 "levelTargetInfos":[{"type":3,"subType":102,"value":7}],"fromTheFuture":{"a":[1]},"bossInfos":[{"x":8533,"y":-4266}]})",
             level);
  EXPECT_EQ(level.cameraScale, 1);
  EXPECT_EQ(level.aceClearScoreFactor, 0.25f);
  EXPECT_EQ(level.starScore, (std::vector<int>{1, 2, 3}));
  EXPECT_EQ(level.levelBossTime, 60);
  EXPECT_EQ(level.pathInfos[0].patternInfo.patternIds[0].weight, 100);
  EXPECT_EQ(level.pathInfos[0].fixedBalls[0].obstacle, ExtraObstacleType::None);
  EXPECT_EQ(level.mapItems[0].l, -12);
  EXPECT_EQ(level.levelTargetInfos[0].subType, BallStyle::Cloud);
  // Places are stored as whole numbers, 8533 to a unit: 8533 gives 1, and -4266 gives a little
  // less than half a unit.
  EXPECT_EQ(level.bossInfos[0].GetPosition(), Vec3(1, -4266 / 8533.0f));
  level.bossInfos[0].SetPosition({0.99999f, -0.49999f});
  // Writing cuts towards zero: 0.99999 * 8533 = 8532.91 becomes 8532, and -0.49999 * 8533 =
  // -4266.41 becomes -4266. Rounding would give 8533 for the first.
  EXPECT_EQ(level.bossInfos[0].x, 8532);
  EXPECT_EQ(level.bossInfos[0].y, -4266);
}

// Levels are downloaded too, so what could break the game must be found before it is built.
TEST(LevelConfig, DamagedLevelsAreRefused) {
  // Each row has the exact sentence that Problem() must give, or "" where the change must be
  // accepted. The lambdas capture nothing, so they fit a plain function pointer.
  struct {
    const char* problem;
    void (*damage)(LevelConfig& level);
  } cases[] = {
      {"it has no path", [](LevelConfig& level) { level.pathInfos.clear(); }},
      {"it has too many paths", [](LevelConfig& level) { level.pathInfos.resize(1000); }},
      {"it has no target", [](LevelConfig& level) { level.levelTargetInfos.clear(); }},
      {"it has no place for the gun", [](LevelConfig& level) { level.towerInfos.clear(); }},
      {"its camera scale is out of range", [](LevelConfig& level) { level.cameraScale = NAN; }},
      {"path 1 has no curve", [](LevelConfig& level) { level.pathInfos[0].nodeGroups.clear(); }},
      {"a curve of path 1 has 6 nodes", [](LevelConfig& level) { level.pathInfos[0].nodeGroups[0].nodeInfos.resize(6); }},
      {"path 1 leaves the world", [](LevelConfig& level) { level.pathInfos[0].nodeGroups[0].nodeInfos[3].x = 1 << 30; }},
      {"path 1 has too many balls", [](LevelConfig& level) { level.pathInfos[0].fixedBalls.resize(1000000); }},
      {"a crystal on path 1 lacks its colours",
       [](LevelConfig& level) { level.pathInfos[0].fixedBalls[0] = {.style = BallStyle::Crystall, .extraParams = {3, 9}}; }},
      {"a coloured ball on path 1 counts as no colour (clearStyle)",
       [](LevelConfig& level) { level.pathInfos[0].fixedBalls[3].clearStyle = BallStyle::Stone; }},
      {"the opening push of path 1 reaches its hole (startCount)", [](LevelConfig& level) { level.pathInfos[0].startCount = 500; }},
      {"it has no path",
       [](LevelConfig& level) {
    level.pathInfos.clear();
    level.bossInfos.emplace_back();
  }},
      {"path 2 sends no balls",
       [](LevelConfig& level) {
    // A borrowed curve leaves the lack of balls as the fault to be named.
    PathInfo added;
    added.nodeGroups = level.pathInfos[0].nodeGroups;
    level.pathInfos.push_back(added);
  }},
      {"path 1 sends nothing but stones, which leave the chain at once",
       [](LevelConfig& level) { level.pathInfos[0].fixedBalls.assign(9, {BallStyle::Stone, BallStyle::Stone}); }},
      {"nobody can clear path 1: the most balls of its patterns are 0, for no end (maxBall)",
       [](LevelConfig& level) { level.pathInfos[0].patternInfo.patternIds.emplace_back(); }},
      {"",
       [](LevelConfig& level) {
    // The row above is refused for this same pattern; here the target is to hold out, which needs
    // no cleared path.
    level.pathInfos[0].patternInfo.patternIds.emplace_back();
    level.levelTargetInfos = {{TargetType::Living, BallStyle::Orange, 60}};
  }},
      {"nobody can clear path 1: its lists repeat for ever (fixedBallsIsLoop), as fixedBalls don't",
       [](LevelConfig& level) {
    PathInfo& path = level.pathInfos[0];
    // The exchange empties fixedBalls, so the balls come from the repeating list alone.
    path.fixedBallInfos = std::exchange(path.fixedBalls, {});
    path.fixedBallsIsLoop = true;
  }},
      {"a match needs a path for each side, first the computer's", [](LevelConfig& level) { level.towerMoveType = GunType::Pvp; }},
      {"5 Cloud can't be collected in it",
       [](LevelConfig& level) {
    level.levelTargetInfos = {{TargetType::Collect, BallStyle::Cloud, 5}};
    for (size_t i = 0; i < 4; i++) level.pathInfos[0].fixedBalls[i].style = BallStyle::WhiteCloud;
  }},
      {"1 GainBomb can't be collected in it",
       [](LevelConfig& level) { level.levelTargetInfos = {{TargetType::Collect, BallStyle::GainBomb, 1}}; }},
      {"",
       [](LevelConfig& level) {
    level.levelTargetInfos = {{TargetType::Collect, BallStyle::GainBomb, 1}};
    // The row before has the same target without this boss, and is refused.
    level.bossInfos.emplace_back().style = BossStyle::MooseMonster;  // the moose throws them
  }},
      {"0 Red can't be collected in it",
       [](LevelConfig& level) { level.levelTargetInfos = {{TargetType::Collect, BallStyle::Red, 0}}; }},
      {"",
       [](LevelConfig& level) {
    level.levelTargetInfos = {{TargetType::Collect, level.pathInfos[0].fixedBalls[0].clearStyle, 500}};
  }},
  };
  for (const auto& each : cases) {
    // Read anew for each row, so that changes don't pile up. The rows count on this level having
    // one path, with at least four fixed balls.
    LevelConfig level = Read("Levels/Normal/1");
    each.damage(level);
    EXPECT_EQ(level.Problem(), each.problem);
  }
}
