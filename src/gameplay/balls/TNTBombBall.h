// TNTBombBall.h: the fuse that burns along a path.
#pragma once
#include "gameplay/chain/BallController.h"

class TNTBombBall : public BallController {
  FIELDS(TNTBombBall)
  bool isBot = false;

  // Lays a fuse on a path; nothing when there is no template for it.
  static void CreateDrillLine(::PathController* path);
  // A cancelled booster takes the player's first fuse back.
  static void RemovePlayersFirst(::PathController* path);
};
