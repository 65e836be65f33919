// PathRun.h: what a level makes of a path. PathController::SetData begins with a fresh one, so nothing of the level before can
// remain.
#pragma once
#include "gameplay/balls/BallColors.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStop.h"

class BallController;
class PortalHole;
class RollixCurve;
class TNTBombBall;

struct BallGroup {
  std::vector<Ref<BallController>> ballHolders;  // as on the path, the front one first
  int index = 0;
};

class PathRun {
 public:
  // ---- The chain
  std::vector<Ref<RollixCurve>> curves;
  std::vector<Ref<TNTBombBall>> tntList;
  int pathIndex = 0;               // in the level's record
  bool isBotPath = false;
  std::vector<Ref<BallController>> ballList;
  std::vector<BallGroup> groups;
  float totalLength = 0;
  float headDistance = 0;          // of the moving group's leading ball
  float speedMultiplier = 1;
  float pathSpeed = 0, pathNearSpeed = 0;
  bool IsStartPush = false, isAcePush = false;
  float trueDangerLength = 0;
  bool isDragonNear = false, isScrolled = false;
  bool isStunIgnore = false;
  std::vector<float> portalDistance;
  BallStyle lastNormalBallRandomId = NO_BALL, randomNormalBallId = NO_BALL;
  float AnimBallStartTime = 0, LastAnimBallTime = 0;  // of balls that run through their frames together
  bool needCheckAddMoreBall = true;

  // ---- The gap that the last shot has flown through
  bool IsGapClear = false;
  Vec2 GapClearPos;
  std::vector<Ref<BallController>> ListGapClearBalls;

 private:
  friend class PathController;
  Ref<PortalHole> hole;
  Ref<Object> holeWarningFx;
  std::shared_ptr<const LevelConfig> level;
  PathInfo PathConfig;             // its own: patterns are filled in, colours left out; the designer's record stays as it is
  std::vector<Ref<BallController>> stoneMoveList;  // stones that roll to the hole by themselves
  SpecialAction stonesRoll;
  float distanceDiff = 0;          // how far the head came in this frame
  float pushSpeed = 0, startLength = 0, startLengthEaseStartDst = 0, startLengthEaseRemainDst = 0;
  float nearHoleLength = 0, dragonHeadOffset = 0, TravelledDistance = 0;
  bool isNearHole = false, useDragonHead = true, isStun = false;
  std::vector<std::pair<float, int>> layers;  // from which distance on which sorting order holds
  bool isNearPortal = false, isConnectedCurve = false;
  std::vector<BallStyle> colorStyles;
  int fixedListId = 0, fixedCenterId = 0, patternSpawnedCount = 0, totalWeight = 0, tryLoadCount = 0;  // of the feeding
  int act = 0;                     // of a fight whose acts follow the hearts
  bool hasPulledBackSinceShot = false;  // A gap has begun to close since the player's last shot.
  Ref<BallController> touched;          // by a ball that settles: the match that follows doesn't hit it again
  Ref<BallController> lastOut;          // of the gate
  // The rush of the waiting balls, see PathController.Rush.cpp.
  float secondsUntilRush = 0;           // 0 when none is due
  std::vector<Ref<BallController>> shotsBeforeRush;  // these may still land before it begins
  bool isLastWaitForRush = false;       // its time has come: no further shots are added to those
  float slowSecondsLeft = 0;            // for so long shots in flight may still slow down the rush
  bool isGapCheckDue = false;           // a gap could have closed while the chain stood still
  bool isRevivedWithoutShot = false;    // since the last revive the player hasn't shot
  bool dangerShown = false;
};
