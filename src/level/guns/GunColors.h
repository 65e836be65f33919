// GunColors.h: chooses the color of a gun's next ball, so that it is of use to the player. In a match only the chains of the gun's
// side count.
#pragma once
#include "framework/core/Singleton.h"
#include "level/balls/BallColors.h"

class BallController;
class BaseGun;

class GunColors : public SingletonMono<GunColors> {
  FIELDS(GunColors)
  // ---- What guns have got. In a match this counts the balls of both guns
  BallStyle lastStartBallColor{}, lastColorSpawned = NO_BALL;  // of the last ball
  int spawnColorCount = 0;  // how often that color has come again in a row

  void BeginLevel();
  BallController* SpawnStartBall(const BaseGun* gun);  // makes the gun's next ball
  BallStyle GetRandomStartBallStyle(const BaseGun* gun);
  // No ball has this color any more, but balls of other colors are left.
  bool IsGone(BallStyle color, const BaseGun* gun) const;
  std::vector<BallStyle> GetRunsInReach(const BaseGun* gun) const;  // A ball of one of these colors can burst something.

 private:
  BallStyle ChooseStartBall(const BaseGun* gun);
  BallStyle ChooseSeenColor(const std::vector<BallStyle>& colors, const BaseGun* gun) const;
  BallStyle GetColorOfClearedLevel() const;
  int StartBallIndex = 0;  // how many balls guns have got
};
