// PathController.h: one path of a level and the chain of balls on it. Each job of the class has a .cpp file:
//
//   .Setup     a path record becomes curves, gates and balls      .Feeding   which balls come next
//   .Motion    how the chain moves in each frame                  .Matching  groups, matches and combos
//   .PullBack  gaps that close, groups that bounce                .Rush      the waiting balls come when few others are left
//   .Danger    warnings near the hole
//
// A ball's place is its distance along the path, from 0 at the start to `totalLength` at the hole. `ballList` begins with the
// head, the ball that is farthest; `groups` begins with the rearmost run of touching balls, which alone is driven forward. These
// and all else that a new level resets stand in PathRun.h.
//
// In a match against the computer each side has paths. There `isBot` says that the computer has caused something, `isBotPath`
// that it plays on this path. Otherwise both are false.
#pragma once
#include "engine/animation/Spline.h"
#include "gameplay/chain/BackMoves.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/chain/PathRun.h"

class BugBall;
class DragonHead;
class EndGate;
class LineTrail;
class RollixController;
class StartGateController;
class StaticObjects;
enum class BoosterType : int;

class PathController : public Component, public PathRun {
  FIELDS(PathController)
  float moveSpeed = 2;       // a factor for all speeds of the chain
  float rotateScale = 1.5f;  // how fast balls roll

  // ---- Parts
  Ref<Object> ballContainer;
  Ref<DragonHead> dragonHead;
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

  bool IsPushing() const { return IsStartPush || isAcePush; }  // The chain rolls in fast, at the level's start or in a rush.
  bool IsRushDue() const { return secondsUntilRush > 0; }
  bool IsRushing() const { return isAcePush || IsRushDue(); }
  float TravelledPercent() const { return totalLength > 0 ? TravelledDistance / totalLength : 0; }  // 1 for the whole path
  // Null beyond the ends of the chain, so callers may ask for the neighbors of any ball.
  BallController* BallAt(int index) const { return IsIndexValid(index) ? ballList[size_t(index)].Get() : nullptr; }

  // ---- .Setup
  // Builds the path for a level, whose record has it at `pathIndex`. Forgets all of the level before.
  void SetData(std::shared_ptr<const LevelConfig> levelConfig, int pathIndex, bool isBot);
  // The head was hit: the chain stands for a moment, and shots pass the head.
  void SetStun();
  // After so many seconds of play the chain moves at `value` times its usual speed.
  void DelaySetSpeedMultiplier(float value, float delay);
  void StopIsPush() { isAcePush = false; }  // ends a rush, but not the push at the level's start
  BallStyle GetRandomColor() const;  // of those that this path's record names
  BallStyle GetRandomColor(BallStyle ignoreStyle) const;  // of those in the level, except one
  void PlayHead(std::string_view state);  // a state of the head's animator; nothing if this chain has no head
  void CalmHead();  // back to what the head does when nothing is going on, at the hole and elsewhere

  // ---- .Feeding
  // Puts the next list of balls behind the chain, where they wait at the start.
  void SpawnBalls(bool isPattern);
  void FeedAnew();  // All lists come once more, from the first on.
  // A boss has lost a heart. In levels whose acts follow the hearts, the next act may rush in now. It takes the place of balls
  // that still wait.
  void FollowHearts();
  // Puts a ball into the chain, or takes one out of it.
  void InsertBall(BallController* ball, int index);
  void RemoveBall(BallController* ball);

  // ---- .Motion
  Vec3 CalcPositionByDistance(float distance) const;
  SplineSample PlaceAt(float distance) const;
  float GetAngleByDistance(float distance) const { return PlaceAt(distance).angle; }
  // The sorting order of what moves there: the larger order of the places one ball ahead and one ball behind.
  int CalcLayerAround(float distance) const;
  // Portals divide a path into curves, counted from 0 at the start.
  int GetCurveIndexOnDistance(float distance) const;
  bool IsNear(const BallController* a, const BallController* b) const;  // They touch.
  // A gate, a portal, a tunnel or a bridge covers the place, so shots pass what is there.
  bool IsHidden(float distance, Vec3 place) const;
  // The push that runs, or the rush that is due, will bring this ball onto the visible path.
  bool RollsIn(const BallController* ball) const;
  // The chain moves on by itself now: no stop, booster or stun holds it.
  bool IsDriven() const;

  // ---- .Matching
  // Forms `groups` anew from the distances of the balls, and gives each ball its `groupId`.
  void UpdateGroup();
  // The ball and those of its color that touch it in a row. Fewer than MATCH don't burst.
  std::vector<BallController*> GetMatchList(BallController* ball) const;
  static constexpr size_t MATCH = 3;
  // A neighbor has the same color. Balls that have still to roll in count, too.
  bool IsInRun(const BallController* ball) const;
  // The run around this ball, if a shot is just completing it. It bursts when the shot is in its place; BurstNow doesn't wait.
  std::vector<BallController*> GetBurst(BallController* ball) const;
  void BurstNow(BallController* ball);
  // Bursts the run around the ball if it is long enough, and says whether it was. `isPushBack`: a gap has just closed there.
  bool CheckMatch(BallController* ball, bool isPushBack);
  void DestroyCoinsWith(BallController* coin);  // all that touch it in a row
  void DestroyBall(BallStyle shootBallType, BallController* ball, BallController* agent);

  // ---- .PullBack
  // To be called when balls have left the chain. The gap in front of the ball at `index` closes if its ends have the same
  // color. If they don't, or for ANYWHERE, the first such gap of the path does. If only a few balls are left in sight, the
  // waiting ones rush in.
  static constexpr int ANYWHERE = -1;
  void CloseUp(bool isBot, int index = ANYWHERE);
  // To be called after a blow to one path: CloseUp, then RollixController::CheckResult, which may end the level. After a blow
  // to several paths, call CloseUp for each of them, and CheckResult once at the end.
  void Settle(bool isBot, int index = ANYWHERE);
  // Lets the gap in front of the ball at `holderIndex` begin to close if its ends have the same color. Returns true if it does.
  // While the level stands still, as under a popup, no gap begins to close; the path looks again when the level goes on.
  bool CheckPushBack(int holderIndex, bool isBot);
  // The same for both sides of a ball that has changed its color; only one of the gaps closes.
  void CheckPushBackAround(int index, bool isBot);
  // The same for all gaps of the path, from the head on, until one closes.
  void CheckPushBackOnPath(bool isBot);
  // From now on this ball moves with those that are pulled back, or with those that bounce back.
  void AddListPushBack(BallController* ball) { pushBack.Add(ball); }
  void AddListSnapBack(BallController* ball) { snapBack.Add(ball); }
  bool isPushingBack() const { return pushBack.IsRunning(); }
  bool isSnappingBack() const { return snapBack.IsGoingBack(); }
  // After a revive the whole chain rolls back by half the path.
  void RevivePushBack();
  // The balls in front of this one move forward as far as it needs room.
  void PushUp(int index);

  // ---- .Rush
  // If only a few balls are left in sight while others wait, rewards that, and announces the rush of the others.
  void CheckAceClear(bool isBot);
  // The waiting balls come now, without an announcement.
  void RushIn();

  // ---- .Danger
  bool IsWarning() const { return headDistance >= trueDangerLength; }
  float Danger() const;                     // 0 where the warning begins, 1 at the hole, and less than 0 before the warning
  std::string GetInfoDangerLength() const;  // for testers
  void OnStartMove() { CalmHead(); }

 private:
  bool IsIndexValid(int index) const { return index >= 0 && index < int(ballList.size()); }
  bool IsNearlyGone() const { return ballList.size() <= 3; }
  // .Setup
  static std::vector<BallStyle> GetRemovedColor();  // those that the difficulty leaves out
  void SetupPath();
  void SetUpGate();
  void UpdateHeadImage();
  // Draws the path over the dark layer of a booster, or under it again.
  void UpdateLayer(bool isOver, bool isBot);
  void UpdateGateLayer(std::string_view layer, bool isBot);
  void UpdateLineLayer(std::string_view layer);
  void OnActiveBooster(BoosterType booster, bool isBot);
  void OnCancelBooster(BoosterType booster);
  void OnHideBlackLayer(bool isBot);
  void OnShoot();
  // Forgets the gap that the last shot has flown through.
  void ResetGapClear();
  Routine CRStun();
  Routine CRSetSpeedMultiplier(float value, float delay);
  void ResetSpeedMultiplier();
  Routine CRChangeDragonIdleAnim();
  // .Feeding
  void SpawnBallsWithList(std::vector<FixedBallInfo>& input, bool isPattern, int max);
  void SpawnNewFormat(bool isPattern);
  void SpawnOldFormat();
  void SpawnAct();
  Routine CRFury();
  void CheckListBallForRemovedColors(std::vector<FixedBallInfo>& input);
  void InitPatterns();
  std::vector<FixedBallInfo>* GetRandomPattern();
  bool AreTargetsCovered() const;
  void SpawnBallBug();
  void Reindex(int from);
  // .Motion
  const Spline& CurveAt(float& distance) const;
  int CalcLayer(float distance) const;
  bool IsNearPortal(float distance) const;
  // How far the ball may move toward its place in this frame.
  float GetNormalMoveBallSpeed(const BallController* ball) const;
  void CalculatorBallsPosition();
  void Advance(BallController* leading);
  void LayOutDrivenGroup();
  void MoveBalls();
  bool HasLeftStart() const;
  bool SnapIn(BallController* ball);
  bool Join(BallController* ball);
  void KeepBallsApart();
  void Place(BallController* ball);
  void PlaceJoining(BallController* ball, Vec3 before);
  void LeaveMouth(const std::vector<Ref<BallController>>& pushed);
  void CheckContact(const std::vector<BallController*>& fallen);
  void UpdateHead();
  void SetAtMouth(bool there);
  void UpdateStoneBall();
  void MoveBugBall();
  BallController* LeadingBall() const;
  // .Matching
  bool CanMatchOnPushBack(BallController* ball) const;
  bool CanBeMatched(const BallController* ball) const;
  void CheckMatchOnPushBack(BallController* ball);
  void CheckMeetings();
  void CheckMatchAtGate(BallController* newest, int count);
  bool CanMatchLate() const;
  // Rewards a shot that has flown through a gap in this chain before it made its match.
  void CheckGapClear(BallController* origin);
  void CheckSnapNearBalls(BallController* ball);
  void InteractOnHit(BallController* origin, BallController* nearBall);
  void CheckInteractNearBall(BallStyle shootBallType, BallController* ball);
  // .PullBack
  // Pulls a group back to the one behind it. With `checkMatch` they may burst when they meet.
  void PushBack(int frontGroupID, bool isBot, bool checkMatch);
  void KeepGroupsApart();
  // A group bounces back a little, and returns.
  void SnapBackGroup(int groupIndex);
  void CheckSnapBackUpdateGroup(BallController* ball);
  void TakeAlongOnSnapBack(const BallController* lastBouncing);
  // .Rush
  void RewardAceClear(bool isBot);
  void AnnounceRush();
  void StartRushWhenDue();
  // So that the player still hits what was aimed at. Only for a moment of each rush.
  bool IsRushSlowedByShots() const;
  // The push at the level's start, or a rush, is over: sets how far and how fast the next one goes.
  void SwitchStartLengthToAceClearLength();
  void SetStartLength(float length);
  // .Danger
  void CheckShowWarning();
  bool GetIsDanger() const;  // The driven group is so near to the hole that it moves with `pathNearSpeed`.
  bool IsNearHole() const { return headDistance >= nearHoleLength; }

  // ---- Balls that go back
  PushBackMove pushBack;  // the group that is pulled back while a gap closes
  SnapBackMove snapBack;  // balls that bounce

  // ---- Tuning. The path's template may change it, and that of the two moves above

  // The chain covers this part of a push at full speed, and slows down on the rest.
  float startLengthEaseDstPercent = 0.9f;
  eEase startLengthEase = eEase::OutQuad;
  // How fast balls make room for a shot that joins them.
  float baseSnapInSpeed = 3;
  int defaultHeadIndex = 0;

  // ---- Parts
  Ref<Object> curvePrefab;
  Ref<::StaticObjects> staticObjects;
  Ref<::LineTrail> lineTrail;

  RollixController* session = nullptr;  // outlives every path
  RoutineHandle crStun, crSetSpeedMultiplier, crDragonIdle, crFury;
  std::vector<BallStyle> RemovedStyles;  // The colors that the difficulty leaves out in this level.
};
