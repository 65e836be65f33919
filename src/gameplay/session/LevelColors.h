// LevelColors.h: knows how many balls of each color are on the paths of a level, and chooses the colors of new balls: of the
// gun's next one, and of balls in a chain that take any color.
//
//   LevelColors::I->CountBall(BallStyle::Red, -1);  // A red ball has left its path.
//   const BallStyle other = LevelColors::I->GetRandomColorBallStyle(BallStyle::Red);
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/balls/BallColors.h"

class BallController;
class BaseGun;

class LevelColors : public SingletonMono<LevelColors> {
  FIELDS(LevelColors)
  Map<BallStyle, int> ballInfosDict;  // The tally: how many balls of each style are on the paths.
  // ---- What guns have got. In a match this counts the balls of both guns
  BallStyle lastStartBallColor{}, lastColorSpawned = NO_BALL;  // of the last ball
  int spawnColorCount = 0;  // how often that color has come again in a row

  // The chains of a level are built between these two calls. Meanwhile all colors of the level count as there, so that balls
  // which take any color can take each of them.
  void BeginBuild();
  void EndBuild() { isBuilding = false; }

  // So many balls of this style more are on the paths, or less.
  void CountBall(BallStyle style, int change);
  int BallsOf(BallStyle style) const { return ballInfosDict.Get(style); }

  // ---- For a gun. In a match only the chains of its side count, with the balls that still wait at the start
  // No ball has this color any more, but balls of other colors are left.
  bool IsGone(BallStyle color, const BaseGun* gun) const;
  BallController* SpawnStartBall(const BaseGun* gun);  // makes the gun's next ball
  BallStyle GetRandomStartBallStyle(const BaseGun* gun);  // a color for it that is of use to the player
  std::vector<BallStyle> GetRunsInReach(const BaseGun* gun) const;  // A ball of one of these colors can burst something.

  // ---- For balls of a chain, and for powers
  // By chance a color that is on the paths, except `ignore` if there is another one.
  BallStyle GetRandomColorBallStyle(BallStyle ignore);
  std::vector<BallStyle> GetAllActiveColors() const;  // of each visible ball, so colors may be there several times
  std::vector<BallStyle> GetNormalColors() const;  // that any level can have
  std::vector<BallStyle> GetLevelBallStyles() const;  // all styles that the level's record names

 private:
  BallStyle ChooseStartBall(const BaseGun* gun);
  bool IsThere(BallStyle color, const BaseGun* gun) const;
  std::vector<BallStyle> CandidateColors(const BaseGun* gun = nullptr) const;  // all colors that are there
  BallStyle ChooseSeenColor(const std::vector<BallStyle>& colors, const BaseGun* gun) const;
  BallStyle GetColorOfClearedLevel() const;
  std::vector<BallStyle> levelBallStyles;  // the colors that the level's record names
  int StartBallIndex = 0;  // how many balls guns have got
  bool isBuilding = false;
};
