// ChainDrive.h: how fast a chain goes on, and where its balls should be then.
//
// Gaps divide a chain into groups. Only one of them is driven, by its leading ball; the others stand until it reaches them:
//
//   The chain runs   driven group                     leading ball
//   forward          the rear group, at the start     its front ball
//   backward         the head group, near the hole    its last ball
//
// The drive only sets the balls' `targetDistance`. ChainRoller then rolls them there.
#pragma once

class BallChain;
class BallController;

class ChainDrive {
 public:
  // ---- Speeds: factors of PathController::moveSpeed
  float pathSpeed = 0, pathNearSpeed = 0;  // before the danger point, and from there on
  float speedMultiplier = 1;               // less than 0: the chain runs backward
  float trueDangerLength = 0;              // the danger point, as a distance from the path's start

  // Where the leading ball should be. While the chain has gaps, its head is farther along the path.
  float headDistance = 0;

  bool IsForward() const { return speedMultiplier >= 0; }  // Also when the chain stands.
  // Null if the path is cleared.
  BallController* LeadingBall(const BallChain& chain) const;
  // The speed of the driven group, without `speedMultiplier`.
  float UsualSpeed(const BallChain& chain) const;

  // To be called in each frame, for the distance by which the driven group goes on.
  void CountStep(float step);
  float TravelledDistance() const { return travelled; }  // all steps together, without the ways back
  // After a revive, balls in front of the rear group may still be on their way back to the start. They come out first.
  bool MustWait(const BallChain& chain) const;
  // The driven group goes on by `step`.
  void Drive(const BallChain& chain, float step) const;

 private:
  bool GetIsDanger(const BallChain& chain) const;

  float travelled = 0;
};
