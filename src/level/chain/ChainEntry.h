// ChainEntry.h: where a shot enters the chain that it has hit. Usually it gets a place in front of the ball that it has met,
// or behind it. If the hit destroys that ball, the shot takes its place.
#pragma once
#include "engine/core/Math.h"

class BallController;

struct ChainEntry {
  BallController* hit = nullptr;  // the ball beside which the shot enters
  bool isBehindHit = false;       // on that side of `hit` which looks back along the path
  bool doesHitBreak = false;      // The shot strikes that ball.
  bool isPlaceFree = false;       // That destroys the ball, and the shot takes its place.
  bool isRoomThere = false;       // No other ball has to move for the shot.
  int index = 0;                  // of the shot in the chain
  float distance = 0, targetDistance = 0;

  // `normal` points from the ball that the shot has touched to the shot. This changes neither of them.
  static ChainEntry Find(const BallController& shot, BallController& touched, Vec2 normal);

 private:
  void FindPlace();
};
