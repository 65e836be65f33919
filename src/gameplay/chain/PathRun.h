// PathRun.h: all that a level makes of a path. PathController::SetData begins with a fresh one, so nothing of the level before
// can remain.
#pragma once
#include "gameplay/chain/BallChain.h"
#include "gameplay/chain/BallFeed.h"
#include "gameplay/chain/ChainPush.h"
#include "gameplay/chain/GapShot.h"
#include "gameplay/chain/HoleWarning.h"
#include "gameplay/chain/PathCourse.h"
#include "gameplay/chain/RollingStones.h"

class PortalHole;
class TNTBombBall;

class PathRun : public PathCourse, public BallChain {
 public:
  int pathIndex = 0;  // in the level's record
  bool isBotPath = false;
  BallFeed feed;
  GapShot gapShot;
  std::vector<Ref<TNTBombBall>> tntList;

  // ---- Motion. Speeds are factors of PathController::moveSpeed
  // Where the leading ball of the driven group should be. While the chain has gaps, its head is farther along the path.
  float headDistance = 0;
  float pathSpeed = 0, pathNearSpeed = 0;  // before the danger point, and from there on
  float speedMultiplier = 1;               // less than 0: the chain runs backward
  bool isScrolled = false;                 // The chain has begun to move.

  // ---- Near the hole
  float trueDangerLength = 0;  // the danger point: from this distance on the player is warned
  bool isDragonNear = false;   // The head is at the hole.

  bool isStunIgnore = false;  // The head is dazed, so shots pass it.

  // ---- What balls of this path share
  BallStyle lastNormalBallRandomId = NO_BALL, randomNormalBallId = NO_BALL;
  float AnimBallStartTime = 0, LastAnimBallTime = 0;  // of balls that run through their frames together

 private:
  friend class PathController;
  std::shared_ptr<const LevelConfig> level;
  PathInfo PathConfig;  // a copy of this path's record in `level`
  HoleWarning holeWarning;
  RushCountdown rushCountdown;
  RollingStones stones;
  float distanceDiff = 0;               // how far the driven group goes on in this frame
  float TravelledDistance = 0;          // all steps of the chain together, without the ways back
  float dragonHeadOffset = 0;           // from the first ball to the head
  bool isStun = false;                  // The head was just hit, so the chain stands.
  bool hasPulledBackSinceShot = false;  // A gap has begun to close since the player's last shot.
  bool isGapCheckDue = false;           // A gap could have closed while the chain stood still.
  bool isRevivedWithoutShot = false;    // Since the last revive the player hasn't shot.
  Ref<BallController> touched;          // by a ball that settles: the match that follows doesn't hit it again
  Ref<BallController> lastOut;          // the last ball that has come out of the gate
};
