// ChainRoller.h: lets the balls of a chain roll for one frame, each toward the place where it should be, its
// `targetDistance`. What the balls meet on the way is up to the path:
//
//   ChainRoller roller(path);
//   while (BallController* ball = roller.RollNext()) …
//   roller.KeepBallsApart();
#pragma once
#include "engine/core/Math.h"

class BallController;
class PathController;

class ChainRoller {
 public:
  explicit ChainRoller(const PathController& path) : path(path) {}

  // Rolls the next ball, from the head on, and returns it. Null when all balls that have left the start have rolled.
  BallController* RollNext();
  // Balls are seen between the start and the hole, and only in part at a portal.
  void ShowOrHide(BallController* ball);
  // On its way back, too, no ball comes nearer to the next one than a ball: a fast ball stays behind a slower one. Balls
  // that begin nearer, because one has just joined, draw apart step by step.
  void KeepBallsApart() const;

  // The rearmost ball in sight, and how many balls in a row, up to this one, have just come out of the start.
  const BallController* LastInSight() const { return lastInSight; }
  int NewInSight() const { return newInSight; }

 private:
  void Roll(BallController* ball) const;
  void SnapIn(BallController* shot) const;
  void MakeRoomFor(const BallController* joining, float growth) const;
  void Place(BallController* ball) const;
  void PlaceJoining(BallController* shot, Vec3 before) const;

  const PathController& path;
  int next = 0;  // the index of the ball that rolls next
  const BallController* lastInSight = nullptr;
  int newInSight = 0;
};
