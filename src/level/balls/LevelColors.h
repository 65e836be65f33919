// LevelColors.h: knows how many balls of each color are on the paths of a level, and chooses a color for balls in a chain that
// take any. GunColors.h does that for the balls of guns.
//
//   LevelColors::I->CountBall(BallStyle::Red, -1);  // A red ball has left its path.
//   const BallStyle other = LevelColors::I->GetRandomColorBallStyle(BallStyle::Red);
#pragma once
#include "framework/core/Singleton.h"
#include "framework/util/TrueWhile.h"
#include "level/balls/BallColors.h"

class BaseGun;

class LevelColors : public SingletonMono<LevelColors> {
  FIELDS(LevelColors)
  Map<BallStyle, int> ballInfosDict;  // The tally: how many balls of each style are on the paths.

  // Begins the tally of a level. While the returned object exists, its chains are built. All colors of the level count as there
  // then, so that balls which take any color can take each of them.
  [[nodiscard]] TrueWhile BeginBuild();

  // So many balls of this style more are on the paths, or less.
  void CountBall(BallStyle style, int change);
  int BallsOf(BallStyle style) const { return ballInfosDict.Get(style); }

  // ---- The colors that are there. With a gun of a match, only the chains of its side count, with the balls that still wait at
  // the start
  bool IsThere(BallStyle color, const BaseGun* gun) const;
  std::vector<BallStyle> CandidateColors(const BaseGun* gun = nullptr) const;

  // ---- For balls of a chain, and for powers
  // By chance a color that is on the paths, except `ignore` if there is another one.
  BallStyle GetRandomColorBallStyle(BallStyle ignore);
  std::vector<BallStyle> GetAllActiveColors() const;  // of each visible ball, so colors may be there several times
  std::vector<BallStyle> GetNormalColors() const;  // that any level can have
  std::vector<BallStyle> GetLevelBallStyles() const;  // all styles that the level's record names
  const std::vector<BallStyle>& ColorsOfRecord() const { return levelBallStyles; }

 private:
  std::vector<BallStyle> levelBallStyles;  // the colors that the level's record names
  bool isBuilding = false;
};
