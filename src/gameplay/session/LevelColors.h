// LevelColors.h: the colours of a level: how many balls of each are on its paths, and which one the gun, a power or a new ball
// gets.
//
//   LevelColors::I->CountBall(BallStyle::Red, -1);                            // whoever puts a ball there, takes or repaints it
//   BallStyle other = LevelColors::I->GetRandomColorBallStyle(BallStyle::Red);
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/balls/BallColors.h"

class BallController;

// What the gun can do with now: one of its two balls shall hit something, and the other one's colour at least be there.
struct ShotColors {
  std::vector<BallStyle> inReach;  // what it can hit from any of its places; none where anything will do
  std::vector<BallStyle> onRoad;  // what has come out
};

// Anew with each level.
struct ColorState {
  Map<BallStyle, int> ballInfosDict;  // how many balls of each are on the paths; the keys are the level's set
  BallStyle lastStartBallColor{}, lastColorSpawned = NO_BALL;
  int spawnColorCount = 0;

 private:
  friend class LevelColors;
  std::vector<BallStyle> levelBallStyles;
  int StartBallIndex = 0;  // how many balls the gun has been given
  bool isBuilding = false;
};

class LevelColors : public SingletonMono<LevelColors>, public ColorState {
  FIELDS(LevelColors)
  // Until its chains are built, each colour of a level counts as there, with one ball more: random balls may take any.
  void BeginBuild();
  void EndBuild();

  // One ball more or less of a colour on the paths.
  void CountBall(BallStyle style, int change);
  int BallsOf(BallStyle style) const;

  // ---- For the gun
  BallController* SpawnStartBall();
  BallStyle GetRandomStartBallStyle();
  BallStyle GetRandomNextBallStyle();  // in place of the gun's next ball: repeats are counted anew
  ShotColors GetShotColors() const;

  // ---- For all others
  BallStyle GetRandomColorBallStyle(BallStyle ignore);
  std::vector<BallStyle> GetAllActiveColors() const;
  std::vector<BallStyle> GetNormalColors() const;
  std::vector<BallStyle> GetLevelBallStyles() const;

 private:
  std::vector<BallStyle> CandidateColors() const;
  std::vector<BallStyle> ColorsOnRoad() const;  // of balls that have come out
  std::vector<BallStyle> ColorsInReach() const;  // that the gun can hit
};
