// LevelColors.h: the colours of a level: how many balls of each are on its paths, and which one the gun, a power or a new ball
// gets.
//
//   LevelColors::I->CountBall(BallStyle::Red, -1);                            // whoever puts a ball there, takes or repaints it
//   BallStyle other = LevelColors::I->GetRandomColorBallStyle(BallStyle::Red);
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/balls/BallColors.h"

class BallController;
class BaseGun;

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

  // ---- For a gun. In a match only its own chain counts, with what still waits at the gate
  bool IsGone(BallStyle color, const BaseGun* gun) const;  // while others are there
  BallController* SpawnStartBall(const BaseGun* gun);
  BallStyle GetRandomStartBallStyle(const BaseGun* gun);
  std::vector<BallStyle> GetRunsInReach(const BaseGun* gun) const;  // colours of which its next ball bursts something

  // ---- For all others
  BallStyle GetRandomColorBallStyle(BallStyle ignore);
  std::vector<BallStyle> GetAllActiveColors() const;
  std::vector<BallStyle> GetNormalColors() const;
  std::vector<BallStyle> GetLevelBallStyles() const;

 private:
  bool IsThere(BallStyle color, const BaseGun* gun) const;
  std::vector<BallStyle> CandidateColors(const BaseGun* gun = nullptr) const;
};
