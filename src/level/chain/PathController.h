// PathController.h: the chain of balls on one path of a level. The rest of the game talks to this class, which lets the
// parts of the chain work together. Each part has its own data. As a member of this class it may keep a reference to it:
//
//   Where it is                                        What happens on it
//   PathCourse    where the path runs                  ShotLanding    a shot joins the chain
//   BallChain     the balls, and which of them touch   ChainMatches   what bursts
//                                                      ChainGaps      gaps that close, groups that bounce
//   How it moves                                       ChainHead      the creature in front, and the hole
//   BallFeed      which balls come next                ChainRush      the waiting balls rush in
//   ChainDrive    how fast the chain goes on           FightActs      new balls in the fight with a boss
//   ChainRoller   the balls roll to their places       HoleWarning    warns the player near the hole
//                                                      RollingStones  stones that have left the chain
//
//   PathController.cpp           what happens in each frame, after a shot and after a blow
//   PathController.Setup.cpp     begins a level
//   PathController.Feeding.cpp   puts new balls at the start
//
// A ball's place is its distance along the path, from 0 at the start to `totalLength` at the hole.
//
// In a match against the computer each side has paths. There `isBot` says that the computer has caused something,
// `isBotPath` that it plays on this path. Otherwise both are false.
#pragma once
#include "level/bosses/FightActs.h"
#include "level/chain/BallChain.h"
#include "level/chain/BallFeed.h"
#include "level/chain/ChainDrive.h"
#include "level/chain/ChainGaps.h"
#include "level/chain/ChainHead.h"
#include "level/chain/ChainMatches.h"
#include "level/chain/ChainRush.h"
#include "level/chain/HoleWarning.h"
#include "level/chain/RollingStones.h"
#include "level/map/PathCourse.h"

class BugBall;
class ChainRoller;
class DragonHead;
class EndGate;
class LineTrail;
class RollixController;
class StartGateController;
class StaticObjects;
class TNTBombBall;

// PathRun: what a level makes of a path. Each level begins with a fresh one, so nothing of the level before can remain.
class PathRun : public PathCourse, public BallChain {
 public:
  void Reset() { *this = {}; }

  int pathIndex = 0;  // in the level's record
  bool isBotPath = false;
  ChainDrive drive;
  BallFeed feed;
  std::vector<Ref<TNTBombBall>> tntList;
  bool isScrolled = false;  // The chain has begun to move.

  // ---- What balls of this path share
  BallStyle lastNormalBallRandomId = NO_BALL, randomNormalBallId = NO_BALL;  // of the latest random ball: its tag, its color
  float AnimBallStartTime = 0, LastAnimBallTime = 0;                         // of balls that are a dragon's scales

 protected:
  std::shared_ptr<const LevelConfig> level;
  PathInfo PathConfig;  // a copy of this path's record in `level`
  HoleWarning holeWarning;
  RollingStones stones;
};

class PathController : public Component, public PathRun {
  FIELDS(PathController)
  // ---- Set by the template, as are some values of `gaps` and `rush`
  float moveSpeed = 2;        // a factor for all speeds of the chain
  float rotateScale = 1.5f;   // how fast balls roll
  float baseSnapInSpeed = 3;  // So many shots could join one after the other in a second.
  int defaultHeadIndex = 0;   // the set of balls whose head is shown to a player without a record

  // ---- Parts that outlive a level
  ChainRush rush{*this};
  ChainGaps gaps{*this, *this, rush.push};
  ChainMatches matches{*this};
  ChainHead head{*this};
  FightActs acts{*this};
  Ref<Object> ballContainer;
  Ref<DragonHead> dragonHead;  // none for some sets of balls
  Ref<BugBall> bugBall;
  Ref<StartGateController> startGate;
  Ref<EndGate> endGate;

  // ---- Events
  static inline Event<BallController*> OnMeet;  // A gap has closed. The ball is the last one of the group in front of it.
  static inline Event<PathController*, Vec3> OnPathCombo;  // The groups that met there have burst, at this place.
  static inline Event<PathController*> OnRushDue, OnRushIn;  // The waiting balls are about to rush in; they begin to.

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void LateUpdate() override;

  // Builds the path for a level, whose record has it at `pathIndex`. Forgets all of the level before.
  void SetData(std::shared_ptr<const LevelConfig> levelConfig, int pathIndex, bool isBot);

  // ---- Balls come onto the path
  // Puts the next list of balls behind the chain, where they wait at the start.
  void SpawnBalls();
  void FeedAnew();  // All lists come once more, from the first on.
  void FollowHearts() { acts.FollowHearts(); }
  // Puts one ball behind the chain. Null if no such ball can stand on a path.
  BallController* AddWaitingBall(const FixedBallInfo& info);
  // Puts a ball into the chain, at this index of `ballList`.
  void InsertBall(BallController* ball, int index);
  // There are lists of balls that haven't come yet.
  bool needCheckAddMoreBall() const { return feed.IsMoreToCome(); }
  BallStyle GetRandomColor() const { return feed.GetRandomColor(); }  // of those that this path's record names
  BallStyle GetRandomColor(BallStyle ignoreStyle) const;              // of those in the level, except one

  // ---- The chain moves
  // The chain moves on by itself now: no stop, booster or stun holds it.
  bool IsDriven() const;
  // How far the chain has gone on since the level's start; 1 for the whole path.
  float TravelledPercent() const { return totalLength > 0 ? drive.TravelledDistance() / totalLength : 0; }
  // How far this ball may roll toward its place in this frame. In spite of the name it is a distance.
  float GetNormalMoveBallSpeed(const BallController* ball) const;
  // After so many seconds of play the chain moves at `value` times its usual speed. While a booster holds the chain, the
  // time of a token that slows it down waits, or the player would have nothing from the token. That of a boss's shove
  // counts.
  enum class eHeldTime { Waits, Counts };
  void DelaySetSpeedMultiplier(float value, float delay, eHeldTime heldTime = eHeldTime::Waits);

  // ---- Balls burst
  void DestroyCoinsWith(BallController* coin, bool isBot) { matches.DestroyCoinsWith(coin, isBot); }
  // The run around this ball, if a shot is just completing it, bursts now, and doesn't wait until the shot is in its place.
  void BurstNow(BallController* ball);

  // ---- What follows when balls have left the chain
  // The gap in front of the ball at `index` closes if its ends have the same color. If they don't, or for ANYWHERE, the
  // first such gap of the path does. If only a few balls are left in sight, the waiting ones rush in.
  static constexpr int ANYWHERE = -1;
  void CloseUp(bool isBot, int index = ANYWHERE);
  // To be called after a blow to one path: CloseUp, then RollixController::CheckResult, which may end the level. After a
  // blow to several paths, call CloseUp for each of them, and CheckResult once at the end.
  void Settle(bool isBot, int index = ANYWHERE);

  // ---- Balls go back
  // To be called when a ball has changed its color: if it is that of the ball beyond a gap beside it, the gap closes.
  void CheckPushBackAround(int index, bool isBot) { gaps.CheckPushBackAround(index, isBot); }
  // From now on this ball moves with those that are pulled back, or with those that bounce back.
  void AddListPushBack(BallController* ball) { gaps.pushBack.Add(ball); }
  void AddListSnapBack(BallController* ball) { gaps.snapBack.Add(ball); }
  bool isPushingBack() const { return gaps.pushBack.IsRunning(); }
  bool isSnappingBack() const { return gaps.snapBack.IsGoingBack(); }
  // After a revive the whole chain rolls back by half the path.
  void RevivePushBack();

  // ---- Balls roll in fast, at the level's start or in a rush
  bool IsStartPush() const { return rush.push.IsOpening(); }
  bool isAcePush() const { return rush.push.IsRush(); }
  bool IsPushing() const { return rush.push.IsRunning(); }
  bool IsRushDue() const { return rush.IsDue(); }
  bool IsRushing() const { return isAcePush() || IsRushDue(); }
  void CheckAceClear(bool isBot) { rush.CheckAceClear(isBot); }
  void RushIn() { rush.RushIn(); }
  void StopIsPush() { rush.push.EndRush(); }  // not the push at the level's start
  // The push that runs, or the rush that is due, will bring this ball onto the visible path.
  bool RollsIn(const BallController* ball) const;

  // ---- The head, and the hole
  void SetStun() { head.SetStun(); }
  void PlayHead(std::string_view state) { head.PlayHead(state); }
  void CalmHead() { head.CalmHead(); }
  void OnStartMove() { CalmHead(); }
  bool isDragonNear() const { return head.isDragonNear(); }
  bool IsWarning() const { return drive.headDistance >= drive.trueDangerLength; }
  float Danger() const;                     // 0 where the warning begins, 1 at the hole, and less than 0 before the warning
  std::string GetInfoDangerLength() const;  // for testers

 private:
  // ---- A level begins
  void ForgetLevel();
  void SetSpeeds();
  void SpawnBallBug();

  // ---- In each frame
  enum class eMotion {
    Runs,
    MakesRoom,  // The chain doesn't go on, but its balls still make room for a shot.
    Stands,     // Something holds the chain for a moment: all balls stay in their places.
  };
  eMotion MotionNow() const;
  void FindPlaces();
  float CalculatorBallsPosition();
  float Advance(const BallController& leading);
  float AdvanceInPush(float fullStep);
  void BeginToMove();
  struct Meetings;
  void MoveBalls();
  void ApplyRules(const Meetings& meetings, const ChainRoller& roller);
  bool HasReachedNextGroup(const BallController& leading) const;
  void DropIntoHole(BallController* ball);
  void SwallowFirstBall();
  bool HasLeftStart() const;
  Routine CRSetSpeedMultiplier(float value, float delay, eHeldTime heldTime);

  void OnShoot();

  // ---- Parts of the template
  Ref<Object> curvePrefab;
  Ref<::StaticObjects> staticObjects;
  Ref<::LineTrail> lineTrail;

  RollixController* session = nullptr;  // outlives every path
  RoutineHandle crSetSpeedMultiplier;
};
