// GameData.h: the player's main record.
#pragma once
#include "framework/core/Singleton.h"

class GameData : public ManualSingletonMono<GameData> {
  FIELDS(GameData)

  int GunIndex() const { return gunIndex; }
  void SetGunIndex(int index) { gunIndex = index; }
  int BallGroupIndex() const { return ballGroupIndex; }
  void SetBallGroupIndex(int group) { ballGroupIndex = group; }

 private:
  int gunIndex = 0;
  int ballGroupIndex = 0;  // skin of the balls
};
