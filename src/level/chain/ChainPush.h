// ChainPush.h: how fast and how far a chain rolls in.
//
// A push drives the chain much faster than usual until its head has come a certain way. The opening push begins the level.
// Later pushes are called rushes: when the player has nearly cleared the path, the balls that still wait at its start rush
// in.
//
//   ChainPush      a push that runs
//   RushCountdown  the moment between the announcement of a rush and its begin
//
// Speeds are factors. The path multiplies them with its own, as it does with its usual speed.
#pragma once
#include "engine/tweens/Ease.h"

class BallController;

class ChainPush {
 public:
  // ---- Tuning
  float fullSpeedPart = 0.9f;  // The chain covers this part of the way at full speed, and slows down on the rest.
  eEase slowDownEase = eEase::OutQuad;

  // How far and how fast the next push goes. `length` is the distance from the path's start at which it ends.
  void Aim(float length, float speed);
  void BeginOpening() { isOpening = true; }
  void BeginRush();
  void EndRush() { isRush = false; }
  void End() { isOpening = isRush = false; }

  // A rush may begin during the opening push. Then both are true until the rush ends.
  bool IsOpening() const { return isOpening; }
  bool IsRush() const { return isRush; }
  bool IsRunning() const { return isOpening || isRush; }

  float Length() const { return length; }
  float Speed() const { return speed; }
  // The speed of a chain whose head is at this distance. At the end of its way it goes down to the usual speed. A rush has
  // the usual speed also while shots are in flight.
  float SpeedAt(float headDistance, float usualSpeed) const;
  // To be called in each frame in which the push moves the chain.
  void CountSlowTime();

 private:
  // So that the player still hits what was aimed at. Only for a moment of each rush.
  bool IsSlowedByShots() const;

  bool isOpening = false, isRush = false;
  float length = 0, speed = 0;
  float slowSecondsLeft = 0;  // For so long shots in flight may still slow down the rush.
};

// Lets the player look for a moment, and lets those shots land that are in flight.
class RushCountdown {
 public:
  void Start();
  void Stop() { *this = {}; }
  // To be called in each frame.
  void Update();
  bool IsRunning() const { return secondsToLook > 0; }
  bool IsOver() const { return isOver; }  // The rush begins now. It stays so until Stop.

 private:
  float secondsToLook = 0;  // keeps its last value while only shots are waited for
  std::vector<Ref<BallController>> shotsToLand;
  bool hasAddedLastShots = false;
  bool isOver = false;
};
