// ChainRush.h: how the balls that wait at a path's start roll in fast, at the level's start and whenever only a few others
// are left in sight.
//
//   1. CheckAceClear   notices that few are left, rewards the player, and announces the rush
//   2. RushCountdown   lets the player look for a moment, and lets the shots land that are in flight
//   3. RushIn          starts the rush. Then `push` drives the chain
//   4. EndPush         the chain is where the push should bring it
#pragma once
#include "level/chain/ChainPush.h"

class PathController;
struct PathInfo;

class ChainRush {
 public:
  explicit ChainRush(PathController& path) : path(path) {}

  ChainPush push;

  void ForgetLevel();
  // The first balls wait at the start, and roll in. `record` is that of the path.
  void BeginLevel(const PathInfo& record);
  // To be called in each frame.
  void Update();
  void OnShoot() { isRevivedWithoutShot = false; }
  void OnRevive() { isRevivedWithoutShot = true; }

  // If only a few balls are left in sight while others wait, rewards that, and announces the rush of the others.
  void CheckAceClear(bool isBot);
  void Announce();
  bool IsDue() const { return countdown.IsRunning(); }  // It was announced, and hasn't begun.
  // The waiting balls come now, without an announcement.
  void RushIn();
  void EndPush();

 private:
  void AimOpeningPush(float startCount);
  void RewardAceClear(bool isBot);

  PathController& path;
  RushCountdown countdown;
  bool isRevivedWithoutShot = false;  // Since the last revive the player hasn't shot.
  // ---- From the path's record; 0 for the usual value
  float aceCount = 0, aceSpeed = 0;  // how far a rush goes, in balls, and how fast
  float acePoint = 0;                // the part of a bomb that clearing the path is worth
};
